#pragma once

#include "ui/menus/UISystem.h"

namespace Quendel
{
/// The example game's menus. Its part `navigationMenu` opens at the start, and on the key 1; each `<OpensMenu>` in that
/// leads to another:
///
///     <TavrinButton with="OpensMenu" menu="inventoryMenu"/>
class ExampleUISystem : public UISystem
{
public:
    void ShowNavigationMenu() { ShowMenu(*_navigationMenu); }

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void DisposeInternal() override;
    void TickInternal(float) override;

    Ref<Menu> _navigationMenu;
};
} // namespace Quendel
