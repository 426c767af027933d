// The player hires teachers, gives them rooms and fires them, and does the same with cooks and janitors.

#include "TestGame.h"

#include "campus/accounting/Accounting.h"
#include "campus/draft/DraftService.h"
#include "campus/draft/DraftSystem.h"
#include "campus/prestige/Prestige.h"
#include "campus/research/InvestigationSystem.h"
#include "campus/spins/TeacherSpins.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/WorkersSystem.h"
#include "campus/zones/ClassRoomController.h"
#include "screens/draft/DraftWidgets.h"
#include "screens/teachers/TeachersSubMenu.h"

#include <gmock/gmock.h>

#include <set>

namespace Quendel
{
namespace
{
using testing::ElementsAre;
using testing::HasSubstr;

/// The grown campus without students, and with only its first teachers. The first two teach in `firstRoom` and
/// `secondRoom`, the next two mathematics.
TestSave CampusWithTeachers(size_t count)
{
    // The save starts without students, so what the tests see comes from the staff alone. Cutting
    // the list keeps the teachers at its front in their old order, so place 0 is the same teacher
    // whatever the count.
    TestSave save = TestSave("grown").WithStudents(0);
    save.City().peoplePersistentModel.teacherPersistentModels.resize(count);
    return save;
}

// Every test plays one game through its own screens, finding things by name as a player would by
// sight. The helpers taps rely on a fixed starting point: OpenDraft, OpenOwnTeachers and
// OpenListFor begin from the campus with no menu open.
struct HiringTest : testing::Test
{
    // Twenty frames make a second here, so a Wait(0.6) is about twelve frames. The waits in the
    // tests are in game seconds and have to outlast the animations they follow.
    HiringTest() { game.clock.frame = 0.05; }

    std::string Text(std::string_view name) { return game.player.TextOf(name); }
    bool Shows(std::string_view name) { return game.player.Find(name) != nullptr; }
    WorkersSystem& Staff() { return game.Get<WorkersSystem>(); }
    // The candidate is looked up anew at each call, so after RefreshCandidates index 0 means the
    // new first card. An index beyond the dealt cards throws instead of reading past them.
    DraftCandidateController& Candidate(size_t index)
    {
        return *game.Get<DraftSystem>().GetCandidates(eTavrinPeopleType::Teacher).at(index);
    }

    void OpenDraft()
    {
        game.Wait(1.2); // for the first candidates
        game.Tap("BottomLeftPanel/TeachersMenu");
    }
    // The drag goes to the left by more than half the usual carousel swipe would need, and the
    // wait lets the next card settle before a test reads its labels.
    void NextCandidate()
    {
        game.player.Drag("Carousel", {-700, 0});
        game.Wait(0.6);
    }
    // The menu opens on the candidates, so it takes a second tap to reach the player's own
    // teachers.
    void OpenOwnTeachers()
    {
        game.Tap("BottomLeftPanel/TeachersMenu");
        game.Tap("TeachersTab");
    }
    // The order follows the way in: the building must be in view and open before one of its rooms
    // can be tapped, and only the room's teacher tab has the button that leads to the list.
    void OpenListFor(std::string_view room)
    {
        game.LookAt(philosophy);
        game.TapFloorOf(philosophy);
        game.TapFloorOf(room);
        game.Tap("TeacherTabulationButton");
        game.Tap("AssignButton");
    }

    // The spin's answer comes some frames later, so this plays on until the staff has grown. The
    // new teacher joins at the end, at the place that equals the old count: with three before,
    // place 3. EXPECT is used since ASSERT cannot leave a function that returns a value; if nobody
    // came, at() throws.
    TeacherController& WinTeacher()
    {
        const size_t before = Staff().Teachers().size();
        game.Get<TavrinGachaSpinSystem>().LauchSpinForFree("TEACHER_GACHA_SPIN_PREMIUM_LOW", {}, {});
        EXPECT_TRUE(game.PlayUntil([&] { return Staff().Teachers().size() > before; }));
        return *Staff().Teachers().at(before);
    }

