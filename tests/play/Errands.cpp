/*
 * Plays the game as a player would, by tapping, dragging and scrolling named controls of the
 * running TestGame, which is the one thing the methods share. An errand opens a menu from the
 * campus, works through it and ends in ReturnToCampus, so that the next one can start there. Open,
 * TurnTo, TapTeacher and OpenContest are steps inside an errand: they expect a certain screen and
 * leave it open for the caller. Where the models can tell whether a tap worked, several errands
 * ask them and throw if it didn't.
 */
#include "Errands.h"

#include "campus/competitions/CompetitionController.h"
#include "campus/draft/DraftCandidate.h"
#include "campus/research/InvestigationSystem.h"
#include "campus/workers/TeacherController.h"
#include "campus/zones/ClassRoomController.h"
#include "engine/canvas/Slider.h"
#include "screens/competitions/CompetitionWidgets.h"
#include "screens/draft/DraftWidgets.h"
#include "screens/students/StudentWidgets.h"
#include "screens/teachers/TeachersSubMenu.h"

namespace Quendel
{
namespace
{
// Matches by address, so the wanted object must be the very one that the card shows, not an equal
// copy.
template <class Widget, class Shown>
Widget& CardOf(GameObject& list, Shown* (Widget::*shown)() const, const Shown& wanted)
{
    for (Widget* card : list.FindAll<Widget>())
        if ((card->*shown)() == &wanted)
            return *card;
    throw std::runtime_error("a card is missing in " + list.name);
}
} // namespace

void Errands::ReturnToCampus()
{
    // Twenty presses of Back are the limit. The check at key 20 comes before another press, so a
    // menu that closes on the twentieth still passes.
    for (int key = 0; !_game.OpenMenus().empty(); ++key)
    {
        if (key == 20)
            throw std::runtime_error("the player can't get back to the campus from " + _game.OpenMenus());
        _game.Back();
        if (Sees("BinaryChoicePopup")) // a lesson has left a plan that wasn't applied
            _game.Tap("BinaryChoicePopup/ConfirmButton");
    }
}

void Errands::ClaimTasks()
{
    _game.Tap("QuestsButton");
    // Searched anew after each claim, as a claim may change the list and a kept pointer could go
    // stale. The loop ends when no ClaimButton can be pressed.
    const auto nextClaim = [&]() -> TavrinButton* {
        for (TavrinButton* button : _game.player.Get("QuestMenu").FindAll<TavrinButton>())
            if (button->object.name == "ClaimButton" && button->Interactable())
                return button;
        return nullptr;
    };
    while (TavrinButton* claim = nextClaim())
    {
        UIExtensions::ScrollToCenter(_game.player.Get("QuestMenu/List").Get<ScrollView>(), claim->rect);
        _game.Wait(0.1);
        _game.Tap(*claim);
        _game.Wait(0.4);
    }
    ReturnToCampus();
}

void Errands::TakeGift()
{
    _game.Tap("VipButton");
    _game.Tap("VipMenu/VideoButton");
    _game.Wait(1);
    ReturnToCampus();
}

void Errands::WatchForBooster()
{
    _game.Tap("BoosterButton");
    _game.Tap("MultiplyMenu/VideoButton");
    ReturnToCampus();
}

void Errands::Open(TavrinZoneController& zone)
{
    TavrinZoneController* room = &zone;
    TavrinZoneController* building = &zone;
    // Ends with the outermost zone in building, and in room its child on the way to the target.
    // For Z in R in B, the first turn gives room Z and building R, the second room R and building
    // B. Without a parent both stay the zone itself.
    while (building->HasParent())
        building = (room = building)->Parent();
    _game.LookAt(building->Id());
    _game.TapFloorOf(building->Id());
    // The tap opened the building's own menu, but the target lies deeper, so the room's floor is
    // tapped next.
    if (_game.OpenMenus() == "BuildMenu" && building != &zone)
        _game.TapFloorOf(room->Id());
    if (_game.OpenMenus().ends_with("GenericZoneMenu"))
        _game.Tap("Tile_" + zone.Id());
}

void Errands::Build(TavrinZoneController& zone)
{
    Open(zone);
    // One of the two must be there: if neither is, the tap on UpgradeButton throws.
    _game.Tap(Sees("Offer/BuildButton") ? "Offer/BuildButton" : "Offer/UpgradeButton");
    if (!zone.Build().IsBuilding())
        throw std::runtime_error("tapped to build " + zone.Id() + ", and nothing began");
    ReturnToCampus();
}

void Errands::FinishForGems(TavrinZoneController& zone)
{
    Open(zone);
    if (Sees("Offer/CompleteButton")) // it may have finished on the way
    {
        _game.Tap("Offer/CompleteButton");
        _game.Tap("GemsPurchasePopup/BuyButton");
        _game.Wait(1);
    }
    ReturnToCampus();
}

void Errands::BuyEnergy()
{
    _game.Tap("EnergyPlusButton");
    _game.Tap("LevelUpButton");
    ReturnToCampus();
}

void Errands::Research(InvestigationController& research)
{
    constexpr const char* tabs[] = {"StudyFilterButton", "EconomyFilterButton", "EmployeesFilterButton"};
    _game.Tap("InvestigationsButton");
    // The tab's enum value is the index, so the order of the names must follow the enum.
    _game.Tap(tabs[static_cast<int>(research.Model().StaticModel.tab)]);
    const std::string& card = research.Model().Id();
    for (int swipe = 0; swipe < 10 && _game.player.PlaceOf(card).x > _game.player.PlaceOf("CloseButton").x; ++swipe)
    {
        // Keeps the card's height but starts in the middle of the screen, since the card itself
        // may still lie beyond the edge. A card at (1900, 400) on a screen 1200 wide is dragged
        // from (600, 400).
        _game.player.Drag(_game.player.PlaceOf(card) * vec2(0, 1) + vec2(_game.screen.size.x / 2, 0), {-300, 0});
        _game.Wait(1);
    }
    _game.Tap(card);
    _game.Wait(0.2);
    _game.Tap("InvestigateButton");
    if (!research.Model().IsLeveling)
        throw std::runtime_error("tapped to research " + card + ", and nothing began");
    ReturnToCampus();
}

void Errands::TurnTo(const UIComponent& card)
{
    const float reach = static_cast<float>(_game.screen.size.x) / 2;
    const float wide = card.rect.WorldCorners()[2].x - card.rect.WorldCorners()[0].x;
    const auto offset = [&] { return card.rect.WorldPosition().x - _game.player.PlaceOf("Carousel").x; };
    // The offset is measured again on each turn, as a drag may carry the carousel less or further
    // than asked. A quarter of a card's width is near enough; after 20 turns it gives up without
    // throwing.
    for (int turn = 0; turn < 20 && std::abs(offset()) > wide / 4; ++turn)
    {
        // Pulls against the offset, by half a screen at most. With the card 900 to the right and a
        // reach of 600, it drags 600 to the left and leaves the rest to the next turn.
        _game.player.Drag("Carousel", {-std::clamp(offset(), -reach, reach), 0});
        _game.Wait(0.6);
    }
}

bool Errands::Hire(DraftCandidateController& candidate)
{
    // The candidate may be replaced while the menu is open, so the Ref is tested again before the
    // steps that need the candidate.
    const Ref<DraftCandidateController> wanted(&candidate);
    _game.Tap("BottomLeftPanel/TeachersMenu");
    if (wanted)
        TurnTo(CardOf(_game.player.Get("Carousel"), &AvailableTeacherDraftWidget::Candidate, candidate));
    // True as well when the candidate has gone, which ends the wait below instead of letting it
    // run out.
    const auto isCertain = [&] { return !wanted || _game.player.TextOf("ProbabilityText") == "certain"; };
    if (!isCertain())
    {
        // The button is held while the wage rises, and let go before the throw, so that no finger
        // stays down.
        _game.player.Press("AddOfferButton");
        const bool isEnough = _game.PlayUntil(isCertain, 60);
        _game.player.Release();
        if (!isEnough)
            throw std::runtime_error("no wage is enough for a candidate");
    }
    if (wanted)
        _game.Tap("MakeOfferButton");
    const bool isHired = wanted && wanted->hired;
    if (wanted && !isHired)
        throw std::runtime_error("a candidate who was certain to come has refused");
    ReturnToCampus();
    return isHired;
}

bool Errands::AskForOtherCandidates()
{
    _game.Tap("BottomLeftPanel/TeachersMenu");
    const bool isLeft = Sees("RenewButtonWidget/VideoButton");
    if (isLeft)
        _game.Tap("RenewButtonWidget/VideoButton");
    ReturnToCampus();
    return isLeft;
}

void Errands::TapTeacher(TeacherController& teacher)
{
    TeacherListElement& row = CardOf(_game.player.Get("TeacherSubmenu"), &TeacherListElement::Teacher, teacher);
    UIExtensions::ScrollToCenter(_game.player.Get("TeacherSubmenu/ScrollRect").Get<ScrollView>(), row.rect);
    _game.Wait(0.1);
    _game.Tap(row);
}

void Errands::Assign(TeacherController& teacher, ClassRoomController& room)
{
    Open(room);
    _game.Tap("TeacherTabulationButton");
    _game.Tap("AssignButton");
    TapTeacher(teacher);
    _game.Tap(Sees("RelocateButton") ? "RelocateButton" : "AssignTeacherButton");
    if (Sees("BinaryChoicePopup"))
        _game.Tap("BinaryChoicePopup/ConfirmButton");
    if (teacher.Teaching().NextClassroom() != &room)
        throw std::runtime_error("gave " + room.Id() + " a teacher, who doesn't come");
    ReturnToCampus();
}

void Errands::Dismiss(TeacherController& teacher)
{
    _game.Tap("BottomLeftPanel/TeachersMenu");
    _game.Tap("TeachersTab");
    TapTeacher(teacher);
    // Which button is there decides the way: one asks for a confirmation, the other leads through
    // an exchange.
    if (Sees("FireNoTokensButton"))
    {
        _game.Tap("FireNoTokensButton");
        _game.Tap("BinaryChoicePopup/ConfirmButton");
    }
    else
    {
        _game.Tap("FireButton");
        _game.Tap("ExchangeButton");
        _game.Wait(1);
    }
    ReturnToCampus();
}

void Errands::HireWorker(const std::string& job)
{
    _game.Tap("EmployeesButton");
    _game.Tap(job + "Card/HireButton");
    ReturnToCampus();
}

// Expects a pack that has just been opened. It ends on the campus, so the ReturnToCampus that
// follows in OpenFreePack has nothing left to close.
void Errands::AcceptTeacher()
{
    _game.Wait(2.5);
    _game.Tap("AcceptButton");
    ReturnToCampus();
}

bool Errands::OpenFreePack()
{
    _game.Tap("ShopButton");
    _game.Tap("GachasButton");
    const bool isFree = Sees("TalentSpin/VideoButton");
    if (isFree)
    {
        _game.Tap("TalentSpin/VideoButton");
        AcceptTeacher();
    }
    ReturnToCampus();
    return isFree;
}

void Errands::OpenPackForTokens()
{
    _game.Tap("ShopButton");
    _game.Tap("GachasButton");
    _game.ScrollTo("ScrollRect", "TokenSpin");
    _game.Tap("TokenSpin/BuyButton");
    _game.Tap("SpinInfoPopup/TokensButton");
    AcceptTeacher();
}

void Errands::OpenContest(CompetitionController& contest)
{
    CompetitionWidget& card = CardOf(_game.player.Get("CompetitionsMenu"), &CompetitionWidget::Competition, contest);
    TurnTo(card);
    _game.Tap(card);
}

void Errands::Enter(CompetitionController& contest)
{
    const Ref<CompetitionController> offered(&contest); // every ten minutes others take the place of the open ones
    _game.Tap("CompetitionButton");
    if (offered)
        OpenContest(contest);
    if (!Sees("CompetitionAssignPeopleMenu"))
        return ReturnToCampus();
    // One graduate for each main stat, the first in the list each time. Without a list the place
    // stays empty, and the check of ParticipateButton below decides.
    for (size_t place = 0; place < contest.Model().mainStats.size(); ++place)
    {
        _game.Tap("UnassignedGraduateSlotWidget");
        if (GameObject* list = _game.player.Find("StatGroup"))
            _game.Tap(*list->FindAll<StudentShortInfoWidget>().at(0));
    }
    if (!_game.CanTap("ParticipateButton")) // a year has ended, and others stand in the graduates' place
        return ReturnToCampus();
    _game.Tap("ParticipateButton");
    if (!contest.HasStarted())
        throw std::runtime_error("entered a contest, and it didn't start");
    ReturnToCampus();
}

void Errands::CollectPrizes()
{
    _game.Tap("CompetitionButton");
    // A card may be without a contest, hence the null check. Searched anew after each prize, until
    // no card shows a finished contest.
    const auto nextFinished = [&]() -> CompetitionController* {
        for (const CompetitionWidget* card : _game.player.Get("CompetitionsMenu").FindAll<CompetitionWidget>())
            if (card->Competition() && card->Competition()->HasFinished())
                return card->Competition();
        return nullptr;
    };
    while (CompetitionController* contest = nextFinished())
    {
        OpenContest(*contest);
        _game.Tap("CompetitionResultsMenu/ClaimButton");
        _game.Wait(0.4);
    }
    ReturnToCampus();
}

void Errands::SetAdmissionMark(int wantedApplicants)
{
    _game.Tap("ManagementButton");
    _game.Tap("AdmissionTab");
    // Corners 0 and 2 are opposite ones, so a share of 0.25 at a height of 0.5 is a quarter of the
    // way along the slider's middle line.
    const std::array<vec2, 4> corners = _game.player.Get("CutOffMark/Slider").Get<RectTransform>().WorldCorners();
    const auto applicantsAt = [&](float share) {
        _game.player.Tap(glm::mix(corners[0], corners[2], vec2(share, 0.5f)));
        _game.Wait(0.1);
        return _game.player.NumberOf("ApplicationsNumber");
    };
    float enough = 0, tooFew = 1;
    // Halves the range between a share that brings enough applicants and one that brings too few;
    // the ends 0 and 1 are assumed, not tapped. It relies on fewer applying as the share grows. If
    // 0.5 brings enough, 0.75 is next. Six steps narrow the width from 1 to 1/64, which is below
    // 0.02.
    while (tooFew - enough > 0.02f)
    {
        const float middle = (enough + tooFew) / 2;
        (applicantsAt(middle) >= wantedApplicants ? enough : tooFew) = middle;
    }
    // The last try may have been one with too few, so the slider goes back to the share that was
    // enough.
    applicantsAt(enough);
    if (_game.CanTap("ApplyChangesButton"))
        _game.Tap("ApplyChangesButton");
    ReturnToCampus();
}
} // namespace Quendel
