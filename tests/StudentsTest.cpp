// The rules for one student: what classes and stays give, who is admitted, and what is saved.

#include "TestStudents.h"

#include "campus/accounting/Accounting.h"
#include "campus/admission/Admission.h"
#include "campus/admission/StudentSpawnService.h"
#include "campus/bonuses/BonusRuntimeModel.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/students/StudentSettings.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/TeachingManagement.h"
#include "campus/zones/ClassRoomController.h"
#include "engine/data/Json.h"
#include "engine/platform/Settings.h"
#include "world/people/PeopleSystem.h"

namespace Quendel
{
namespace
{
using enum eStatType;

// A campus without students at 10:20, to which each test adds its own. Times are hour and minute
// in one number, so 1020 is twenty past ten and 2355 is five minutes before midnight.
class StudentsTest : public testing::Test
{
protected:
    // The subjects start at zero, so that whatever a test reads from them later is exactly what
    // was gained. Motivation and energy start in the middle by default, with room to move both
    // ways.
    StudentController& NewStudent(int motivation = 50, int energy = 50)
    {
        StudentController& student = campus.NewStudent();
        for (const eStatType subject : GetAcademicStats())
            student.Stats().SetStat(subject, 0);
        student.Stats().SetStat(Motivation, motivation);
        student.Stats().SetStat(Energy, energy);
        return student;
    }

    // The steps are pieces of a student's graph, written as markup. They run on this student, and
    // the answer is read from the zone id that they leave in its model, which is empty when no
    // zone was found.
    std::string ZoneAfter(StudentController& student, const std::string& steps)
    {
        campus.Ask(student, steps);
        return student.Model().associatedZoneId;
    }

    // Motivation comes first and energy second; the expected pairs must keep this order.
    static std::vector<int> Mood(const StudentController& student)
    {
        return {student.Stats().GetStat(Motivation), student.Stats().GetStat(Energy)};
    }