    /// From the top down, by their places in the staff.
    std::vector<int> Listed(std::string_view list)
    {
        // Each row is turned into its teacher's index in the staff, so a list with the third
        // teacher above the first reads 2, 0. A row whose teacher is not on the staff would show
        // up as the staff's size, which no expected list contains.
        const auto staff = Staff().Teachers();
        std::vector<int> places;
        for (const TeacherListElement* row : game.player.Get(list).FindAll<TeacherListElement>())
            places.push_back(static_cast<int>(std::ranges::find(staff, row->Teacher()) - staff.begin()));
        return places;
    }
    // The rows share one name, so a tap by name could not tell them apart. Every call names each
    // row again, which clears a "Wanted" left from the call before. Afterwards the rows no longer
    // answer to TeacherListElement.
    void TapTeacher(size_t place)
    {
        for (TeacherListElement* row : game.player.Get("TeacherSubmenu").FindAll<TeacherListElement>())
            row->object.name = row->Teacher() == Staff().Teachers().at(place) ? "Wanted" : "Other";
        game.Tap("Wanted");
    }
    // The texts of all shown buttons are joined, so comparing with a single one also proves that
    // the others are hidden: Assign and Fire together would read "AssignFire".
    std::string PopupButton()
    {
        std::string shown;
        for (const char* button :
            {"AssignTeacherButton", "RelocateButton", "UnassignButton", "FireButton", "FireNoTokensButton"})
            shown += Shows(button) ? Text(button) : "";
        return shown;
    }

