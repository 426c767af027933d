// What the steps of the lessons do, one by one.

#include "TestStudents.h"

#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/tutorial/InputService.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/FilteredInputModule.h"
#include "screens/draft/DraftWidgets.h"
#include "screens/hud/TavrinMainMenu.h"
#include "screens/tutorial/Pointers.h"
#include "ui/shell/TavrinUISystem.h"

namespace Quendel
{
namespace
{
// Runs snippets of lesson steps on one student's state graph and reads the outcome from the
// screen, the services or the graph's state. While no event has moved the graph on, the state is
// "Ask".
struct LessonStepsTest : testing::Test
{
    /// A graph that sends YES or NO is in a state of that name.
    std::string Do(const std::string& steps)
    {
        // The second of waiting lets steps that need a few frames finish before the state is read.
        // Tests that check timing or exact amounts call Ask themselves, so that this second
        // doesn't pass.
        campus.Ask(runsTheGraph, steps);
        campus.Wait(1);
        return State();
    }
    std::string State() { return std::string(runsTheGraph.GetFsm()->Innermost().StateName()); }
    float AlphaOf(const char* name) { return campus.player.Get(name).Get<CanvasGroup>().alpha; }
    bool IsArrowShown()
    {
        return std::ranges::any_of(campus.scenes.Root().FindAll<PointerArrow>(), &PointerArrow::IsShown);
    }

    LivingCampus campus{TestSave("grown").WithStudents(0).WithMoney(1000), 600};
    StudentController& runsTheGraph = campus.NewStudent();
};
} // namespace

TEST_F(LessonStepsTest, ScreensAreClearedAndComeBackWithJustWhatIsWanted)
{
    Do("<HideTopMenu/><HideHeader/><HideMainMenu/>");
    EXPECT_FALSE(campus.player.Find("MoneyLabel"));
    EXPECT_FALSE(campus.Get<TavrinUISystem>().MainMenu()->IsVisible());

    Do(R"(<ShowHeader showRightPanel="false"/><ShowMainMenu showQuestsPanel="false"/>)");
    // Each Show step brings back its screen but leaves out the panel whose flag is false, so the
    // alphas have to differ within one screen: 1 for the left panel, 0 for the right.
    EXPECT_EQ(AlphaOf("LeftPanel"), 1);
    EXPECT_EQ(AlphaOf("RightPanel"), 0);
    EXPECT_EQ(AlphaOf("QuestsPanel"), 0);
    EXPECT_EQ(AlphaOf("BottomLeftPanel"), 1);

    // The second name matches no button. It must neither open anything nor disturb the first
    // press, so exactly one menu is open afterwards.
    Do(R"(<ForcePressButton buttonName="EnergyPlusButton"/><ForcePressButton buttonName="NoSuchButton"/>)");
    EXPECT_EQ(campus.OpenMenus(), "EnergyMenu");
    Do("<ForceCloseTeachersMenu/><HideTopMenu/>");
    EXPECT_EQ(campus.OpenMenus(), "");

    campus.Tap("BottomLeftPanel/TeachersMenu");
    Do(R"(<EnableTeacherWidgetTutorialFx enable="true"/>)");
    EXPECT_TRUE(campus.player.Find("TutorialFx"));
    Do(R"(<ForcePressButton buttonName="TeachersTab"/>)");
    EXPECT_TRUE(campus.player.Find("TeacherSubmenu"));
    Do("<ForceCloseTeachersMenu/>");
    EXPECT_EQ(campus.OpenMenus(), "");
}

TEST_F(LessonStepsTest, AfterALineOrAQuestionTheInputIsAsItWasOrFree)
{
    auto& filter = campus.Get<FilteredInputModule>().clickableObject;
    const std::string line = R"(<ShowTutorialDialog MessageKey="INTRO_1_HELLO" HideOnExit="true" FinishEvent="YES")";
    const std::string question = R"(<ShowTutorialQuestion MessageKey="INTRO_1_HELLO" YesKey="CH_TUTORIAL_NAME"
        NoKey="CH_TUTORIAL_NAME" HideOnExit="true" YesEvent="YES" NoEvent="NO")";
    // The first half of each pair closes the XML tag, with or without the unlock attribute, and
    // the second is the filter expected afterwards. A plain "/>" must bring back the T_GYM lock
    // that was set before the dialog, while the unlock leaves the filter empty.
    for (const auto& [unlock, filterAfter] : {std::pair{"/>", "T_GYM"}, {R"( UnlockInputOnExit="true"/>)", ""}})
    {
        campus.Get<InputService>().LockInput("T_GYM");
        EXPECT_EQ(Do(line + unlock), "Ask");
        EXPECT_EQ(filter, "DialogBackgroundButton");
        // Taps at least twice, and up to five times while the line still waits in "Ask", so the
        // test doesn't depend on how much of the text was typed at the first tap.
        for (int tap = 0; tap < 2 || (tap < 5 && State() == "Ask"); ++tap) // the first completes the line
            campus.Tap("DialogBackgroundButton");
        EXPECT_EQ(State(), "Yes");
        EXPECT_EQ(filter, filterAfter);

        campus.Get<InputService>().LockInput("T_GYM");
        Do(question + unlock);
        // A line narrows the input to its own background button, but a question has two buttons to
        // choose from, so no single element is named while it is open.
        EXPECT_EQ(filter, "");
        campus.Tap("NoButton");
        EXPECT_EQ(State(), "No");
        EXPECT_EQ(filter, filterAfter);
    }
}

