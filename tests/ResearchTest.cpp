// The player researches: by waiting or for gems, and gets what the text promises.

#include "TestStudents.h"

#include "campus/accounting/Accounting.h"
#include "campus/bonuses/BonusRuntimeModel.h"
#include "campus/research/InvestigationSystem.h"
#include "campus/research/ScheduleUnlocks.h"
#include "campus/stats/GeneratorRows.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/TeachingManagement.h"
#include "campus/workers/WorkersSystem.h"
#include "campus/zones/ClassRoomController.h"
#include "core-runtime/bus/MessageBus.h"
#include "engine/canvas/ScrollView.h"
#include "engine/canvas/Slider.h"
#include "game-data/GameStaticModel.h"
#include "server-client/CallEvents.h"

#include <set>

namespace Quendel
{
namespace
{
// The first name of each pair stands in the research ids and the second in the zone ids: LETTERS
// and PHILOSOPHY tie I_LETTERS_LEARNING to T_CLASSROOM_THEORY_PHILOSOPHY_1.
const std::pair<std::string, std::string> subjects[] = {{"LETTERS", "PHILOSOPHY"}, {"SCIENCE", "MATHEMATICS"},
    {"SOCIALS", "ECONOMICS"}, {"TECHS", "ENGINEERING"}, {"ARTS", "ARTS"}, {"SPORTS", "SPORTS"}};

/// What the rules go by, under the beginning of the ids of the research that promises to raise it.
std::map<std::string, double> Measure(TestGame& game)
{
    const WorkersSystem& staff = game.Get<WorkersSystem>();
    const BonusRuntimeModel& bonuses = game.Get<BonusRuntimeModel>();
    // Each value has to grow when its research is done, since the test below expects a gain above
    // zero. The unlocked editor is a bool and counts as 0 or 1. The fatigue bonus gets smaller
    // instead, so its inverse is kept: a fall from 1 to 0.8 shows as a rise from 1 to 1.25.
    std::map<std::string, double> values{
        {"I_EDITOR_SCHEDULE", game.Get<TavrinScheduleUnlockedProvider>().IsUserDefinedSchedulesUnlocked()},
        {"I_CLASS_ENERGY", 1 / game.Zone<ClassRoomController>("T_CLASSROOM_THEORY_ARTS_1").GetFatigueBonus()},
        {"I_FREE_TIME", game.Zone("T_GARDEN").Stats().TotalEnergyStatWithBonus()},
        {"I_LONGER_CAREER", game.Get<CalendarService>().Model().CareerDurationInYearsWithBonus()},
        {"I_EARNINGS", game.Get<AccountingService>().Report().TavrinGrant},
        {"I_TEACHERS", staff.GetMaxWorkersCount(eWorkerType::Teacher)},
        {"I_CHEFS", staff.GetMaxWorkersCount(eWorkerType::Chef)},
        {"I_JANITORS", staff.GetMaxWorkersCount(eWorkerType::Janitor)},
        {"I_CLEANING", bonuses.CleaningSpeed.PercentageBonus()}, // StaffTest times the work itself
        {"I_REPAIR", bonuses.RepairSpeed.PercentageBonus()},
        {"I_WALKING", bonuses.StudentSpeedBonus.PercentageBonus()}, // and StudentsTest the walk
    };
    for (const auto& [subject, faculty] : subjects)
    {
        const ZoneStatsSubController stats = game.Zone("T_FACULTY_" + faculty).Stats();
        const auto& room = game.Zone<ClassRoomController>("T_CLASSROOM_THEORY_" + faculty + "_1");
        values["I_" + subject + "_LEARNING"] = room.GetLearningBonus();
        values["I_" + subject + "_CAPACITY"] = stats.TotalExtraStatWithBonus();
        values["I_" + subject + "_EARNING"] = stats.TotalExtraIncomeWithBonus();
        // I_EARNINGS is the grant plus the extra income of all six faculties, so it also moves
        // when the earning research of a single subject is done. A reading is only comparable with
        // one taken right before the same research.
        values["I_EARNINGS"] += stats.TotalExtraIncomeWithBonus();
    }
    return values;
}

struct ResearchTest : testing::Test
{
    ResearchTest() { game.clock.frame = 0.1; }