    // The folder is declared before the game that is built on it, so it exists first and is
    // removed last.
    TestFolder profile;
    TestGame game{profile};
};

TEST_F(HiringTest, ATeacherIsHiredForCertainGetsARoomAndTeachesThereForTheWage)
{
    game.Start();
    game.Wait(1.2);
    // The candidate is made half again as prestigious as the campus, which leaves the chance at
    // medium for the wage of 10 that the next line asks. Both are set before the menu opens, so
    // the card is filled with them.
    Candidate(0).Model.Stats["prestige"].value = game.Get<PrestigeProvider>().GetCurrentPrestige() * 3 / 2;
    Candidate(0).Model.Stats["cache"].value = 10;
    OpenDraft();
    EXPECT_FALSE(Shows("BottomLeftPanel"));
    EXPECT_EQ(Text("OfferTab"), "-10/h Chance: medium Make offer");
    // The button is held, not tapped: the offer climbs from 10 while the finger stays down, and
    // the button goes away once the chance is certain. That happens at 18 or 19, hence the pattern
    // below.
    game.player.Press("AddOfferButton");
    ASSERT_TRUE(game.PlayUntil([&] { return !Shows("AddOfferButton"); }));
    game.player.Release();
    EXPECT_THAT(Text("OfferTab"), testing::MatchesRegex("-1[89]/h Chance: certain Make offer"));
    // The label shows a cost, such as -18, while the accounting reports the wage as 18. The sign
    // is turned once here and the exact wage is then followed through the card and the report.
    const int wage = -game.player.NumberOf("SalaryOfferLabel");

    game.Tap("MakeOfferButton");
    EXPECT_EQ(Text("HiredTab"), "Hired");
    EXPECT_THAT(Text("OfferTab"), HasSubstr(std::to_string(wage) + "/h Welcome on board."));
    EXPECT_EQ(Text("TeachersCountLabel"), "1/6");
    EXPECT_EQ(game.Get<AccountingService>().Report().TeacherSalaries, wage);
    game.Back();
    EXPECT_TRUE(Shows("BottomLeftPanel"));

    // With the hiring done, the room's list is opened. It is the same menu without the candidates,
    // so the draft tab must be missing.
    OpenListFor(firstRoom);
    EXPECT_FALSE(Shows("DraftTab"));
    TapTeacher(0);
    EXPECT_EQ(PopupButton(), "Assign");
    game.Tap("AssignTeacherButton");
    EXPECT_EQ(game.OpenMenus(), "BuildMenu GenericZoneMenu");
    EXPECT_FALSE(Shows("BottomLeftPanel"));
    EXPECT_THAT(Text("TeacherZoneSubmenu"), HasSubstr("Starts with the next class."));

    auto& room = game.Zone<ClassRoomController>(firstRoom);
    TeacherController& hired = *Staff().Teachers().at(0);
    // Teaching alone is not enough: the figure also has to have walked to the desk, within half a
    // unit of the slot.
    const auto standsThere = [&] {
        const vec3 desk = room.Slots().FindSlot(SlotOf(eSlotType::Teach))->View()->Position();
        return hired.Teaching().IsTeaching() && glm::distance(hired.View()->Position(), desk) < 0.5f;
    };
    EXPECT_TRUE(game.PlayUntil(standsThere, 45)); // lessons begin at two
    // Until the hour strikes, the hired teacher was only the room's next one; now the room must
    // have made the change too.
    EXPECT_EQ(room.CurrentTeacher(), &hired);
}

TEST_F(HiringTest, ARefusalIsSavedAtOnceAndEachCardHasItsOwnOffer)
{
    game.Start();
    OpenDraft();
    // Held down until it disappears, the button brings the offer to its lowest, 1 an hour, where a
    // refusal is sure.
    game.player.Press("SubtractOfferButton");
    ASSERT_TRUE(game.PlayUntil([&] { return !Shows("SubtractOfferButton"); }));
    game.player.Release();
    EXPECT_EQ(Text("OfferTab"), "-1/h Chance: none Make offer");
    game.Tap("MakeOfferButton");
    EXPECT_EQ(Text("NoHiredTab"), "No, thanks");
    EXPECT_FALSE(Shows("MakeOfferButton"));
    // The test neither saves nor quits before this look, so the answer itself has to have reached
    // the save. Otherwise a restart would let the player ask the same candidate again.
    EXPECT_THAT(
        game.Saved()["draft"].Dump(), HasSubstr(R"("hired":false,"offerReceived":true,"offerReceivedAmount":1,)"));

    NextCandidate();
    // The second card must start from its own candidate's wage, not from the 1 that was left on
    // the first.
    EXPECT_FALSE(Shows("NoHiredTab"));
    EXPECT_EQ(Text("SalaryOfferLabel"), "-" + std::to_string(Candidate(1).GetStat(eStatType::Cache)) + "/h");
    game.Tap("MakeOfferButton");
    EXPECT_TRUE(Candidate(1).offerReceived);
}

TEST_F(HiringTest, WithEveryDeskTakenOnlyAnswersShow)
{
    game.Start(CampusWithTeachers(5));
    game.Wait(1.2);
    // A prestige of 1 makes the candidate accept the wage that is offered at the start, so a
    // single tap fills the sixth and last desk.
    Candidate(0).Model.Stats["prestige"].value = 1;
    OpenDraft();
    game.Tap("MakeOfferButton");
    EXPECT_EQ(Text("TeachersCountLabel"), "6/6");
    NextCandidate();
    EXPECT_THAT(Text("AlertMsgTab"), HasSubstr("Every desk is taken."));
    EXPECT_FALSE(Shows("MakeOfferButton"));
    // Closing and opening again goes back to the first card. Its answer has to be shown there even
    // though no desk is free, so the notice about full desks must not cover it.
    game.Back();
    OpenDraft();
    EXPECT_THAT(Text("OfferTab"), HasSubstr("Welcome on board."));
}

TEST_F(HiringTest, AResearchThatEndsGivesDesksToTheOpenMenus)
{
    game.Start(CampusWithTeachers(6));
    // The research is ended directly while a menu stays open, and the short wait gives that menu a
    // few frames to take up the new limit by itself.
    const auto finish = [this](const char* research) {
        game.Get<InvestigationSystem>().Find(research)->FinishLevelUp();
        game.Wait(0.3);
    };
    game.Tap("EmployeesButton");
    EXPECT_EQ(Text("ChefCard/TotalHiredText"), "3/3");
    finish("I_CHEFS_1");
    EXPECT_EQ(Text("ChefCard/TotalHiredText"), "3/5");
    game.Back();

    OpenDraft();
    NextCandidate();
    EXPECT_THAT(Text("AlertMsgTab"), HasSubstr("With research, more teachers can join."));
    finish("I_TEACHERS_1");
    EXPECT_EQ(Text("TeachersCountLabel"), "6/8");
    // The player lowers the offer by hand, and two more researches end meanwhile. Each raises the
    // limit and refreshes the menu, but the offer on the card must stay as the player left it.
    game.Tap("SubtractOfferButton");
    const std::string offer = Text("SalaryOfferLabel");
    finish("I_TEACHERS_2");
    finish("I_TEACHERS_3");
    EXPECT_EQ(Text("SalaryOfferLabel"), offer);
    game.Tap("MakeOfferButton");
    EXPECT_TRUE(Candidate(1).offerReceived);

    // The remaining desks are filled without the menu. All three teacher researches are done by
    // now, so the notice changes from pointing to research to asking that someone leaves.
    while (!Staff().IsWorkersCountAtMax(eWorkerType::Teacher))
        Staff().Hire(eWorkerType::Teacher);
    NextCandidate();
    EXPECT_THAT(Text("AlertMsgTab"), HasSubstr("Let one go first."));
}

TEST_F(HiringTest, ATapThatWasMeantForACandidateWhoIsGoneMakesNoOffer)
{
    game.Start();
    OpenDraft();
    // The place is remembered as a point before the cards change. The taps then land where the
    // button was, as from a player who had already begun to tap.
    const vec2 button = game.player.PlaceOf("MakeOfferButton");
    game.Get<TavrinDraftService>().RefreshCandidates(eTavrinPeopleType::Teacher);
    for (int tap = 0; tap < 4; ++tap)
        game.player.Tap(button);
    // The taps right after the change must count for nobody, while one after this pause reaches
    // the new candidate. Without the last two lines, a button that had died for good would pass.
    game.Wait(0.6);
    EXPECT_FALSE(Candidate(0).offerReceived);
    game.Tap("MakeOfferButton");
    EXPECT_TRUE(Candidate(0).offerReceived);
}

TEST_F(HiringTest, VideosAndTheClockDealNewCardsWhileTheMenuIsOpen)
{
    game.Start();
    OpenDraft();
    // The count runs from 5 to 1, and each round spends one video. The label is read at the top of
    // the round, so a double tap that used two would fail in the next.
    for (int left = 5; left > 0; --left)
    {
        EXPECT_EQ(Text("AttemptsLabel"), std::to_string(left) + "/5");
        const std::string cards = Text("Carousel");
        const vec2 button = game.player.PlaceOf("VideoButton");
        game.player.Tap(button);
        game.player.Tap(button); // a double click uses one
        game.Wait(0.6);
        EXPECT_NE(Text("Carousel"), cards);
    }
    EXPECT_FALSE(Shows("VideoButton"));
    EXPECT_THAT(Text("ReloadingTab"), testing::MatchesRegex("Again in [0-9]+[hm].*"));
    EXPECT_THAT(Text("AutoRenewLabel"), testing::StartsWith("59m"));

    // Once a card has its answer it has no offer button any more. The same tap a few lines below
    // can therefore work only if the clock has dealt new cards.
    game.Tap("MakeOfferButton");
    // Forgetting the times of the videos and of the last deal makes both waits count as long over,
    // without playing through an hour.
    game.Get<TavrinDraftService>().LastRollsTime.clear();
    game.Get<TavrinDraftService>().LastResetTimeStamp = 0;
    game.Wait(1.6);
    EXPECT_EQ(Text("AttemptsLabel"), "5/5");
    game.Tap("MakeOfferButton");
    EXPECT_TRUE(Candidate(0).offerReceived);
}

TEST_F(HiringTest, ATeacherWonInTheShopAboveTakesTheLastDesk)
{
    game.Start(CampusWithTeachers(5));
    OpenDraft();
    game.Tap("TeacherShopButton");
    EXPECT_EQ(game.OpenMenus(), "TeachersMenu ShopMenu");
    // The sixth teacher arrives while the draft lies under the shop. When the shop closes, the
    // menu below must already show 6/6 and no longer offer to hire.
    WinTeacher();
    game.Back();
    EXPECT_EQ(Text("TeachersCountLabel"), "6/6");
    EXPECT_FALSE(Shows("MakeOfferButton"));
    EXPECT_FALSE(Shows("BottomLeftPanel"));
}

TEST_F(HiringTest, TheSecondHalfOfADoubleClickDoesNothingInTheScreenThatTheFirstOpened)
{
    game.Start(CampusWithTeachers(4));
    game.Wait(1.2);
    // The second click falls on whatever the first one opened at that spot. The counts that
    // follow, 3/3 chefs and 5/5 videos, show that it neither fired anyone nor spent a video.
    game.DoubleClick("EmployeesButton"); // where a chef can be fired
    EXPECT_EQ(Text("ChefCard/TotalHiredText"), "3/3");
    game.Back();
    game.DoubleClick("BottomLeftPanel/TeachersMenu"); // where a video deals new cards
    EXPECT_EQ(Text("AttemptsLabel"), "5/5");
    game.Tap("TeachersTab");
    // The rows still have their own name here, since TapTeacher has not been called in this test.
    // The path takes the first of them.
    game.DoubleClick("AssignedList/TeacherListElement");
    EXPECT_EQ(game.OpenMenus(), "TeachersMenu TeacherInfoPopup");
}

TEST_F(HiringTest, TheChanceIsSaidInWords)
{
    game.Start();
    OpenDraft();
    // The values sit on the borders: each border belongs to the lower word, so 0.33 is still low
    // and 0.331 already medium. Certain needs a full 1, and below zero reads the same as zero.
    const std::pair<float, std::string> words[] = {{-2.f, "none"}, {0.f, "none"}, {0.33f, "low"}, {0.331f, "medium"},
        {0.66f, "medium"}, {0.999f, "high"}, {1.f, "certain"}};
    for (const auto& [chance, word] : words)
    {
        game.player.Get("ProbabilityLabel").Get<ProbabilityLabelWidget>().SetProbability(chance);
        EXPECT_EQ(Text("ProbabilityText"), word) << chance;
    }
}

TEST_F(HiringTest, TwoTeachersSwapRooms)
{
    game.Start(CampusWithTeachers(4));
    // The order at the start is kept as a copy, so teachers[0] and teachers[1] stay the same
    // people through the swap.
    const auto teachers = Staff().Teachers();
    OpenListFor(firstRoom);
    EXPECT_EQ(Text("TeachersTitle"), game.Zone(firstRoom).Name());
    TapTeacher(0); // has it already
    EXPECT_FALSE(Shows("TeacherInfoPopup"));
    TapTeacher(1);
    EXPECT_EQ(PopupButton(), "Move here");
    // The first try is called off in the question that follows, and the room must still expect its
    // old teacher. The second try is confirmed.
    game.Tap("RelocateButton");
    game.Tap("CancelButton");
    EXPECT_EQ(game.Zone<ClassRoomController>(firstRoom).NextTeacher(), teachers[0]);
    game.Tap("RelocateButton");
    game.Tap("ConfirmButton");
    game.Wait(0.4);
    game.Tap("ExtendedCloseButton");

    OpenListFor(secondRoom);
    // Having lost the room to the second teacher, the first is at once listed as without one,
    // although the current class may still be running.
    EXPECT_THAT(Listed("NotAssignedList"), ElementsAre(0));
    TapTeacher(0);
    // While the last class runs the button offers a move, after it a plain assignment. Which one
    // shows depends on how long the taps took, and both have to lead to the same end.
    game.Tap(Shows("RelocateButton") ? "RelocateButton" : "AssignTeacherButton"); // the hour may have passed
    if (Shows("ConfirmButton"))
        game.Tap("ConfirmButton");
    // A game hour takes fifteen seconds, so sixteen contain at least one change of class, when the
    // next teachers become the current ones.
    game.Wait(16);
    EXPECT_EQ(game.Zone<ClassRoomController>(firstRoom).CurrentTeacher(), teachers[1]);
    EXPECT_EQ(game.Zone<ClassRoomController>(secondRoom).CurrentTeacher(), teachers[0]);
}

TEST_F(HiringTest, ARoomGivesBackOnlyItsOwnTeacher)
{
    game.Start(CampusWithTeachers(2));
    const auto teachers = Staff().Teachers();
    // Returns what the room's tab said before the removal, since that text tells whether its
    // teacher was leaving or about to start. The question appears only in some cases, so it is
    // confirmed if it is there.
    const auto takeFromFirstRoom = [&] {
        game.LookAt(philosophy);
        game.TapFloorOf(philosophy);
        game.TapFloorOf(firstRoom);
        game.Tap("TeacherTabulationButton");
        const std::string shown = Text("TeacherZoneSubmenu");
        game.Tap("RemoveButton");
        if (Shows("ConfirmButton"))
            game.Tap("ConfirmButton");
        game.Tap("ExtendedCloseButton");
        return shown;
    };

    // The first teacher now belongs to two rooms for the rest of the hour: still teaching in one,
    // expected in the other. Removal in the old room must not cancel the new one.
    teachers[0]->Teaching().AssignClassroom(secondRoom); // from the first
    EXPECT_THAT(takeFromFirstRoom(), HasSubstr("leaves after this class"));
    EXPECT_EQ(game.Zone<ClassRoomController>(secondRoom).NextTeacher(), teachers[0]);

    // Now the case is turned round: the second teacher is only expected in the first room, so the
    // removal there has to cancel just that, and leave the second room's next teacher alone.
    teachers[1]->Teaching().AssignClassroom(firstRoom);
    EXPECT_THAT(takeFromFirstRoom(), HasSubstr("Starts with the next class"));
    EXPECT_FALSE(teachers[1]->Teaching().HasNextClassroom());
    EXPECT_EQ(game.Zone<ClassRoomController>(secondRoom).NextTeacher(), teachers[0]);
}

TEST_F(HiringTest, TheListIsSortedByTheSubjectOfTheRoomOrOfTheFilter)
{
    TestSave save = CampusWithTeachers(4);
    // The last teacher is one of the two for mathematics, and gets so much skill in letters that
    // he must lead the list of the second room. A list in order of hiring would start with 0.
    save.City().peoplePersistentModel.teacherPersistentModels[3].stats["Letters"].value = 1000;
    game.Start(save);
    OpenListFor(secondRoom);
    EXPECT_THAT(Listed("AssignedList"), ElementsAre(3, 0, 1, 2));
    // Looking at a teacher and going back must not shuffle the list.
    TapTeacher(3);
    game.Back();
    EXPECT_THAT(Listed("AssignedList"), ElementsAre(3, 0, 1, 2));
    game.Back();
    EXPECT_EQ(game.OpenMenus(), "BuildMenu GenericZoneMenu");
    game.Tap("AssignButton");
    // Back leaves one menu at a time, while this button closes the list together with the room and
    // the building under it.
    game.Tap("TeachersCloseButton");
    EXPECT_EQ(game.OpenMenus(), "");

    OpenOwnTeachers();
    // Without a room there is no subject to sort by, so the order is that of the staff. The filter
    // brings 2 and 3 to the front, and a second tap takes it off again.
    EXPECT_THAT(Listed("AssignedList"), ElementsAre(0, 1, 2, 3));
    game.Tap("Filter_science");
    EXPECT_THAT(Listed("AssignedList"), ElementsAre(2, 3, 0, 1));
    game.Tap("Filter_science");
    EXPECT_THAT(Listed("AssignedList"), ElementsAre(0, 1, 2, 3));
    // The filter is left on this time, and a visit to the other tab has to clear it.
    game.Tap("Filter_science");
    game.Tap("DraftTab");
    game.Tap("TeachersTab");
    EXPECT_THAT(Listed("AssignedList"), ElementsAre(0, 1, 2, 3));
}

TEST_F(HiringTest, ATeacherCanBeFiredOnceTheLastClassIsOver)
{
    game.Start(CampusWithTeachers(1));
    OpenOwnTeachers();
    TapTeacher(0);
    EXPECT_EQ(Text("AssignedClassroomLabel"), game.Zone(philosophy).Name());
    game.Tap("UnassignButton");
    // The list changes at once, but the teacher is still in class. Until that is over the popup
    // shows a button that cannot be tapped, so nobody is fired in the middle of a lesson.
    EXPECT_THAT(Listed("NotAssignedList"), ElementsAre(0));
    TapTeacher(0);
    EXPECT_EQ(PopupButton(), "Last class");
    EXPECT_FALSE(game.CanTap("UnassignButton"));
    game.Back();

    // Fifteen seconds are one game hour, enough for the class to end.
    game.Wait(15);
    TapTeacher(0);
    EXPECT_EQ(Text("AssignedClassroomLabel"), "No classroom yet");
    EXPECT_EQ(PopupButton(), "Fire");
    game.Tap("FireNoTokensButton");
    game.Tap("CancelButton");
    EXPECT_EQ(Staff().Teachers().size(), 1);
    game.Tap("FireNoTokensButton");
    game.Tap("ConfirmButton");
    EXPECT_EQ(game.OpenMenus(), "TeachersMenu");
    EXPECT_THAT(Listed("NotAssignedList"), ElementsAre());
    EXPECT_TRUE(Shows("NotAssignedList/NoTeachers") && Shows("AssignedList/NoTeachers"));
    EXPECT_EQ(game.Get<AccountingService>().Report().TeacherSalaries, 0);
}

TEST_F(HiringTest, ATeacherOfASpinLeavesForTokensOnlyWhenTheServerAgrees)
{
    game.Start();
    TeacherController& won = WinTeacher();
    // The real id is set aside and replaced by one the server does not know, so that the exchange
    // is refused. It is put back below for the second try.
    const std::string exchangeId = std::exchange(won.Model().exchangeId, "never issued");
    OpenOwnTeachers();
    TapTeacher(0);
    const std::string worth = Text("TokensAmountLabel");
    game.Tap("FireButton");
    EXPECT_EQ(Text("ExchangeTokensLabel"), worth);
    // Errors in the log are allowed just while the refusal is under way, so one at any other time
    // still counts.
    game.log.expectsErrors = true;
    game.Tap("ExchangeButton");
    ASSERT_TRUE(game.PlayUntil([&] { return game.player.Sees("That didn’t work"); }));
    game.log.expectsErrors = false;
    game.Wait(0.4);
    game.Tap("ConfirmButton");
    // After the refusal both popups stay open and the teacher stays on the staff. The next try can
    // start from the same place.
    EXPECT_EQ(game.OpenMenus(), "TeachersMenu TeacherInfoPopup FireTeacherPopup");
    ASSERT_EQ(Staff().Teachers().size(), 1);

    won.Model().exchangeId = exchangeId;
    game.Tap("ExchangeButton");
    game.Wait(1);
    EXPECT_EQ(game.OpenMenus(), "TeachersMenu");
    EXPECT_THAT(Listed("NotAssignedList"), ElementsAre());
    // The popup writes the worth with an x in front and the header without. They match because the
    // player had no tokens before.
    EXPECT_EQ("x" + Text("TokensLabel"), worth);
}

TEST_F(HiringTest, TapsBackKeysNewCandidatesAndRestartsAtAnyMomentLeaveNothingStuck)
{
    game.Start(CampusWithTeachers(3));
    WinTeacher();
    // Random taps in these menus could spend the money or rebuild the campus, so the loop leaves
    // them with Back as soon as one is on top.
    const std::set<std::string> spendsOnOtherThings{"ShopMenu", "BuildMenu", "GenericZoneMenu"};
    // The fixed seed makes the same choices in each run, so a failure can be repeated.
    Random random(1);
    int restarts = 0;
    for (int round = 0; round < 1500; ++round)
    {
        // The top menu is asked for again in each round, since the last step may have closed it or
        // restarted the game.
        const Menu* top = game.Get<UISystem>().TopMostMenu();
        if (!top)
        {
            game.Wait(0.6);
            // From the bare campus the rounds enter in turn by a room and by the draft, so both
            // forms of the teachers' menu are exercised.
            round % 2 ? OpenListFor(firstRoom) : OpenDraft();
        }
        else if (random.Integer(0, 20) == 0 || spendsOnOtherThings.contains(top->object.name))
            game.player.PressKey(Key::Back);
        else if (random.Integer(0, 20) == 0)
            game.Get<TavrinDraftService>().RefreshCandidates(eTavrinPeopleType::Teacher);
        else if (random.Integer(0, 300) == 0)
        {
            // Coming back after so long starts the game over with the splash, in the middle of
            // whatever was open. Start then waits for the campus again.
            game.PutAway(60);
            ASSERT_TRUE(game.PlayUntil([&] { return Shows("Splash"); }));
            game.Start();
            game.Wait(1);
            ++restarts;
        }
        else if (const auto buttons = top->object.FindAll<TavrinButton>(); !buttons.empty())
            game.player.Tap(game.player.PlaceOf(random.Pick(buttons)->rect));
        else
            game.frames.RunOne();
    }
    // Without this, a seed that never reached the restart would pass while testing less than the
    // name says.
    EXPECT_GT(restarts, 0);
    EXPECT_LE(Staff().Teachers().size(), 6);
    game.Wait(2);
    // A few Backs must be enough to close whatever the last round left. The tap after them fails
    // if something invisible still covers the HUD.
    for (int key = 0; key < 6 && !game.OpenMenus().empty(); ++key)
        game.Back();
    game.Tap("EmployeesButton");
    EXPECT_EQ(game.OpenMenus(), "WorkerMenu");
}

TEST_F(HiringTest, StaffAreHiredForMoneyUpToTheLimitAndTheLastOneStays)
{
    game.Start();
    game.Tap("EmployeesButton");
    EXPECT_THAT(Text("JanitorCard"), testing::EndsWith("-6/h Each -6/h Together Fire Hire 400"));
    EXPECT_FALSE(game.CanTap("JanitorCard/FireButton"));
    // The reference empties itself when its worker is gone, which is how the test learns below
    // that firing takes the one who has been there longest.
    const Ref<WorkerController> oldest = Staff().GetWorkers(eWorkerType::Janitor).front();

    game.player.Tap("JanitorCard/HireButton");
    game.Tap("JanitorCard/HireButton"); // a double click hires one
    // The purse starts with 3,000 and a janitor costs 400, so 2,600 means that exactly one was
    // hired. A second from the double click would have left 2,200.
    EXPECT_EQ(game.Money(), 2600);
    game.Tap("JanitorCard/HireButton");
    EXPECT_EQ(Text("JanitorCard/TotalHiredText") + " " + Text("JanitorCard/TotalCostPerHourText"), "3/3 -18/h");
    EXPECT_FALSE(game.CanTap("JanitorCard/HireButton"));
    game.Tap("JanitorCard/FireButton");
    EXPECT_FALSE(oldest);
    EXPECT_EQ(game.Get<AccountingService>().Report().StaffSalaries, 12);

    CurrencyService& purse = game.Get<CurrencyService>();
    // This leaves 599, one less than a chef costs, so the tap must change nothing. One coin more
    // makes 600, and the hire then leaves exactly 0.
    EXPECT_TRUE(purse.SpendMoney(game.Money() - 599, "", eCurrencyConcept::Unknown));
    game.Tap("ChefCard/HireButton");
    EXPECT_EQ(Text("ChefCard/TotalHiredText"), "0/3");
    purse.AddMoney(1, "", eCurrencyConcept::Unknown);
    game.Wait(0.1);
    game.Tap("ChefCard/HireButton");
    EXPECT_EQ(Staff().Chefs().size(), 1);
    EXPECT_EQ(game.Money(), 0);
}
} // namespace
} // namespace Quendel
