// The player sets admission and difficulty, and reads the books and the boards.

#include "TestStudents.h"

#include "campus/accounting/Accounting.h"
#include "campus/admission/Admission.h"
#include "campus/calendar/Calendar.h"
#include "campus/money/VideoProfits.h"
#include "campus/workers/TeachingManagement.h"
#include "campus/zones/ClassRoomController.h"
#include "campus/zones/ZoneStats.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Slider.h"
#include "screens/management/ManagementStatisticsSubmenu.h"
#include "screens/students/StudentWidgets.h"

namespace Quendel
{
namespace
{
// Works the menus as a player would and reads what the labels say, so a wrong label fails a test
// even if the service behind it is right. The number given beside the save is a time of day, as in
// PlayTo: 2330 is half past eleven at night, 5 is five past midnight.
struct Office : LivingCampus
{
    using LivingCampus::LivingCampus;

    void Open(const std::string& tab)
    {
        Tap("ManagementButton");
        Tap(tab + "Tab");
    }
    std::string Text(std::string_view name) { return player.TextOf(name); }
    int Number(std::string_view name) { return player.NumberOf(name); }
    bool CanApply() { return CanTap("ApplyChangesButton"); }
    // Sets the exact value, which a drag over the pixels of a slider could miss.
    void Slide(const std::string& card, float value) { player.Get(card + "/Slider").Get<Slider>().SetValue(value); }

