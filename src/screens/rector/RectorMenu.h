#pragma once

#include "screens/rector/IdentityMenu.h"

namespace Quendel
{
class PaginationScrollSelectionWidget;
class RectorMenuController;
class RectorService;
class SaveService;

/// Where the player picks the rector's portrait.
class RectorMenu : public IdentityMenu<RectorMenuController>
{
public:
    void SetData(int rectorsCount);
    /// From 0.
    int SelectedRector() const;

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void DisposeInternal() override;
    void SubscribeToEventsInternal() override;
    void RefreshPickers() override;

    Ref<PaginationScrollSelectionWidget> _rectorSelection;
};

class RectorMenuController : public MenuController<RectorMenu>
{
public:
    void Show();
    /// Nothing else stores the choice. It saves, too.
    void OnAcceptButtonClicked();

private:
    void Inject(Container& container) override;

    RectorService* _rectorService = nullptr;
    SaveService* _save = nullptr;
};
} // namespace Quendel