    // The save must be complete before this call, because the game starts with it here; tests that
    // change static data files do so earlier still.
    void Open(const GamePersistentModel& save = TestSave("grown").WithStudents(0))
    {
        game.Start(save);
        game.Tap("InvestigationsButton");
    }
    // The result of Find is dereferenced unchecked, so the id has to exist in the static data.
    InvestigationController& Research(const std::string& id) { return *game.Get<InvestigationSystem>().Find(id); }
    int Level(const std::string& id) { return Research(id).Model().Level; }
    bool Runs(const std::string& id) { return Research(id).Model().IsLeveling; }

    /// Its tab, and its card after scrolling there.
    void TapCard(const std::string& id)
    {
        // The tab of the static model is used as an index, so these names must keep the order of
        // that enum.
        constexpr const char* tabs[] = {"StudyFilterButton", "EconomyFilterButton", "EmployeesFilterButton"};
        game.Tap(tabs[static_cast<int>(Research(id).Model().StaticModel.tab)]);
        ScrollView& row = game.player.Get(id).Parent()->Parent()->Get<ScrollView>();
        // A card right of the close button can't be tapped yet. The row moves on by 288 at a time,
        // but not past its range, and the loop gives up after ten steps so that a card that never
        // comes into reach can't hang the test.
        for (int step = 0; step < 10 && game.player.PlaceOf(id).x > game.player.PlaceOf("CloseButton").x; ++step)
            row.SetOffset(std::min(row.Offset() + 288, row.Range()));
        game.Tap(id);
        game.Wait(0.2);
    }
    // Nothing here checks that the research really started. Tests of refusals use it too, and ask
    // Runs() afterwards.
    void Start(const std::string& id)
    {
        TapCard(id);
        game.Tap("InvestigateButton");
    }
    void PayGems()
    {
        // The wait leaves time for the server call behind the purchase; what the gems bring is
        // there only after it.
        game.Tap("GemsPurchasePopup/BuyButton");
        game.Wait(1.5);
    }
    /// In steps too short to count as time away.
    void LetPass(int seconds)
    {
        // The clock moves by at most 50 seconds for each frame: 120 seconds become steps of 50, 50
        // and 20. Zero or less runs no step, only the wait after the loop.
        for (; seconds > 0; seconds -= 50)
        {
            game.clock.unixTime += std::min(seconds, 50);
            game.frames.RunOne();
        }
        game.Wait(0.3);
    }
    std::string Text(std::string_view name) { return game.player.TextOf(name); }
    float BarOf(const std::string& path) { return game.player.Get(path).Get<Bar>().Value(); }

