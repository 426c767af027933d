/*
 * Lets the player go through the teachers on offer and propose a salary to the selected one.
 * Refresh fills the carousel, whose selection comes back through OnSelect and opens one of two
 * tabs: the offer, or an alert that there is no room. The offer tab works on two shared values,
 * the selected candidate and the salary proposed so far; the buttons change the salary and redraw
 * the tab, and making the offer turns it into the answer. HideTabs forgets the candidate, so
 * whatever uses it afterwards checks for null or sets it first.
 */
#include "screens/draft/DraftSubMenu.h"

#include "campus/draft/DraftService.h"
#include "campus/draft/DraftSystem.h"
#include "campus/people/TavrinPeopleModel.h"
#include "campus/research/InvestigationSystem.h"
#include "campus/workers/WorkersSystem.h"
#include "core-runtime/formats/DurationFormat.h"
#include "engine/canvas/CanvasTweens.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Settings.h"
#include "screens/shop/ShopMenu.h"
#include "screens/widgets/MoneyLabelWidget.h"
#include "ui/UIAnimations.h"
#include "ui/UITools.h"
#include "ui/buttons/DoubleClick.h"
#include "ui/buttons/TavrinButton.h"

namespace Quendel
{
const Registered<DraftSubMenu> draftSubMenu;

void DraftSubMenu::Describe(Fields& fields)
{
    fields("carousel", _paginationScroll)("autoRenewLabel", _autoRenewLabel);
    fields("teachersCountTab", _teachersCountTab)("teachersCountLabel", _teachersCountLabel);
    fields("offerTab", _offerTab)("alertMsgTab", _alertMsgTab)("alertLabel", _alertLabel);
    fields("offerAmountPanel", _offerAmountPanel)("salaryOfferLabel", _salaryOfferLabel);
    fields("probabilityLabel", _probabilityLabel);
    fields("subtractOfferButton", _subtractOfferButton)("addOfferButton", _addOfferButton);
    fields("makeOfferButton", _makeOfferButton)("offerReceivedPanel", _offerReceivedPanel);
    fields("offeredLabel", _offeredLabel)("offerAcceptedTab", _offerAcceptedTab)("offerRejectedTab", _offerRejectedTab);
    fields("renewButtonWidget", _renewButtonWidget)("teacherShopButton", _shopButton);
    UI::DescribeColor(*this, fields, "greyColor", _greyColor);
    UI::DescribeColor(*this, fields, "greenColor", _greenColor);
    UI::DescribeColor(*this, fields, "redColor", _redColor);
}

void DraftSubMenu::InitializeInternal()
{
    Container& services = object.Services();
    services.Fill(_draftService, _draftSystem, _durations, _research, _workersSystem);
    _stepSalaryAmount = services.Get<Settings>().Get<DraftSettings>().draftSalaryStepIncrease;
    _pool = Pool<AvailableTeacherDraftWidget>(_paginationScroll->Content());
    _renewButtonWidget->Initialize();
    _paginationScroll->SetHandler(this);
}

void DraftSubMenu::DisposeInternal()
{
    // The carousel must let go of this handler first, so that it can't report a selection while
    // the cards are being taken down.
    _paginationScroll->SetHandler(nullptr);
    _renewButtonWidget->Dispose();
    _widgets.clear();
    _pool.Dispose();
}

void DraftSubMenu::SubscribeToEventsInternal()
{
    Listen(_subtractOfferButton->onClick, [this] { ChangeOffer(-_stepSalaryAmount); });
    Listen(_addOfferButton->onClick, [this] { ChangeOffer(_stepSalaryAmount); });
    Listen(_makeOfferButton->onClick, this, &DraftSubMenu::OnMakeOfferButtonClick);
    Listen(
        _shopButton->onClick, [this] { object.Services().Get<ShopMenuController>().ShowAt(&ShopMenu::FocusOnGachas); });
}

void DraftSubMenu::Refresh()
{
    HideTabs(); // until the carousel selects a card
    _pool.ReturnAll();
    _widgets.clear();
    // Cards are added in the order of the candidates, and OnSelect relies on it to find a card by
    // its index.
    for (DraftCandidateController* candidate : _draftSystem->GetCandidates(eTavrinPeopleType::Teacher))
        _widgets.emplace_back(&_pool.Take())->SetData(*candidate);
    RefreshTeachersCount();
    // Comes after the cards are in place, since the carousel's selection is looked up among them.
    _paginationScroll->Refresh();
    RefreshCountdowns();
}

void DraftSubMenu::ShowNewCandidates()
{
    IgnoreDoubleClick(_page);
    Refresh();
}

void DraftSubMenu::RefreshChances()
{
    RefreshTeachersCount();
    if (!_selectedCandidate)
        return;
    // If the fitting tab is open already, it is redrawn in place and the salary that the player
    // has set stays. Otherwise the candidate has moved to the other tab, and Select fades that in
    // and starts again from the candidate's own salary.
    if (TabFor(*_selectedCandidate).object.IsSetActive())
        RefreshOfferTab();
    else
        Select(_selectedCandidate);
}

void DraftSubMenu::RefreshCountdowns()
{
    _autoRenewLabel->SetText(
        DraftCountdown(*_durations, _draftService->SecondsLeftForNextAutoReroll(eTavrinPeopleType::Teacher)));
    _renewButtonWidget->Refresh();
}

void DraftSubMenu::RefreshTeachersCount()
{
    constexpr auto teacher = eWorkerType::Teacher;
    // Reads as hired out of maximum, such as "3/5".
    _teachersCountLabel->SetText(std::to_string(_workersSystem->GetWorkersHiredCount(teacher)) + "/" +
        std::to_string(_workersSystem->GetMaxWorkersCount(teacher)));
    _teachersCountTab->SetColor(_workersSystem->IsWorkersCountAtMax(teacher) ? _redColor : _greyColor);
}

AvailableTeacherDraftWidget* DraftSubMenu::GetFirstAvailableTeacherDraftWidget() const
{
    return _widgets.empty() ? nullptr : _widgets.front().Get();
}

void DraftSubMenu::HideTabs()
{
    _selectedCandidate = nullptr;
    for (CanvasGroup* tab : {_offerTab, _alertMsgTab})
    {
        // A fade may still be running; left alive, it would go on changing the alpha while Select
        // starts a new one on the same tab.
        UI::TweensOf(*this).Kill(tab);
        tab->object.SetActive(false);
    }
}

void DraftSubMenu::OnSelect(int index)
{
    // An index outside the list throws, a negative one too, because the cast makes it huge.
    Select(_widgets.at(static_cast<size_t>(index))->Candidate());
}

CanvasGroup& DraftSubMenu::TabFor(const DraftCandidateController& candidate) const
{
    // An answer already received counts first, so a candidate who has replied keeps the offer tab
    // even when no longer awaiting an offer.
    return candidate.offerReceived || candidate.AwaitsOffer() ? *_offerTab : *_alertMsgTab;
}

bool DraftSubMenu::IsResearchLeftForDesks() const
{
    return _research->FindFirst([](const InvestigationController& research) {
        // Looks for research that can still rise and whose bonus adds places for teachers; the
        // bonus may be null, so it is tested before its template is read.
        return !research.Model().IsAtMaxLevel() && research.Bonus() &&
            research.Bonus()->Model().Template.type == "TEACHER_MAX_CAPACITY";
    });
}

void DraftSubMenu::Select(DraftCandidateController* candidate)
{
    HideTabs();
    // Must follow HideTabs, which clears the field. The parameter is a copy of the pointer, so
    // RefreshChances can pass that very field.
    _selectedCandidate = candidate;
    if (!candidate)
        return;
    // While research can still add places the alert names one text, and once it is used up the
    // other.
    _alertLabel->SetLabel(IsResearchLeftForDesks() ? "UI_TEACHERS_FULL_TEXT" : "UI_SHOP_ROSTER_FULL_TEXT");
    CanvasGroup& tab = TabFor(*candidate);
    tab.object.SetActive(true);
    tab.alpha = 0;
    TweenAlpha(tab, 1, UIAnimations::usualDuration);
    // Each selection starts from the candidate's own figure, which drops any change made before.
    // It must be set before RefreshOfferTab, which shows it.
    _salary = _selectedCandidate->GetStat(eStatType::Cache);
    RefreshOfferTab();
}

void DraftSubMenu::RefreshOfferTab()
{
    // Needs a selected candidate; the callers make sure of that, as there is no check here.
    const DraftCandidateController& candidate = *_selectedCandidate;
    _offerReceivedPanel->object.SetActive(candidate.offerReceived);
    _offerAmountPanel->SetActive(!candidate.offerReceived);
    if (candidate.offerReceived)
        ShowAnswer(candidate);
    else
        ShowOffer(candidate);
}

void DraftSubMenu::ShowAnswer(const DraftCandidateController& candidate)
{
    _offeredLabel->SetText(PerHour(*this, "-" + std::to_string(candidate.offerReceivedAmount)));
    _offerAcceptedTab->SetActive(candidate.hired);
    _offerRejectedTab->SetActive(!candidate.hired);
    _offerReceivedPanel->SetColor(candidate.hired ? _greenColor : _redColor);
}

void DraftSubMenu::ShowOffer(const DraftCandidateController& candidate)
{
    _salaryOfferLabel->SetText(PerHour(*this, UI::Colored("-" + MoneyText(*this, _salary), _redColor)));
    const float chance = candidate.GetHiringChance(_salary);
    _probabilityLabel->SetProbability(chance);
    _addOfferButton->object.SetActive(chance <= 1);
    // Hidden once a step down could reach zero: with a step of 10, it shows at 15 and goes at 10.
    _subtractOfferButton->object.SetActive(_salary > _stepSalaryAmount);
}

void DraftSubMenu::ChangeOffer(int change)
{
    if (!_selectedCandidate)
        return;
    // Keeps the offer above zero by falling back to one step: with a step of 10, 15 drops to 5,
    // but 10 less 10 gives 10 again.
    _salary = _salary + change > 0 ? _salary + change : _stepSalaryAmount;
    RefreshOfferTab();
}

void DraftSubMenu::OnMakeOfferButtonClick()
{
    if (!_selectedCandidate)
        return;
    _selectedCandidate->MakeOffer(_salary);
    // All cards are redrawn, not just the selected one, as the answer may matter to the others
    // too.
    for (AvailableTeacherDraftWidget* card : _widgets)
        card->Refresh();
    // Comes after MakeOffer, so that the tab reads the candidate's new state and can switch from
    // the offer to the answer.
    RefreshOfferTab();
}
} // namespace Quendel