TEST_F(LessonStepsTest, PointersFinishAtOnceOnTheScreensAndAfterASecondOnTheCampus)
{
    Do(R"(<ShowScreenPointerOverElement ElementName="EnergyPlusButton"/>)");
    EXPECT_TRUE(IsArrowShown());
    Do("<HideScreenPointer/>");
    EXPECT_FALSE(IsArrowShown());

    const std::string next = R"(<On event="FINISHED" to="Yes"/>)";
    // Looks at both sides of the one second that the world pointer takes: still in "Ask" after
    // 0.7, and in "Yes" after 0.7 + 0.6 = 1.3. Hiding it has to finish within the single second
    // that Do waits.
    campus.Ask(runsTheGraph, R"(<ShowWorldPointerOverZone ZoneId="T_GYM" ScaleFactor="2"/>)" + next);
    campus.Wait(0.7);
    EXPECT_TRUE(IsArrowShown());
    EXPECT_EQ(State(), "Ask");
    campus.Wait(0.6);
    EXPECT_EQ(State(), "Yes");
    EXPECT_EQ(Do("<HideWorldPointer/>" + next), "Yes");
    EXPECT_FALSE(IsArrowShown());

    // The missing element is reported as an error in the log, so the log has to be told beforehand
    // that errors are expected here.
    campus.log.expectsErrors = true;
    Do(R"(<ShowScreenPointerOverElement ElementName="Nowhere"/>)");
    EXPECT_TRUE(campus.log.Has("Unable to find object with name Nowhere"));
}

TEST_F(LessonStepsTest, MoneyTimeAndStudentsArriveAsOrdered)
{
    campus.Ask(runsTheGraph, R"(<AddMoney Constant="500"/>)");
    EXPECT_EQ(campus.Money(), 1500);
    campus.Ask(runsTheGraph, R"(<SetGameTime hour="8" minute="30"/>)");
    EXPECT_EQ(campus.Time(), 834);

    Do(R"(<LockCameraOnPerson searchByType="true" peopleType="Janitor"/>)");
    EXPECT_TRUE(campus.Get<CameraService>().ElementLockedOn());
    Do("<UnlockCameraFromSceneElement/>");

    campus.Ask(runsTheGraph, R"(<SpawnStudentsOnFaculty studentCount="3" facultyId="T_FACULTY_MATHEMATICS"/>)");
    EXPECT_EQ(campus.Get<TavrinStatisticsFacade>().GetEnrolledStudentsThisYear(), 3);
    ASSERT_EQ(campus.Students().size(), 4u); // with the one who was there
    const vec3 faculty = campus.Zone("T_FACULTY_MATHEMATICS").View()->transform.WorldPosition();
    for (size_t i = 0; i < 4; ++i)
    {
        EXPECT_LT(glm::distance(campus.Students()[i]->View()->transform.WorldPosition(), faculty), 7);
        // The delays grow by 0.2 along the list: 0, 0.2, 0.4 and 0.6. All of them are below the
        // one second waited next, so every newcomer has appeared by the time they are counted.
        EXPECT_FLOAT_EQ(campus.Students()[i]->GetFsm()->GetFloat("ShowDelay"), 0.2f * static_cast<float>(i));
    }
    campus.Wait(1);
    EXPECT_EQ(campus.CountStudents(&IsSeen), 3); // the fourth has only ears for the test
}
} // namespace Quendel