    LivingCampus campus{TestSave("grown").WithStudents(0), 1020};
};

// The first part varies arrival and knowledge under one teacher, the second adds bonuses, and the
// last lowers the teacher's own knowledge. The later parts go on with students of the first, so
// their sums begin from what those have already learnt.
TEST_F(StudentsTest, AClassTeachesByAttendanceUpToWhatTeacherAndFacultyAllow)
{
    auto& room = campus.Zone<ClassRoomController>("T_CLASSROOM_THEORY_ARTS_1");
    TeacherController& teacher = *room.CurrentTeacher();
    // Knowledge of 1000 puts the teacher far above the faculty, so the faculty's figure is the
    // limit here. The 16 points become 20 with the quarter for hardness.
    teacher.Stats().OverrideStatAsTeacherStat(Arts, 1000, 16);
    teacher.Stats().OverrideStatAsTeacherStat(Motivation, 50, 5);
    ASSERT_EQ(teacher.Teaching().GetTeachingPoints(), 20); // middling hardness adds a quarter
    const int cap = static_cast<int>(room.Faculty()->Stats().TotalExtraStatWithBonus());
    ASSERT_EQ(room.GetLearningCap(teacher), cap);

    // The class below ends at ten past midnight, and 30 minutes count as a full one. From 23:30
    // there are 40 minutes, which pay no more than 30. From 23:55 there are 15, so half: 10 of 20
    // points, 2 of 4 energy lost, and 2.5 motivation rounded to 2. The last two rows show that the
    // cap cuts the learning short, or to nothing, without taking knowledge away, while motivation
    // and energy change as after any full class.
    const struct
    {
        int arrived, knew, learns, motivation, energy;
    } cases[] = {
        {2330, 0, 20, 55, 46},
        {2250, 0, 20, 55, 46},
        {2355, 0, 10, 52, 48}, // half, through midnight; 2.5 goes to the even neighbour
        {10, 0, 0, 50, 50},
        {StudentModel::NO_TIME, 0, 0, 50, 50},
        {2330, cap - 3, 3, 55, 46},
        {2330, cap + 9, 0, 55, 46},
    };
    std::vector<StudentController*> students;
    for (const auto& one : cases)
    {
        StudentController& student = *students.emplace_back(&NewStudent());
        student.Stats().SetStat(Arts, one.knew);
        // Whoever did not come has no time of arrival either, and the two fields have to agree.
        student.Model().HasArrivedToClass = one.arrived != StudentModel::NO_TIME;
        student.Model().StartClassTime = one.arrived;
        // This leaves the student waiting for the event, and its state turns to "Yes" when the
        // event comes. The check below wants that of everyone, also of those who were absent or
        // too late to learn.
        campus.Ask(student, R"(<On event="CLASS_ENDED" to="Yes"/>)");
    }
    room.ImpartClass(teacher, students, 10, 30);
    for (size_t i = 0; i < students.size(); ++i)
    {
        EXPECT_EQ(students[i]->Stats().GetStat(Arts), cases[i].knew + cases[i].learns) << i;
        EXPECT_EQ(Mood(*students[i]), std::vector({cases[i].motivation, cases[i].energy})) << i;
        EXPECT_EQ(students[i]->GetFsm()->Innermost().StateName(), "Yes") << i;
    }

    // The learning bonuses multiply: 20 * 1.5 * 1.25 is 37.5, which counts as 37. The energy
    // bonuses are points taken off the loss: 4 - 1 - 2 leaves 1. The large one for Science must
    // not show in a class of Arts.
    auto& bonuses = campus.Get<BonusRuntimeModel>();
    bonuses.FacultyLearningBonus["T_FACULTY_ARTS"].AddBonus("a", 0.5f);
    bonuses.StatLearningBonus[Arts].AddBonus("b", 0.25f);
    bonuses.StatLearningBonus[Science].AddBonus("c", 9);
    bonuses.StatClassroomEnergyBonus[Arts].AddBonus("d", 1);
    bonuses.ClassroomEnergyBonus.AddBonus("e", 2);
    room.ImpartClass(teacher, {students[0]}, 10, 30);
    EXPECT_EQ(students[0]->Stats().GetStat(Arts), 20 + 37);
    EXPECT_EQ(students[0]->Stats().GetStat(Energy), 46 - 1);

    // Now the teacher is the lower limit. This student knows 20 and would gain 37 with the
    // bonuses, but stops at the teacher's 25.
    teacher.Stats().SetStat(Arts, 25);
    room.ImpartClass(teacher, {students[1]}, 10, 30);
    EXPECT_EQ(students[1]->Stats().GetStat(Arts), 25);
}

// The students sit down just before an hour is full, and the clock is then played across it. Only
// the state of each student tells whether the event has reached it.
TEST_F(StudentsTest, ClassesEndOnlyAfterAnHourOfStudyInAUsableRoomWithATeacher)
{
    const auto sitIn = [&](const char* room) -> StudentController& {
        StudentController& student = NewStudent();
        student.ZoneAssociated().AssociateZone(&campus.Zone(room));
        campus.Ask(student, R"(<On event="CLASS_ENDED" to="Yes"/>)");
        return student;
    };
    const auto wasTold = [](StudentController& one) { return one.GetFsm()->Innermost().StateName() == "Yes"; };
    constexpr auto staffed = "T_CLASSROOM_THEORY_ARTS_1", left = "T_CLASSROOM_THEORY_ARTS_2";
    // This room loses its teacher before anyone sits down in it.
    campus.Zone<ClassRoomController>(left).CurrentTeacher()->Teaching().UnassignClassroom();
    campus.PlayTo(1159);
    StudentController &inStaffed = sitIn(staffed), &inLeft = sitIn(left),
                      &inSite = sitIn("T_CLASSROOM_THEORY_SPORTS_1");
    // The level is begun and not finished, so the faculty is a building site and its classroom
    // cannot be used, though the student is already inside.
    campus.Zone("T_FACULTY_SPORTS").Build().LevelUp();
    campus.PlayTo(1201);
    EXPECT_TRUE(wasTold(inStaffed));
    EXPECT_FALSE(wasTold(inLeft));
    EXPECT_FALSE(wasTold(inSite));

    // Seated after twelve, this student hears nothing at one or at two o'clock. The next class
    // ends at three, so the two checks stand a minute before and a minute after it.
    StudentController& atLunch = sitIn(staffed);
    campus.PlayTo(1459);
    EXPECT_FALSE(wasTold(atLunch));
    campus.PlayTo(1501);
    EXPECT_TRUE(wasTold(atLunch));
}

// Each row leaves the student in a zone since a given time and applies one step at 10:20. From
// 9:50 that is half an hour in the garden: 3.5 motivation, rounded to 4, and 4 energy. From 8:20
// it is two hours, paid as one.
TEST_F(StudentsTest, AStayIsPaidByItsLengthUpToAnHour)
{
    // The garden gives 7 motivation and 8 energy, and the library 5 + 2 points.
    auto& library = const_cast<TavrinZoneStaticModel&>(campus.Zone("T_LIBRARY").Model().row);
    // The test writes over the zone's own row to have known numbers, with a loss among them. A
    // quarter of an hour then gives 1.75 points, rounded to 2, no motivation for 0.25, and one
    // energy less for 0.75.
    library.motivationStat = {1};
    library.energyStat = {-3};
    // A meal does not go by the length of the stay: the canteen's row starts at 10:20 itself and
    // still gets all 7 motivation.
    const_cast<TavrinZoneStaticModel&>(campus.Zone("T_CANTEEN").Model().row).motivationStat = {7};
    const struct
    {
        const char *zone, *step;
        int start, points, motivation, energy;
    } cases[] = {
        {"T_GARDEN", "<ApplyEnergyAndMotivationStats_StudentControllerAction/>", 950, 0, 54, 54},
        {"T_GARDEN", "<ApplyEnergyAndMotivationStats_StudentControllerAction/>", 820, 0, 57, 58},
        {"T_GARDEN", "<ApplyEnergyAndMotivationStats_StudentControllerAction/>", 1020, 0, 50, 50},
        {"T_LIBRARY", "<ApplyExtraStats/>", 1005, 2, 50, 49},
        {"T_LIBRARY", "<ApplyExtraStats/>", 910, 7, 51, 47},
        {"T_CANTEEN", "<ApplyEatStats/>", 1020, 0, 57, 80},
    };
    campus.Get<TimeService>().SetGameTime(1020);
    campus.Get<TimeService>().Tick(0);
    for (const auto& one : cases)
    {
        StudentController& student = NewStudent();
        student.ZoneAssociated().AssociateZone(&campus.Zone(one.zone));
        // Free time and extracurricular time have a start each. Setting both lets one table serve
        // either kind of step.
        student.Model().StartFreeTime = student.Model().StartExtraTime = one.start;
        campus.Ask(student, one.step);
        // The subjects began at zero, so the average times 6 is the sum of all points given,
        // whichever subjects they went to.
        EXPECT_FLOAT_EQ(student.Stats().GetAcademicMedian() * 6, one.points) << one.zone << one.start;
        EXPECT_EQ(Mood(student), std::vector({one.motivation, one.energy})) << one.zone << one.start;
    }

    // The step runs twice in a row after a stay of exactly an hour. If the first did not use up
    // the time, energy would rise to 66 instead of 58.
    StudentController& student = NewStudent();
    student.ZoneAssociated().AssociateZone(&campus.Zone("T_GARDEN"));
    student.Model().StartFreeTime = 920;
    campus.Ask(student, std::string(cases[0].step) + cases[0].step);
    EXPECT_EQ(student.Stats().GetStat(Energy), 58) << "the same hour is paid once";
}

// The gym takes a motivation below 70 together with an energy above 40, and the pairs lie right on
// both borders. The garden is the next choice, also when the gym is broken. With the garden under
// construction too, no zone is left and the id stays empty.
TEST_F(StudentsTest, TheBoredGoToTheGymUnlessTheyAreTired)
{
    const std::string find = "<FindClosestFreeTimeZone/>";
    EXPECT_EQ(ZoneAfter(NewStudent(69, 41), find), "T_GYM");
    EXPECT_EQ(ZoneAfter(NewStudent(70, 41), find), "T_GARDEN");
    EXPECT_EQ(ZoneAfter(NewStudent(69, 40), find), "T_GARDEN");
    campus.Zone("T_GYM").Repairs().SetAsBroken();
    EXPECT_EQ(ZoneAfter(NewStudent(69, 41), find), "T_GARDEN");
    campus.Zone("T_GARDEN").Build().LevelUp();
    EXPECT_EQ(ZoneAfter(NewStudent(69, 41), find), "");
}

TEST_F(StudentsTest, AClassroomNeedsATeacherAndIsNeverTheLastOne)
{
    constexpr auto only = "T_CLASSROOM_THEORY_ARTS_2";
    // Every other classroom loses its teacher, so a single candidate remains and the choice cannot
    // vary.
    for (ClassRoomController* room : campus.Get<ZonesSystem>().Find<ClassRoomController>())
        if (room->Id() != only)
            room->NextTeacher()->Teaching().UnassignClassroom();
    StudentController& student = NewStudent();
    EXPECT_EQ(ZoneAfter(student, "<FindClassroomToStudy/>"), only);
    // Letting go of the room makes it the last one, and the search then leaves it out although
    // nothing else is open.
    EXPECT_EQ(ZoneAfter(student, "<FreeZone/><FindClassroomToStudy/>"), "");

    // Its graph goes back there all the same.
    StudentController& other = NewStudent(100, 100);
    // Here the student's whole graph runs rather than a single step. With full motivation it does
    // not skip the class, and by half past eleven it must have sat down, at eleven or later.
    other.SendEvent("LOAD");
    campus.PlayTo(1130);
    EXPECT_EQ(other.Model().associatedZoneId, only);
    EXPECT_GT(other.Model().StartClassTime, 1059);
}

TEST_F(StudentsTest, OnlyTheUnmotivatedSkipAndGiveUpAndOnlyAtMinuteOne)
{
    // With a probability of 1 chance is out of play, and only the limit decides: 24 may skip and
    // 25 may not. Each step is an unclosed tag that the answers complete.
    campus.Get<Settings>().Get<ClassroomSettings>().skipClassProbability = 1;
    for (const std::string step : {"<IsStudentSkippingClass", "<IsStudentSkippingExtracurricular"})
    {
        EXPECT_EQ(campus.Ask(NewStudent(24), step + answers), "Yes");
        EXPECT_EQ(campus.Ask(NewStudent(25), step + answers), "No");
    }

    auto& settings = campus.Get<Settings>().Get<StudentSettings>();
    settings.GiveUpMaxProbability = 1;
    // The same student lives through the same minute 100 times. The flag is taken back after each
    // pass, or one surrender would count in all that follow.
    const auto gaveUpOf100 = [&](int motivation, int time, int years = 0) {
        StudentController& student = NewStudent(motivation);
        student.Model().CompletedAcademicYears = years;
        int count = 0;
        for (int i = 0; i < 100; ++i)
        {
            student.OnUnifiedTimeElapsed(time);
            count += std::exchange(student.Model().GaveUp, false);
        }
        return count;
    };
    EXPECT_EQ(gaveUpOf100(0, 801), 100);
    // The statistics count every surrender, even those of one student.
    EXPECT_EQ(campus.Get<TavrinStatisticsFacade>().GetGivenUpStudentsThisYear(), 100);
    // The chance falls evenly from the maximum at motivation 0 to nothing at 15, so 12 leaves 3 /
    // 15, or 20 in 100. The width of 12 is three standard deviations, which allows for luck.
    EXPECT_NEAR(gaveUpOf100(12, 801), 20, 12);
    // No count can be negative, so a sum of 0 clears all four: enough motivation, a minute too
    // early, a minute too late, and three years completed.
    EXPECT_EQ(gaveUpOf100(15, 801) + gaveUpOf100(0, 800) + gaveUpOf100(0, 802) + gaveUpOf100(0, 801, 3), 0);
}

// Both begin with full energy and take the same step. The cap of 85 holds only for the one without
// a residence.
TEST_F(StudentsTest, OnlyABedInAResidenceGivesAFullNightsRest)
{
    StudentController &resident = NewStudent(50, 100), &commuter = NewStudent(50, 100);
    campus.Ask(resident, "<AssignToFreeResidence/><ApplySleeptAtHomeCap/>");
    campus.Ask(commuter, "<ApplySleeptAtHomeCap/>");
    EXPECT_EQ(resident.Stats().GetStat(Energy), 100);
    EXPECT_EQ(commuter.Stats().GetStat(Energy), 85);
}

// The lists and the counts differ over who belongs. The one who gave up is still listed, but is
// neither enrolled nor saved; the graduate is missing from all of them. Arts lifts the student
// with 3 in Science to the best average, so the two lists come in a different order.
TEST_F(StudentsTest, TheListsPutTheWeakestFirstAndLeaveOutGraduates)
{
    StudentController &ten = NewStudent(), &three = NewStudent(), &seven = NewStudent(), &graduate = NewStudent();
    ten.Stats().SetStat(Science, 10);
    three.Stats().SetStat(Science, 3);
    three.Stats().SetStat(Arts, 30);
    seven.Stats().SetStat(Science, 7);
    seven.GiveUp();
    graduate.Model().CompletedAcademicYears = 5;
    EXPECT_EQ(graduate.Calendar().GetAcademicYearsLeft(), 0);

    const auto& students = campus.Get<StudentSystem>();
    EXPECT_THAT(students.GetStudentsSortedByStat(Science), testing::ElementsAre(&three, &seven, &ten));
    EXPECT_THAT(students.GetStudentsSortedByAcademicAverage(), testing::ElementsAre(&seven, &ten, &three));
    EXPECT_EQ(students.EnrolledStudents(), 2);
    EXPECT_EQ(campus.Get<PeoplePersistenceService>().Save().studentPersistentModels.size(), 2u);
}

// Comparing both saves as JSON covers every field that is written, without naming them here. The
// count of new students stays at 0 after the restoring and rises only with a student who is really
// created.
TEST_F(StudentsTest, ASavedStudentComesBackAndDoesNotCountAsNewlyEnrolled)
{
    StudentController& student = NewStudent(33, 44);
    student.Model().CompletedAcademicYears = 2;
    StudentPersistentModel saved = student.GenerateSaveModel();
    StudentPersistentModel again = campus.Get<StudentSpawnService>().RestoreStudent(saved)->GenerateSaveModel();
    EXPECT_EQ(ToJson(again), ToJson(saved));
    EXPECT_EQ(saved.Stats["Motivation"], 33);
    EXPECT_EQ(campus.Get<TavrinStatisticsFacade>().GetEnrolledStudentsThisYear(), 0);

    campus.Get<StudentSpawnService>().CreateStudent(0);
    EXPECT_EQ(campus.Get<TavrinStatisticsFacade>().GetEnrolledStudentsThisYear(), 1);
}

TEST_F(StudentsTest, ARowThatIsNoStudentsMakesNobody)
{
    campus.log.expectsErrors = true;
    // The number of people is taken before, since a failed attempt must not leave a half-made
    // person behind.
    const int people = campus.Get<PeopleSystem>().Count();
    for (const std::string row : {"NOBODY", "C01_CHEF"})
    {
        EXPECT_EQ(campus.Get<StudentSpawnService>().Make(0, row), nullptr);
        EXPECT_TRUE(campus.log.Has("Student controller not created for template id :" + row));
    }
    EXPECT_EQ(campus.Get<PeopleSystem>().Count(), people);
}

TEST_F(StudentsTest, ResearchMakesStudentsFaster)
{
    // The student exists before the bonus does, so the speed has to follow research that is
    // finished later.
    const StudentController& student = NewStudent();
    campus.Get<BonusRuntimeModel>().StudentSpeedBonus.AddBonus("a", 0.25f);
    EXPECT_EQ(student.View()->Speed(), 5);
}

TEST_F(StudentsTest, AHigherMarkBringsFewerAndBetterStudentsWhoPayAtOnce)
{
    auto& admission = campus.Get<StudentAdmissionService>();
    auto& students = campus.Get<StudentSystem>();
    EXPECT_EQ(admission.GetAdmissions(1).admissions, 144);
    EXPECT_EQ(admission.GetAdmissions(500).admissions, 0);
    EXPECT_EQ(admission.CutOff(), 200);
    // The mark is held between 1 and 500, so 800 and -4 end at the borders.
    admission.SetCutOff(800);
    EXPECT_EQ(admission.CutOff(), 500);
    // One student is made at the highest mark and one at the lowest, and both stay on the campus.
    // They matter for the counts below.
    const float best = campus.NewStudent().Stats().GetAcademicMedian();
    admission.SetCutOff(-4);
    EXPECT_EQ(admission.CutOff(), 1);
    EXPECT_GT(best, campus.NewStudent().Stats().GetAcademicMedian() + 100);

    const auto& statistics = campus.Get<TavrinStatisticsFacade>();
    const double fees = campus.Get<AccountingService>().Report().Enrollments;
    // The end of the year admits students by the mark in force, now 1. The campus then has 144, of
    // whom 142 are new, because the two made above are not counted as enrolled this year. Their
    // fees are booked at once and come to more than 1 each.
    campus.Get<CalendarService>().onAcademicYearFinish();
    EXPECT_EQ(students.EnrolledStudents(), 144);
    EXPECT_GT(campus.Get<AccountingService>().Report().Enrollments, fees + 144);
    EXPECT_EQ(statistics.GetEnrolledStudentsThisYear(), 142);
    // Another end of year moves the count of this year to last year.
    campus.Get<CalendarService>().onAcademicYearFinish();
    EXPECT_EQ(statistics.GetEnrolledStudentsLastYear(), 142);

    admission.SetCutOff(77);
    // Quitting saves the mark, so it must come before the second game opens the same profile.
    campus.Quit();
    TestGame next(campus.profile);
    next.Start();
    EXPECT_EQ(next.Get<StudentAdmissionService>().CutOff(), 77);
}
} // namespace
} // namespace Quendel