    /// That part of each student's card.
    std::vector<std::string> OnCards(std::string_view part)
    {
        std::vector<std::string> texts;
        // The class needs its namespace here because the member function Text hides it. The part
        // has to exist on every card, for the result of FindNamed is used unchecked.
        for (StudentShortInfoWidget* card : player.Get("StudentsPage").FindAll<StudentShortInfoWidget>())
            texts.push_back(card->object.FindNamed(part)->Get<Quendel::Text>().GetText());
        return texts;
    }
    // Counts from 0 in the order in which OnCards lists them; an index past the last card throws.
    void TapCard(size_t index) { Tap(*player.Get("StudentsPage").FindAll<StudentShortInfoWidget>().at(index)); }
    /// "name level" of each faculty's board.
    std::vector<std::string> Faculties()
    {
        std::vector<std::string> texts;
        for (DepartmentBoardWidget* board : player.Get("StatisticsPage").FindAll<DepartmentBoardWidget>())
            texts.push_back(board->object.FindNamed("DepartmentName")->Get<Quendel::Text>().GetText() + " " +
                board->object.FindNamed("DepartmentLevel")->Get<Quendel::Text>().GetText());
        return texts;
    }
};

TEST(CampusMenuTest, TheSlidersOnlyPreviewUntilTheyAreAppliedAndThenLastThroughARestart)
{
    Office office(TestSave("grown").WithStudents(3), 100);
    // Read before anything moves, so that the slider can be put back on the mark in force.
    const int mark = office.Get<StudentAdmissionService>().CutOff();
    office.Open("Admission");
    EXPECT_FALSE(office.CanApply());
    const int applicants = office.Number("ApplicationsNumber");

    // Far more than the slider's width, so it ends at its maximum. A higher mark leaves fewer
    // applicants.
    office.player.Drag("CutOffMark/Slider", {2000, 0});
    EXPECT_EQ(office.Text("CutOffMark/ValueLabel"), "500");
    EXPECT_LT(office.Number("ApplicationsNumber"), applicants);
    EXPECT_TRUE(office.CanApply());
    // Back on the old mark there is nothing to apply: the button follows the difference from what
    // is in force, not whether a slider was touched.
    office.Slide("CutOffMark", static_cast<float>(mark));
    EXPECT_FALSE(office.CanApply());

    // Both cases begin one step before an end, 499 + 1 = 500 and 2 - 1 = 1, and there the button
    // must refuse another tap.
    for (const auto& [from, button, to] :
        {std::tuple(499, "CutOffMark/MoreButton", 500), {2, "CutOffMark/LessButton", 1}})
    {
        office.Slide("CutOffMark", static_cast<float>(from));
        office.Tap(button);
        EXPECT_EQ(office.Number("CutOffMark/ValueLabel"), to);
        EXPECT_FALSE(office.CanTap(button));
    }

    office.Slide("StudyDifficulty", 100);
    EXPECT_EQ(office.Text("KnowledgeValue") + office.Text("FatigueValue"), "+50%+50%");
    office.Slide("StudyDifficulty", 0);
    EXPECT_EQ(office.Text("KnowledgeValue") + office.Text("FatigueValue"), "+0%-50%");
    // Leaves without applying, so the page has to come back with the difficulty in force and not
    // with the 0 just previewed.
    office.Back();
    office.Open("Admission");
    EXPECT_EQ(office.Text("StudyDifficulty/ValueLabel"), "50%");
    EXPECT_FALSE(office.CanApply());

    office.Slide("CutOffMark", 77);
    office.Slide("StudyDifficulty", 53); // 0.53f * 100 is just under 53
    office.Tap("ApplyChangesButton");
    EXPECT_FALSE(office.CanApply());
    // Read while the game still runs, so that a save made on quitting can't be what put the mark
    // there.
    EXPECT_EQ(office.Saved()["cutoff"], JsonValue(77)) << "a kill would undo it";
    office.Quit();

    // A second game on the same folder knows the values from what was stored, not from memory.
    TestGame again(office.profile);
    again.Start();
    again.Tap("ManagementButton");
    EXPECT_EQ(again.player.TextOf("CutOffMark/ValueLabel"), "77");
    EXPECT_EQ(again.player.TextOf("StudyDifficulty/ValueLabel"), "53%");
}

TEST(CampusMenuTest, TheNewYearAdmitsThePreviewedApplicantsAsFarAsSeatsAreFree)
{
    for (const bool fewApply : {true, false})
    {
        TestSave save = TestSave("grown").WithStudents(0);
        // Together with the start at 2330 this puts the new academic year half an hour ahead.
        save.City().calendarPersistentModel.CurrentDay = 1;
        Office office(save, 2330);
        const int seats = StudentCap(office.Get<ZonesSystem>());
        office.Open("Admission");
        EXPECT_EQ(office.Text("CapacityNumber"), "0/" + std::to_string(seats));
        office.Slide("CutOffMark", 2);
        // Raises the mark step by step until fewer than half the seats are asked for: with 40
        // seats it stops at the first mark that leaves 19 applicants or fewer. In the other run
        // the condition is false at once and the mark stays at 2.
        for (float mark = 3; fewApply && mark <= 500 && office.Number("ApplicationsNumber") >= seats / 2; ++mark)
            office.Slide("CutOffMark", mark);
        const int previewed = office.Number("ApplicationsNumber");
        ASSERT_GT(previewed, 0);
        // Makes sure that the two runs really are the two cases, too few applicants and enough of
        // them. Otherwise one branch of the minimum below could go untested.
        ASSERT_EQ(previewed < seats, fewApply);

        office.Tap("ApplyChangesButton");
        office.PlayTo(5);
        EXPECT_EQ(std::ssize(office.Students()), std::min(previewed, seats));
        // The page has stayed open over midnight and must have followed. Number takes the figure
        // before the slash.
        EXPECT_EQ(office.Number("CapacityNumber"), std::min(previewed, seats));
    }
}

TEST(CampusMenuTest, WhoFinishesAtTheNewYearLeavesTheOpenBoard)
{
    TestSave save = TestSave("grown").WithStudents(0);
    save.City().calendarPersistentModel.CurrentDay = 1;
    Office office(save, 2330);
    // Two completed years show as "3 yr", the year the student is in. Midnight completes the
    // third, and the card has to go.
    office.NewStudent().Model().CompletedAcademicYears = 2;
    office.Open("Students");
    EXPECT_THAT(office.OnCards("SchoolYearText"), testing::ElementsAre("3 yr"));
    office.PlayTo(5);
    // Nine is as many as the board holds, however many were admitted.
    EXPECT_THAT(office.OnCards("SchoolYearText"), testing::AllOf(testing::SizeIs(9), testing::Each("1 yr")));
}

TEST(CampusMenuTest, AHarderCourseTeachesMoreAndTiresMore)
{
    // Both runs play the same save with twelve students from 7:50 to 11:05, so the difficulty is
    // what differs between them. Sums will do for the comparison because the groups are equally
    // large.
    const auto afterAMorningAt = [](float difficulty) {
        Office office(TestSave("grown").WithStudents(12), 750);
        office.Open("Admission");
        office.Slide("StudyDifficulty", difficulty);
        office.Tap("ApplyChangesButton");
        office.PlayTo(1105);
        std::pair<float, float> knowledgeAndEnergy;
        for (const StudentController* student : office.Students())
        {
            knowledgeAndEnergy.first += student->Stats().GetAcademicMedian();
            knowledgeAndEnergy.second += student->Stats().GetEnergyValueNormalized();
        }
        return knowledgeAndEnergy;
    };
    const auto easy = afterAMorningAt(0), hard = afterAMorningAt(100);
    EXPECT_GT(hard.first, easy.first);
    EXPECT_LT(hard.second, easy.second);
}

TEST(CampusMenuTest, TheBooksAddUpAndFollowTheHeader)
{
    Office office(TestSave("grown").WithStudents(0), 100);
    office.Open("Statistics");
    const auto expectBalance = [&](bool isLoss) {
        const int balance = office.Number("BalanceNumber");
        EXPECT_EQ(office.Text("BalanceNumber") + "/h", office.Text("BalanceLabel"));
        // The labels are read as whole numbers, so their sum may miss the balance a little: three
        // amounts of 10.4 make 31.2, but 10 + 10 + 10 is 30. The booster counts just while its
        // line is there.
        EXPECT_NEAR(balance,
            office.Number("GrantsNumber") + office.Number("EnrolmentsNumber") + office.Number("WagesNumber") +
                office.Number("EnergyNumber") +
                (office.player.Find("BoosterLine") ? office.Number("BoosterNumber") : 0),
            2);
        EXPECT_EQ(balance < 0, isLoss);
        EXPECT_EQ(office.player.Find("NegativeBalanceBackground") != nullptr, isLoss);
    };
    // Without students there are no fees to set against the running costs.
    expectBalance(true);
    EXPECT_EQ(office.Text("EnrolmentsEarningsNumber"), "0");

    for (int i = 0; i < 60; ++i)
        office.NewStudent();
    // Brings the books up to date at once; the new students wouldn't have to show in the old
    // report.
    office.Get<AccountingService>().GenerateReport();
    expectBalance(false);
    const int fees = office.Number("EnrolmentsEarningsNumber");
    EXPECT_GT(fees, 0);
    for (int i = 0; i < 30; ++i)
        office.NewStudent().Model().CompletedAcademicYears = 50; // has finished, and is on the way home
    office.Get<AccountingService>().GenerateReport();
    expectBalance(false);
    // Thirty more students are on the campus, yet the fees stay the same, so those who have
    // finished don't pay.
    EXPECT_EQ(office.Number("EnrolmentsEarningsNumber"), fees);

    EXPECT_FALSE(office.player.Find("BoosterLine"));
    // No report is asked for here: the booster's line has to appear and be added in by itself.
    office.Get<VideoProfitsService>().OnProfitVideoWatched();
    expectBalance(false);
    EXPECT_GT(office.Number("BoosterNumber"), 0);
    office.Look("books-boosted");
}

TEST(CampusMenuTest, EachBuiltFacultyHasOneBoardWithItsLevel)
{
    TestFolder profile;
    TestGame fresh(profile);
    fresh.Start();
    fresh.Tap("ManagementButton");
    fresh.Tap("StatisticsTab");
    EXPECT_EQ(fresh.player.TextOf("EnergyNumber"), "0");
    EXPECT_EQ(fresh.player.Get("StatisticsPage").FindAll<DepartmentBoardWidget>().size(), 1u);

    TestSave save = TestSave("grown").WithStudents(0);
    save.City().peoplePersistentModel.teacherPersistentModels.clear();
    // Leaves Philosophy as the one faculty that the campus begins with, so the list below depends
    // on what is raised here.
    save.City().zones.clear();
    Office office(save, 100);
    office.Raise("T_FACULTY_ARTS"); // before the menu was ever open
    office.Open("Statistics");
    office.Raise("T_FACULTY_MATHEMATICS");
    // The second raise has to change the board that Arts already has. A new one would make the
    // list longer or put Arts behind Mathematics.
    office.Raise("T_FACULTY_ARTS");
    EXPECT_EQ(office.Faculties(),
        (std::vector<std::string>{
            "Philosophy Faculty Level 1", "Arts Faculty Level 2", "Mathematics Faculty Level 1"}));
}

TEST(CampusMenuTest, TheBoardHasUpToNineCardsWithALineBetweenTheirRows)
{
    Office office(TestSave("grown").WithStudents(0), 100);
    // Three cards make a row, and a line stands between two rows: 4 cards need 1, 7 need 2, and 12
    // students still get 9 cards and 2 lines. The counts must rise from case to case, since
    // students are added and not taken away.
    for (const auto [students, cards, lines] :
        {std::array<size_t, 3>{0, 0, 0}, {1, 1, 0}, {3, 3, 0}, {4, 4, 1}, {7, 7, 2}, {12, 9, 2}})
    {
        while (office.Students().size() < students)
            office.NewStudent();
        office.Open("Students");
        const auto shown = office.player.Get("Cards").FindAll<StudentShortInfoWidget>();
        const auto separators = office.player.Get("Separators").Get<RectTransform>().Children();
        ASSERT_EQ(shown.size(), cards);
        ASSERT_EQ(separators.size(), lines);
        EXPECT_EQ(office.player.Sees("No students yet"), cards == 0);
        for (size_t line = 0; line < lines; ++line)
        {
            EXPECT_LT(separators[line]->WorldPosition().y, shown[3 * line]->rect.WorldCorners()[0].y);
            EXPECT_GT(separators[line]->WorldPosition().y, shown[3 * line + 3]->rect.WorldCorners()[1].y);
        }
        office.Back();
    }
}

TEST(CampusMenuTest, ASubjectRanksTheStudentsAndACardOpensItsSheet)
{
    Office office(TestSave("grown").WithStudents(0), 100);
    // Gives a student one value for Arts and another for the remaining subjects, so that best,
    // average and rank can be worked out by hand.
    const auto add = [&](int others, int arts, int years) -> StudentController& {
        StudentController& student = office.NewStudent();
        for (const eStatType subject : GetAcademicStats())
            student.Stats().SetStat(subject, subject == eStatType::Arts ? arts : others);
        student.Model().CompletedAcademicYears = years;
        return student;
    };
    StudentController& painter = add(10, 99, 1);
    add(50, 20, 0);
    add(900, 900, 50); // has graduated
    using Texts = std::vector<std::string>;

    office.Open("Students");
    // With six subjects the averages are (5 * 50 + 20) / 6 = 45 and (5 * 10 + 99) / 6 = 24.8,
    // which is cut to 24. The third student would lead by far and must be missing.
    EXPECT_EQ(office.OnCards("AverageStatValue"), (Texts{"45", "24"}));
    EXPECT_EQ(office.OnCards("AcademicStatValue"), (Texts{"50", "99"})); // each one's best
    EXPECT_EQ(office.OnCards("SchoolYearText"), (Texts{"1 yr", "2 yr"}));
    office.Tap("StudentsPage/Filter_arts");
    // The filter turns the order round and shows the value in Arts, so the second card has 20 and
    // no longer its best, 50.
    EXPECT_EQ(office.OnCards("AcademicStatValue"), (Texts{"99", "20"}));
    EXPECT_EQ(office.player.Get("AcademicStatIcon").Get<Image>().Sprite(), "icon_knowledge_arts");

    for (const auto& [energy, word] : {std::pair{24, "Exhausted"}, {30, "Tired"}, {55, "Active"}, {100, "Fresh"}})
    {
        painter.Stats().SetStat(eStatType::Energy, energy);
        // The first card is the painter's because the board is still ranked by Arts; the energy
        // doesn't move it.
        office.TapCard(0);
        EXPECT_EQ(office.Text("StudentSheet/FatigueText"), word);
        EXPECT_EQ(office.Text("StudentSheet/ArtsLabel") + " " + office.Text("StudentSheet/TechsLabel"), "99 10");
        EXPECT_EQ(office.Text("StudentSheet/StudentName"), office.OnCards("StudentName")[0]);
        // Tries both ways out of the sheet, going back for 24 and 30 and a tap on the sheet itself
        // for 55 and 100.
        energy < 50 ? office.Back() : office.Tap("StudentSheet");
        EXPECT_FALSE(office.player.Find("StudentSheet"));
    }

    office.Get<StudentSystem>().DespawnStudent(painter);
    office.Wait(0.2);
    // The first card is still that of the student who has gone, for a tap on the other one would
    // open a sheet. It must open nothing and leave the board with those who remain.
    office.TapCard(0);
    EXPECT_FALSE(office.player.Find("StudentSheet"));
    EXPECT_EQ(office.OnCards("AcademicStatValue"), Texts{"20"});

    office.Back();
    office.Tap("ManagementButton"); // on the same page, without the filter
    EXPECT_EQ(office.OnCards("AcademicStatValue"), Texts{"50"});
}
} // namespace
} // namespace Quendel
