#pragma once

#include "engine/canvas/PointerHandlers.h"
#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class InvestigationMenuController;
class InvestigationMenuNavWidget;
class InvestigationRowWidget;
class InvestigationSystem;
enum class eInvestigationType;

/// All research, as rows of cards under three tabs. A card opens its InvestigationInfoPopup. The wheel turns the row
/// under the mouse, and anywhere else all of them.
class InvestigationMenu : public MenuView<InvestigationMenuController>, public IWheelHandler
{
public:
    /// Makes the cards, once.
    void SetData(const InvestigationSystem& research);
    void Refresh(bool resetRectPos);
    void SelectInvestigationTab(eInvestigationType type);

private:
    void Describe(Fields& fields) override;
    void DisposeInternal() override;
    void SubscribeToEventsInternal() override;
    void PreShow() override;
    void PostShow() override;
    void PreHide() override;
    void OnWheel(float notches) override;
    void OnGameMinuteElapsed(int) override { Refresh(false); }
    void ApplyFilter(eInvestigationType filter);

    Ref<InvestigationMenuNavWidget> _navigationWidget;
    std::vector<Ref<InvestigationRowWidget>> _investigationRows; // by the rowIndex of the research
};

class InvestigationMenuController : public MenuController<InvestigationMenu>
{
    void Inject(Container& container) override;
    void InitializeInternal() override;

    InvestigationSystem* _investigationSystem = nullptr;
};
} // namespace Quendel
