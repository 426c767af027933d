/*
 * Shows one research and lets the player start it for money or finish it for gems. ShowMenu gives
 * the research to controller and view alike, and Refresh then rebuilds what can change: on a game
 * minute, after a purchase attempt and when a research finishes. What is visible follows from
 * three states: new, levelling and unlocked. A click goes to the controller, which buys at once or
 * opens an offer of gems. A paid offer returns through OnGemsSpendSuccess, where a flag tells
 * whether a purchase was waiting for it.
 */
#include "screens/research/InvestigationInfoPopup.h"

#include "campus/money/CurrencyService.h"
#include "campus/money/TimeToGems.h"
#include "campus/research/InvestigationSystem.h"
#include "core-runtime/formats/NumberFormat.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Localization.h"
#include "screens/build/UIRequirementsService.h"
#include "screens/popups/GemsPurchasePopup.h"
#include "screens/widgets/BuyButton.h"
#include "screens/widgets/Shortfall.h"
#include "ui/UITools.h"
#include "ui/buttons/DoubleClick.h"

namespace Quendel
{
namespace
{
const Registered<InvestigationRequirementsTab> investigationRequirementsTab;
const Registered<InvestigationInfoPopup> investigationInfoPopup;

constexpr std::string_view PERCENTAGE_TYPE = "percentage";
constexpr std::string_view GAIN_FORMAT = "<color=#00d44c>{0}</color>";

// A percentage is kept as a fraction: 0.25 is passed on as 25 and gets its sign here. Other
// bonuses are written as they are.
std::string BonusText(const NumberFormat& format, const BonusModel& bonus)
{
    if (bonus.Template.valueType == PERCENTAGE_TYPE)
        return format.ToDotSeparated(bonus.CurrentBonus() * 100) + "%";
    return format.ToDotSeparated(bonus.CurrentBonus());
}
} // namespace

void InvestigationRequirementsTab::Describe(Fields& fields)
{
    fields("completedTab", _completedTab)("levelingTab", _levelingTab)("alertTab", _alertTab);
    fields("requirementsLabel", _description);
}

// Locked is a special case of new, so a new research whose requirements are met has none of the
// three parts to show, and the whole tab goes off. Once levelling or unlocked it stays on,
// whatever the requirements say.
void InvestigationRequirementsTab::Refresh(const InvestigationController& research)
{
    const InvestigationModel& model = research.Model();
    const bool isNew = !model.IsUnlocked() && !model.IsLeveling;
    const bool isLocked = isNew && !research.MeetTheRequiments();
    object.SetActive(!isNew || isLocked);
    _completedTab->SetActive(model.IsUnlocked());
    _levelingTab->SetActive(!model.IsUnlocked() && model.IsLeveling);
    _alertTab->SetActive(isLocked);
    // The alert is the only part with this text, so the requirements are formatted only while it
    // shows.
    if (isLocked)
        _description->SetText(
            object.Services().Get<UIRequirementsService>().GetRequirementsFormatted(model.GetPrerequisites()));
}

void InvestigationInfoPopup::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("nameLabel", _nameLabel)("description", _description)("icon", _icon);
    fields("timeGroup", _timeGroup)("timeLabel", _timeLabel)("notInvestigatedTab", _notInvestigatedTab);
    fields("progressBar", _progressBar)("requirementsTab", _requirementsTab)("buttons", _buttons);
    fields("investigateButton", _investigateButton)("completeButton", _completeButton);
    fields("shortfallLabel", _shortfallLabel);
    fields("availableTabSprite", _availableTabSprite)("notAvailableTabSprite", _notAvailableTabSprite);
    UI::DescribeColor(*this, fields, "completedColor", _completedColor);
    UI::DescribeColor(*this, fields, "levelingColor", _levelingColor);
}

void InvestigationInfoPopup::SubscribeToEventsInternal()
{
    Listen(_investigateButton->onClick, [this] {
        IgnoreDoubleClick(*_buttons); // the offer of gems takes its place
        Controller().OnInvestigateClick();
    });
    Listen(_completeButton->onClick, &Controller(), &InvestigationInfoPopupController::OnCompleteClick);
}

void InvestigationInfoPopup::OnGemsSpendSuccess()
{
    Controller().OnGemsSpendSuccess();
}

// The research must be stored first: SetDescription and Refresh both read it from the field. Name,
// picture and description are set here alone, as Refresh leaves them untouched.
void InvestigationInfoPopup::SetData(InvestigationController& research)
{
    _investigationController = &research;
    _nameLabel->SetText(research.Name());
    UI::ShowPicture(*_icon, research.Model().StaticModel.icon);
    SetDescription();
    Refresh();
}

// Formats twice: the value, say 25%, goes into the colour tag, and the coloured result into the
// research's own description. Without a bonus the value is empty, and the description is still
// formatted.
void InvestigationInfoPopup::SetDescription()
{
    const BonusController* bonus = _investigationController->Bonus();
    const std::string value = bonus ? BonusText(object.Services().Get<NumberFormat>(), bonus->Model()) : "";
    _description->SetText(FormatText(_investigationController->Description(), FormatText(GAIN_FORMAT, value)));
}