    // The folder is declared before the game because the game is built on it and must be destroyed
    // first. A second TestGame on the same folder continues from what the first one saved.
    TestFolder profile;
    TestGame game{profile};
};

TEST_F(ResearchTest, EveryResearchCanBeFinishedAndKeepsItsPromiseAlsoAfterARestart)
{
    // The loop below asserts that every research starts, so this save has to meet all their
    // requirements at once: money, building levels and graduates.
    TestSave save = TestSave("grown").WithStudents(0).WithMoney(5e6).WithLevel("T_RECTORATE", 6);
    for (const auto& [subject, faculty] : subjects)
        save.WithLevel("T_FACULTY_" + faculty, 3);
    save.statistics.intValues["GRADUATED_STUDENTS"] = 100;
    Open(save);

    // Taken once, before any research. Percentages are reckoned from this and not from the latest
    // value, so they add up instead of compounding: two promises of 10% on 100 lead to 110 and
    // 120, not 121.
    const std::map<std::string, double> base = Measure(game);
    for (InvestigationController* research : game.Get<InvestigationSystem>().Investigations())
    {
        const std::string id = research->Model().Id();
        SCOPED_TRACE(id);
        // Research that comes in several parts ends in an underscore and one digit, which are cut
        // off: I_TEACHERS_3 is measured under I_TEACHERS. A number of two digits would leave the
        // underscore in the key.
        const std::string key = std::isdigit(id.back()) ? id.substr(0, id.size() - 2) : id;
        ASSERT_TRUE(base.contains(key)) << "Measure() lacks what this research raises.";
        // Measured again for each research, so that what the earlier ones raised is not credited
        // to this one.
        const double before = Measure(game).at(key);
        Start(id);
        ASSERT_TRUE(Runs(id));

        const std::string promise = Text("InvestigationInfoPopup/Description");
        // The promise is read from the text the player sees. Parsing starts at the first digit and
        // stops where the number ends, so "+15% income" gives 15; a sign before it is lost. A text
        // without a digit makes substr throw and fails the test.
        const double number = std::stod(promise.substr(promise.find_first_of("0123456789")));
        // With a percent sign the number is a share of the base value, so 15 on a base of 200
        // promises 30. Without one it is the gain itself, such as 2 more teachers.
        const double gain = promise.find('%') == promise.npos ? number : base.at(key) * number / 100;
        LetPass(research->Model().LevelUpTime(1) + 1);
        EXPECT_EQ(Text("RequirementsTab"), "Done, and it works for good.");
        // Without this check a promise of nothing that changes nothing would pass the next line,
        // where both the difference and the tolerance would be zero.
        EXPECT_GT(gain, 0);
        EXPECT_NEAR(Measure(game).at(key) - before, gain, gain / 100);
        game.Back();
    }

    const std::map<std::string, double> researched = Measure(game);
    game.Quit();
    TestGame again(profile);
    // The second game takes over the clock of the first, so no time away lies between them. The
    // comparison after it is exact, because the same saved levels must lead to the same numbers.
    again.clock.unixTime = game.clock.unixTime;
    again.Start();
    EXPECT_EQ(Measure(again), researched);
}

/// A class gives and takes whole points, so a bonus that is too small for the weakest teacher would change nothing.
TEST(ResearchInClassTest, LearningAndSoftChairsShowInOneClassOfAnyTeacherHoweverHardItIs)
{
    LivingCampus campus(TestSave("grown").WithStudents(0), 1020);
    StudentController& student = campus.NewStudent();
    // The class is given by a direct call further down, not by the running day, so the student's
    // arrival and start time are filled in by hand.
    student.Model().HasArrivedToClass = true;
    student.Model().StartClassTime = 900;
    // Collects the different points that academic teachers can give, over every knowledge from 1
    // to the end of the last range. Many knowledge values share a pace, and the set keeps each one
    // once, which spares the loops below repeated work.
    std::set<int> paces;
    for (const auto& [id, row] : campus.Get<GameStaticModel>().All<TeacherStatsGeneratorStaticModel>())
        if (id.ends_with("_ACADEMIC"))
            for (int knowledge = 1; knowledge <= row->StatsRanges.back().Max; ++knowledge)
                paces.insert(row->GetDeltaPoints(knowledge));
    // With an empty set the loops below would run no class at all and the test would pass without
    // having checked anything.
    ASSERT_FALSE(paces.empty());

    // What the student has learned, and the stamina that is left.
    const auto attend = [&](ClassRoomController& room, const std::string& learning, int level) {
        // Loads both researches at the same level, 0 for the class before and 1 for the one after.
        // The two stats are then set anew, so the classes differ in nothing but the research.
        campus.Get<InvestigationSystem>().Load({{{learning, level}, {"I_CLASS_ENERGY", level}}});
        student.Stats().SetStat(room.MainStat(), 0);
        student.Stats().SetStat(eStatType::Energy, 50);
        room.ImpartClass(*room.CurrentTeacher(), {&student}, 1000, 30);
        return std::pair(student.Stats().GetStat(room.MainStat()), student.Stats().GetStat(eStatType::Energy));
    };
    for (const auto& [subject, faculty] : subjects)
        for (const int pace : paces)
            for (int hardness = 0; hardness <= 10; ++hardness)
            {
                SCOPED_TRACE(subject + " +" + std::to_string(pace) + " at hardness " + std::to_string(hardness));
                auto& room = campus.Zone<ClassRoomController>("T_CLASSROOM_THEORY_" + faculty + "_1");
                // The room's own teacher would cover a single pace, so the stat is overridden with
                // each pace in turn.
                room.CurrentTeacher()->Stats().OverrideStatAsTeacherStat(room.MainStat(), 500, pace);
                // Hardness 0 to 10 becomes a balance of 0 to 1, so 3 gives 0.3. The cast is needed
                // because 3 / 10 in whole numbers is 0.
                campus.Get<TeachingManagementService>().SetBalance(static_cast<float>(hardness) / 10);
                const auto before = attend(room, "I_" + subject + "_LEARNING", 0);
                const auto after = attend(room, "I_" + subject + "_LEARNING", 1);
                // Strictly greater, as a bonus lost in rounding leaves both classes equal: 4
                // points raised by 5% are 4.2, and that is 4 again when cut to a whole point.
                ASSERT_GT(after.first, before.first);
                ASSERT_GT(after.second, before.second);
            }
}

TEST_F(ResearchTest, CardPopupAndButtonFollowOneResearchFromItsOfferToItsEnd)
{
    // Enough money for one research and no other: the notification counts 1, only one of the two
    // cards has the indicator, and 4200 less the price of 4000 leaves the 200 checked below.
    game.Start(TestSave("grown").WithStudents(0).WithMoney(4200));
    game.Wait(0.5);
    EXPECT_EQ(Text("InvestigationsButton/Notification"), "1");
    game.Tap("InvestigationsButton");
    EXPECT_FALSE(game.player.Find("InvestigationsButton"));
    EXPECT_TRUE(game.player.Find("I_EDITOR_SCHEDULE/LevelUpIndicator"));
    EXPECT_FALSE(game.player.Find("I_CLASS_ENERGY/LevelUpIndicator"));
    EXPECT_FALSE(game.player.Find("I_EARNINGS_1")); // of another tab

    TapCard("I_EDITOR_SCHEDULE");
    EXPECT_EQ(Text("TimeGroup"), "1m");
    EXPECT_FALSE(game.player.Find("RequirementsTab"));
    game.player.Tap("InvestigateButton");
    game.Tap("CompleteButton"); // the second half of a double click
    EXPECT_FALSE(game.player.Find("GemsPurchasePopup"));
    EXPECT_EQ(game.Money(), 200);
    EXPECT_EQ(Text("RequirementsTab"), "The lab is working on it.");

    game.Back();
    // 28 of the 60 seconds are 0.47, which is within 0.05 of half. The bar on the card and the one
    // on the campus must agree on it.
    LetPass(28);
    EXPECT_NEAR(BarOf("I_EDITOR_SCHEDULE/ProgressBar"), 0.5, 0.05);
    EXPECT_TRUE(game.player.Find("I_EDITOR_SCHEDULE/GreyTile"));
    game.Back();
    EXPECT_NEAR(BarOf("ResearchBar"), 0.5, 0.05);

    game.Tap("InvestigationsButton");
    LetPass(31);
    EXPECT_EQ(BarOf("I_EDITOR_SCHEDULE/ProgressBar"), 1);
    EXPECT_TRUE(game.player.Find("I_EDITOR_SCHEDULE/RegularTile"));
    EXPECT_EQ(game.Get<StatisticsSystem>().GetInt("INVESTIGATION_FINISHED_I_EDITOR_SCHEDULE"), 1);
    // A finished research can still be opened, but its popup offers no buttons any more.
    TapCard("I_EDITOR_SCHEDULE");
    EXPECT_FALSE(game.player.Find("InvestigationInfoPopup/Buttons"));
    game.Back();
    game.Back();
    EXPECT_FALSE(game.player.Find("ResearchBar"));
}

TEST_F(ResearchTest, TheWheelTurnsTheRowsWhereverTheMouseIs)
{
    // The screen is kept small so that some rows are wider than it and have something to turn.
    game.screen.size = {1280, 720};
    Open();
    const auto offsetsAfterWheelOver = [this](std::string_view place) {
        game.player.MoveTo(game.player.PlaceOf(place));
        game.services.Get<Input>().SendWheel(-1);
        game.frames.RunOne();
        // One word for each row, in the order in which they are found.
        std::string offsets;
        for (ScrollView* row : game.player.Get("InvestigationMenu").FindAll<ScrollView>())
            offsets += row->Offset() > 0 ? "turned " : "whole ";
        return offsets;
    };
    EXPECT_EQ(offsetsAfterWheelOver("I_LETTERS_LEARNING"), "whole turned whole ");
    // Offsets stay from the first call, so the middle row is still turned and the third is the one
    // that this wheel moved.
    EXPECT_EQ(offsetsAfterWheelOver("I_EDITOR_SCHEDULE"), "whole turned turned "); // that row fits
}

TEST_F(ResearchTest, WhatIsMissingIsNamedAndNothingStarts)
{
    Open(TestSave("grown").WithStudents(0).WithMoney(160000));
    Start("I_LONGER_CAREER");
    EXPECT_FALSE(Runs("I_LONGER_CAREER"));
    EXPECT_TRUE(game.player.Sees("Library"));
    EXPECT_TRUE(game.player.Sees("0/100"));
    game.Back();

    Start("I_TEACHERS_3");
    EXPECT_FALSE(Runs("I_TEACHERS_3"));
    EXPECT_TRUE(game.player.Find("InvestigationInfoPopup/ShortfallLabel"));
    game.Back();
    game.Back();
    game.Tap("InvestigationsButton"); // always at the start of the first tab
    // Both first cards standing at the same place, left of the second tab's button, shows that the
    // rows were scrolled back as well.
    EXPECT_LT(game.player.PlaceOf("I_LETTERS_LEARNING").x, game.player.PlaceOf("EconomyFilterButton").x);
    EXPECT_EQ(game.player.PlaceOf("I_EDITOR_SCHEDULE").x, game.player.PlaceOf("I_LETTERS_LEARNING").x);
}

TEST_F(ResearchTest, WithTheLabBusyGemsFinishTheOtherResearchAndThisOneStarts)
{
    Open();
    Start("I_CLASS_ENERGY");
    game.Back();
    Start("I_EARNINGS_1");
    EXPECT_EQ(Text("PopupTitle") + ": " + Text("ElementTab"), "The lab is busy: Soft chairs");
    // Going back from the gem popup is a refusal, so the waiting research must not have started.
    game.Back();
    EXPECT_FALSE(Runs("I_EARNINGS_1"));

    game.Tap("InvestigateButton");
    // Read after the first research was paid for, so the difference below is the 5000 for the
    // second one alone.
    const double money = game.Money();
    PayGems();
    EXPECT_EQ(Level("I_CLASS_ENERGY"), 1);
    EXPECT_TRUE(Runs("I_EARNINGS_1"));
    EXPECT_NEAR(game.Money(), money - 5000, 1000); // an hour's balance may have come
    EXPECT_EQ(Text("GemsLabel"), "12");

    game.Tap("CompleteButton");
    PayGems();
    EXPECT_EQ(Text("RequirementsTab"), "Done, and it works for good.");
    const std::string saved = game.Saved().Dump(); // a crash now must not cost the gems
    EXPECT_NE(saved.find(R"("Id":"I_EARNINGS_1","Level":1)"), saved.npos);
}

TEST_F(ResearchTest, ATapThatComesAfterABillShowsThatTheMoneyIsMissing)
{
    Open();
    TapCard("I_CLASS_ENERGY");
    // The money goes while the popup is open, so its button still looks as it did when there was
    // enough. The tap has to check again, refuse, and leave the button disabled.
    EXPECT_TRUE(game.Get<CurrencyService>().SpendMoney(game.Money(), "", eCurrencyConcept::Hack));
    game.Tap("InvestigateButton");
    EXPECT_FALSE(Runs("I_CLASS_ENERGY"));
    EXPECT_FALSE(game.CanTap("InvestigateButton"));
}

TEST_F(ResearchTest, WhatWaitedForTheLabDoesNotStartWithoutItsMoney)
{
    Open();
    Start("I_CLASS_ENERGY");
    game.Back();
    Start("I_TEACHERS_2");
    // Leaves 1000, too little for the waiting research, while the gem popup is already open. The
    // gems still finish the running one, but that must not start the other for free.
    EXPECT_TRUE(game.Get<CurrencyService>().SpendMoney(game.Money() - 1000, "", eCurrencyConcept::Hack));
    PayGems();
    EXPECT_EQ(Level("I_CLASS_ENERGY"), 1);
    EXPECT_FALSE(Runs("I_TEACHERS_2"));
    EXPECT_FALSE(game.CanTap("InvestigateButton"));
}

TEST_F(ResearchTest, OneThatEndsWhileTheServerIsAskedForTheGemsGivesOneLevel)
{
    JsonValue table = JsonValue::Parse(game.files.Read("static-data/investigations.json"));
    // Has to be written before Open() starts the game. Costs for two levels leave room for a
    // second one, so finishing twice would show as level 2 instead of being hidden by the cap.
    table["I_CLASS_ENERGY"]["LevelUpCost"] = JsonValue::Parse("[100, 200]");
    table["I_CLASS_ENERGY"]["prerequisites_raw"] = "";
    game.files.Write("static-data/investigations.json", table.Dump());
    Open();
    Start("I_CLASS_ENERGY");
    game.Tap("CompleteButton");
    // Ends the research at the moment the purchase call starts, so it is already done when the
    // answer comes. The check keeps other calls from finishing it again, and the answer must then
    // add nothing.
    game.Get<MessageBus>().Subscribe<CallStartedEvent>(&game.scenes, [&](const CallStartedEvent&) {
        if (Runs("I_CLASS_ENERGY"))
            Research("I_CLASS_ENERGY").FinishLevelUp();
    });
    PayGems();
    EXPECT_EQ(Level("I_CLASS_ENERGY"), 1);
    EXPECT_FALSE(Runs("I_CLASS_ENERGY"));
}

TEST_F(ResearchTest, ItGoesOnWhileTheGameIsClosed)
{
    Open();
    Start("I_TEACHERS_1");
    const int teachers = game.Get<WorkersSystem>().GetMaxWorkersCount(eWorkerType::Teacher);
    game.Quit();

    // Both times count from the moment the first game was quit, not from each other. After 200
    // seconds the research still runs and brings nothing; after 400 it is done and there are two
    // more teachers.
    for (const auto& [away, more] : {std::pair{200, 0}, {400, 2}})
    {
        TestGame again(profile);
        again.clock.unixTime = game.clock.unixTime + away;
        again.Start();
        again.Wait(0.1);
        EXPECT_EQ(again.Get<WorkersSystem>().GetMaxWorkersCount(eWorkerType::Teacher), teachers + more);
        EXPECT_EQ(again.Get<InvestigationSystem>().IsAnyInvestigationLeveling() != nullptr, more == 0);
        again.Quit();
    }
}

TEST_F(ResearchTest, StudentsInTheirExtraYearAreStillEnrolledAfterARestart)
{
    TestSave save = TestSave("grown").WithStudents(1);
    save.City().investigations.InvestigationSaveModels = {{"I_LONGER_CAREER", 1}};
    // Three years done and one left make the four of a career with the research. If its level were
    // not counted when the student is loaded, no year would be left.
    save.City().peoplePersistentModel.studentPersistentModels[0].CompletedAcademicYears = 3;
    game.Start(save);
    const auto students = game.Get<StudentSystem>().Students();
    ASSERT_EQ(students.size(), 1u);
    EXPECT_EQ(students.front()->Calendar().GetAcademicYearsLeft(), 1);
}
} // namespace
} // namespace Quendel
