/*
 * Builds and updates the parts of the research menu: tabs, cards and the rows that hold them. A
 * row takes cards from its pool, ties each to one research and afterwards only refreshes, filters
 * or returns them. A card reads its state from that research at each Refresh and opens the popup
 * for it when clicked.
 */
#include "screens/research/InvestigationWidgets.h"

#include "campus/money/CurrencyService.h"
#include "campus/research/InvestigationSystem.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/ScrollView.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"
#include "screens/research/InvestigationInfoPopup.h"
#include "ui/UITools.h"
#include "ui/buttons/TabulationButton.h"

namespace Quendel
{
const Registered<InvestigationMenuNavWidget> investigationMenuNavWidget;
const Registered<InvestigationInfoWidget> investigationInfoWidget;
const Registered<InvestigationRowWidget> investigationRowWidget;

void InvestigationMenuNavWidget::Describe(Fields& fields)
{
    fields("studyFilterButton", _filterButtons[0])("economyFilterButton", _filterButtons[1]);
    fields("employeesFilterButton", _filterButtons[2]);
}

// The enum's value is the index, so its order must match the order in which Describe fills the
// buttons. A value outside the three makes at() throw.
TabulationButton& InvestigationMenuNavWidget::FilterButton(eInvestigationType type) const
{
    return *_filterButtons.at(static_cast<size_t>(type));
}

void InvestigationMenuNavWidget::Select(eInvestigationType type)
{
    object.Get<TabulationButtonsGroup>().SelectInstantly(static_cast<int>(type));
}

void InvestigationInfoWidget::Describe(Fields& fields)
{
    fields("nameLabel", _nameLabel)("regularTile", _regularTile)("greyTile", _greyTile)("icon", _icons);
    fields("progressBar", _progressBar)("levelUpIndicator", _levelUpIndicator);
    UI::DescribeColor(*this, fields, "progressCompleteColor", _progressCompleteColor);
    UI::DescribeColor(*this, fields, "progressColor", _progressColor);
}

void InvestigationInfoWidget::InitializeInternal()
{
    // Must happen before the first Refresh, which asks this service for the money.
    object.Services().Fill(_currencyService);
}

void InvestigationInfoWidget::SubscribeToEventsInternal()
{
    Listen(object.Get<Button>().onClick,
        [this] { object.Services().Get<InvestigationInfoPopupController>().ShowMenu(*_investigationController); });
}

// Has to come before Type, Refresh or a click, which all follow the stored pointer.
void InvestigationInfoWidget::SetData(InvestigationController& research)
{
    _investigationController = &research;
    object.name = research.Model().Id();
    _nameLabel->SetText(research.Name());
    for (Image* icon : _icons)
        UI::ShowPicture(*icon, research.Model().StaticModel.icon);
}

eInvestigationType InvestigationInfoWidget::Type() const
{
    return _investigationController->Model().StaticModel.tab;
}

// A new research has the grey tile and no bar, a levelling one that isn't unlocked the grey tile
// with its progress, and an unlocked one at rest the regular tile with a full bar. The indicator
// depends on the player's money too, so it can change though the research didn't.
void InvestigationInfoWidget::Refresh()
{
    const InvestigationController& research = *_investigationController;
    const InvestigationModel& model = research.Model();
    _regularTile->SetActive(model.IsUnlocked());
    _greyTile->SetActive(!model.IsUnlocked());
    _progressBar->object.SetActive(model.IsUnlocked() || model.IsLeveling);
    _progressBar->SetColor(model.IsAtMaxLevel() ? _progressCompleteColor : _progressColor);
    _progressBar->SetValue(model.IsLeveling ? research.Progress() : 1);
    _levelUpIndicator->SetActive(!model.IsUnlocked() && research.CanBeInvestigated(_currencyService->MoneyAmount()));
}

void InvestigationRowWidget::Describe(Fields& fields)
{
    fields("scroll", _scroll)("cards", _pool);
}

// Cards keep the order of the list. They are appended, so a second call without Dispose in between
// would add each research again.
void InvestigationRowWidget::SetData(int index, const std::vector<InvestigationController*>& investigations)
{
    for (InvestigationController* research : investigations)
        if (research->Model().StaticModel.rowIndex == index)
        {
            InvestigationInfoWidget& card = *_widgets.emplace_back(&_pool.Take());
            card.Initialize();
            card.SetData(*research);
        }
}

void InvestigationRowWidget::Refresh(bool resetRectPos)
{
    if (resetRectPos)
        _scroll->SetHorizontalPosition(0);
    for (InvestigationInfoWidget* card : _widgets)
        card->Refresh();
}

// Hidden cards stay in the list and are still refreshed, so changing tabs needs no Refresh.
void InvestigationRowWidget::ApplyFilter(eInvestigationType filter)
{
    for (InvestigationInfoWidget* card : _widgets)
        card->object.SetActive(card->Type() == filter);
    _scroll->SetHorizontalPosition(0); // the other tab's row may have been longer
}

void InvestigationRowWidget::OnWheel(float notches)
{
    _scroll->OnWheel(notches);
}

void InvestigationRowWidget::Dispose()
{
    // The list is emptied first and the cards are disposed before the pool gets them back, so the
    // row keeps no pointer to a returned card and SetData can fill it anew.
    for (InvestigationInfoWidget* card : std::exchange(_widgets, {}))
        card->Dispose();
    _pool.ReturnAll();
}
} // namespace Quendel