void InvestigationInfoPopup::Refresh()
{
    const InvestigationController& research = *_investigationController;
    const InvestigationModel& model = research.Model();
    const bool isNew = !model.IsUnlocked() && !model.IsLeveling;
    // While levelling this is the time left, held at 0 so that a value of -3 reaches neither the
    // label nor the gem price. Otherwise it is the time the next level takes: at level 0, that of
    // level 1.
    const int seconds = model.IsLeveling ? std::max(research.TimeProgress(), 0) : model.LevelUpTime(model.Level + 1);

    _timeGroup->SetActive(!model.IsAtMaxLevel());
    _timeLabel->SetCounting(model.IsLeveling);
    _timeLabel->SetText(UI::ShortTime(*this, seconds, 3));
    _notInvestigatedTab->object.SetActive(isNew);
    _progressBar->object.SetActive(!isNew);
    _progressBar->SetColor(model.IsAtMaxLevel() ? _completedColor : _levelingColor);
    // A research that isn't levelling gets a full bar. For a new one that doesn't matter, since
    // its bar was switched off above.
    _progressBar->SetValue(model.IsLeveling ? research.Progress() : 1);
    _requirementsTab->Refresh(research);

    // With neither button to show, as for an unlocked research at rest, the whole group goes off.
    // The two buttons exclude each other, because new means not levelling.
    _buttons->object.SetActive(isNew || model.IsLeveling);
    _investigateButton->object.SetActive(isNew);
    _completeButton->object.SetActive(model.IsLeveling);
    if (model.IsLeveling)
        OfferToComplete(seconds);
    else if (isNew)
        OfferToInvestigate();
}

// The price follows from the seconds left, so each Refresh works it out again. The shortfall is
// price less gems: a price of 30 with 12 gems gives 18, and with 50 gems -20.
void InvestigationInfoPopup::OfferToComplete(int secondsLeft)
{
    const int price = object.Services().Get<TimeToGemsService>().GetGemsCost(static_cast<float>(secondsLeft));
    _completeButton->SetPrice(price);
    ShowShortfall(*_shortfallLabel, price - object.Services().Get<CurrencyService>().GemsAmount());
}

void InvestigationInfoPopup::OfferToInvestigate()
{
    const double money = object.Services().Get<CurrencyService>().MoneyAmount();
    const double price = _investigationController->Model().LevelUpCost();
    // One answer decides both the sprite behind the time and whether the button can be pressed, so
    // the two can't disagree.
    const bool can = _investigationController->CanBeInvestigated(money);
    _notInvestigatedTab->SetSprite(can ? _availableTabSprite : _notAvailableTabSprite);
    _investigateButton->SetPrice(price);
    _investigateButton->SetInteractable(can);
    ShowShortfall(*_shortfallLabel, price - money);
}

void InvestigationInfoPopupController::Inject(Container& container)
{
    container.Fill(_gemsPopup, _investigationSystem);
}

void InvestigationInfoPopupController::InitializeInternal()
{
    // Runs for whichever research finishes, not just the one on show. A hidden popup can skip it,
    // since SetData refreshes at the next opening.
    _investigationSystem->onInvestigationFinishedLeveling.Call(this, [this](const InvestigationController&) {
        if (View().IsVisible())
            View().Refresh();
    });
}

void InvestigationInfoPopupController::ShowMenu(InvestigationController& research)
{
    _investigationController = &research;
    // An offer left unpaid at an earlier opening may have kept the flag set. Cleared here, it
    // can't start a purchase for the research shown now.
    _startCurrentInvestigation = false;
    View().SetData(research);
    // The base must be named, because the overload with a parameter hides the one without.
    MenuControllerBase::ShowMenu();
}

void InvestigationInfoPopupController::OnInvestigateClick()
{
    InvestigationController* running = _investigationController->WaitsFor();
    // Set before the offer opens, so it is in place when the payment is reported. With nothing
    // running it becomes false, and Buy is called directly.
    _startCurrentInvestigation = running != nullptr;
    if (running)
        _gemsPopup->ShowMenu(OfferToFreeLab(*running));
    else
        Buy();
}

void InvestigationInfoPopupController::OnCompleteClick()
{
    // Needed when the player first asked to investigate, turned the offer down and now finishes
    // this research instead: with the flag still set, the payment would also buy a level.
    _startCurrentInvestigation = false;
    _gemsPopup->ShowMenu(OfferToFinish(*_investigationController));
}

void InvestigationInfoPopupController::OnGemsSpendSuccess()
{
    // The exchange clears the flag before buying, so a second report of spent gems buys nothing
    // more.
    if (std::exchange(_startCurrentInvestigation, false))
        Buy();
}

// Refreshes whether or not the purchase went through, so that after a refusal price, button and
// shortfall match the money there is now.
void InvestigationInfoPopupController::Buy()
{
    std::ignore = _investigationController->BuyLevel(); // an hour's bill may have come since the button was lit
    View().Refresh();
}
} // namespace Quendel
