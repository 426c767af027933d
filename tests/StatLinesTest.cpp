// What the lines of the menus say about the real campus and its people.

#include "TestGame.h"

#include "campus/admission/StudentSpawnService.h"
#include "campus/draft/DraftCandidate.h"
#include "campus/energy/Energy.h"
#include "campus/profile/Avatars.h"
#include "campus/statistics/Statistics.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/WorkersSystem.h"
#include "campus/zones/ClassRoomController.h"
#include "engine/platform/Localization.h"
#include "screens/build/UIRequirementsService.h"
#include "screens/stat-lines/PeopleStatProviders.h"
#include "screens/stat-lines/ZoneStatProviders.h"
#include "screens/teachers/TeacherWidgets.h"
#include "ui/shell/TavrinUISystem.h"

namespace Quendel
{
namespace
{
using namespace StatsProviderGenerator;
using enum eStatType;

/// "Energy 24 [+4]", with brackets around what is red.
std::string Said(const StatProviders& lines)
{
    std::vector<std::string> said;
    for (const auto& line : lines)
        said.push_back(Join(Words(line->GetName() + " " + line->GetAmount() + " " + line->GetNextAmount()), " "));
    // Only this one red is turned into brackets, so a number in brackets is one that the player
    // sees in red.
    return Replace(Replace(Join(said, " | "), "<color=#C23530>", "["), "</color>", "]");
}

struct StatLinesTest : testing::Test
{
    StatLinesTest() { game.Start(); }

    // The stats get the values from 10 to 17 in the order of the list, from Science 10 to Prestige
    // 17. As no two are equal, a line that shows the wrong stat is noticed.
    TeacherController& HireTeacher()
    {
        auto& teacher = static_cast<TeacherController&>(game.Get<WorkersSystem>().Hire(eWorkerType::Teacher, {}, 1, 3));
        for (int value = 10;
            const eStatType stat : {Science, Techs, Socials, Arts, Sports, Letters, Motivation, Prestige})
            teacher.Stats().SetStat(stat, value++);
        teacher.Stats().SetStat(Salary, 120);
        teacher.Stats().SetStat(Rarity, 2);
        return teacher;
    }

    // The profile is declared before the game that is built from it, and so outlives it when the
    // members are destroyed in reverse order.
    TestFolder profile;
    TestGame game{profile};
};

TEST_F(StatLinesTest, AZoneSaysWhatItGivesAndWhatItsNextLevelAdds)
{
    const auto building = &BuildingsStatProviderGenerator::GenerateBuildingStats;
    const auto zone = &GenerateZoneStats;
    // A row holds the generator, the zone, the level to set and the expected text. At level 0
    // there are only additions, such as "Limit +25"; the rectorate at level 8 has nothing left to
    // add. Brackets mark what costs the player something.
    const std::tuple<decltype(zone), const char*, int, const char*> cases[] = {
        {building, "T_FACULTY_PHILOSOPHY", 1, "Student fee 0.50 +0.25 | Limit 25 +18 | Energy 23 [+4]"},
        {building, "T_FACULTY_MATHEMATICS", 0, "Student fee +0.50 | Limit +25 | Energy [+23]"}, // with its first room
        {building, "T_RECTORATE", 1, "Vault 10,000 +25,000 | Energy 8 [+2]"},
        {building, "T_RECTORATE", 8, "Vault 9,000,000 | Energy 22"},
        {building, "T_RESIDENCE", 2, "Student fee 1 +0.25 | Energy 16 [+5] | Beds 24 +16"},
        {building, "T_CANTEEN", 0, "Student fee +0.50 | Energy [+11]"},
        {building, "T_GYM", 0, "Student fee +0.50 | Energy [+13]"}, // of a type that no code knows
        {building, "T_BATHROOM_PHILOSOPHY", 1, ""},
        {zone, "T_CLASSROOM_THEORY_PHILOSOPHY_2", 0, "Limit +5 | Energy [+5] | Places +12"},
        {zone, "T_CLASSROOM_THEORY_PHILOSOPHY_2", 1, "Limit 5 +9 | Energy 5 [+2] | Places 12"},
        {zone, "T_GYM", 0, "Student fee +0.50 | Energy [+12] | Motivation +8.0"},
        {zone, "T_CANTEEN", 1, "Student fee 0.50 +0.25 | Energy 11 [+3] | Stamina 18.0% +2.0"},
        {zone, "T_GARDEN", 2, "Student fee 0.25 +0.25 | Motivation 4.0% +1.0 | Stamina 6.0% +1.0"},
        {zone, "T_LIBRARY", 1, "Learning 3 +1 | Student fee 0.50 +0.25 | Energy 11 [+3] | Stamina -3.0% [-1.0]"},
    };
    // The rows are changed before any line is generated. At level 1 the library then shows -3 and,
    // as the step to -4, a red -1.0.
    const_cast<TavrinZoneStaticModel&>(game.Zone("T_LIBRARY").Model().row).energyStat = {-3, -4}; // one value too many
    const_cast<TavrinZoneStaticModel&>(game.Zone("T_GYM").Model().row).zoneType = "ChessClub";
    for (const auto& [generate, id, level, said] : cases)
    {
        // The level is written straight into the model, without building anything, as the
        // generators read it from there.
        game.Zone(id).Model().level = level;
        EXPECT_EQ(Said(generate(game.Zone(id))), said) << id;
    }
    // The library has four lines, Learning, Student fee, Energy and Stamina, one more than the log
    // message allows, yet they are all shown.
    EXPECT_TRUE(game.log.Has("tiene mas de 3 stats. Learning - Student fee - "));

    const auto limit = GenerateZoneStats(game.Zone("T_CLASSROOM_THEORY_MATHEMATICS_1_BOARD")).front();
    EXPECT_EQ(limit->GetIconPath(), "icon_knowledge_limit_science");
    EXPECT_EQ(limit->GetStatType(), Science);
}

TEST_F(StatLinesTest, ANewBuildingTakesTheEnergyThatItSays)
{
    const auto& energy = game.Get<EnergyService>();
    // Zones without a parent are the buildings themselves; rooms are left out, since they belong
    // to one of these.
    for (TavrinZoneController* building :
        game.Get<ZonesSystem>().Find<TavrinZoneController>([](auto& zone) { return !zone.HasParent(); }))
    {
        if (building->IsBuilt())
            continue;
        // The text has to be made before the building is raised, because it announces what the
        // first level will add.
        const std::string said = Said(BuildingsStatProviderGenerator::GenerateBuildingStats(*building));
        const int before = energy.EnergyConsumed();
        game.Raise(building->Id());
        const int taken = energy.EnergyConsumed() - before;
        // This checks both directions: a building that takes energy must name exactly that amount,
        // such as "Energy [+11]" for 11, and one that takes none must not show a "[+0]".
        EXPECT_EQ(said.find("Energy [+" + std::to_string(taken) + "]") != said.npos, taken > 0)
            << building->Id() << ": " << said;
    }
}

TEST_F(StatLinesTest, PeoplesLinesFollowThemAndOutliveThem)
{
    auto& room = game.Zone<ClassRoomController>("T_CLASSROOM_THEORY_PHILOSOPHY_1");
    // A room without a teacher has dashes instead of numbers.
    EXPECT_EQ(Said(GenerateClassroomStats(room)), "Wage - | Letters - | Motivation -");

    TeacherController& teacher = HireTeacher();
    teacher.Teaching().AssignClassroom(room.Id());
    // The lines are generated once and kept until the end of the test, where they must still
    // answer after their teacher is gone.
    const StatProviders lines = GenerateClassroomStats(room);
    EXPECT_EQ(Said(lines), "Wage [-120]/h | Letters 15 | Motivation 16");
    // With the last argument set to true the same wage comes without the red.
    EXPECT_EQ(Said({CreateTeacherStatProvider(&teacher, Salary, game.GameServices(), true)}), "Wage -120/h");
    EXPECT_EQ(Said(GenerateTeacherStats(teacher, game.GameServices())),
        "Tech 11 | Science 10 | Arts 13 | Letters 15 | Business 12 | Sport 14");

    StudentController& student = *game.Get<StudentSpawnService>().CreateStudent(1);
    for (const eStatType stat : GetAcademicStats())
        student.Stats().SetStat(stat, stat == Arts ? 15 : 10);
    student.Stats().SetStat(Motivation, 70);
    // Arts is 15 and the others are 10, so the average lies above 10 and its fraction is dropped.
    // Over six subjects it would be 65 / 6 = 10.8, shown as 10.
    EXPECT_EQ(Said({CreateStudentAverageStatProvider(student, game.GameServices()),
                  CreateStudentMotivationStatProvider(student, game.GameServices()),
                  CreateStudentStatChosenStatProvider(student, Arts, game.GameServices())}),
        "10 | 70 | Arts 15");

    game.Get<WorkersSystem>().FireTeacher(teacher);
    game.Wait(0.1);
    // The old lines now say 0, not the dash that a room without a teacher gets when its lines are
    // generated anew.
    EXPECT_EQ(Said(lines), "Wage [0]/h | Letters 0 | Motivation 0");
}

TEST_F(StatLinesTest, ACardShowsATeacherAndACandidateAlike)
{
    auto& card = game.Get<TavrinUISystem>().object.Make<TeacherInfoWidget>();
    TeacherController& teacher = HireTeacher();
    const AvatarStaticModel* avatar = game.Get<AvatarService>().GetAvatarStaticModel(teacher);
    // The name's key is put together from the avatar's genre and the number 3 that HireTeacher
    // passes to Hire.
    const std::string name = game.Get<Localization>().Get("NAME_" + ToUpper(avatar->genre) + "_03", "NAMES");
    card.SetData(teacher);
    // The strongest subject comes first, here Letters with 15, followed by prestige and
    // motivation, and then it appears again among the six subjects.
    EXPECT_EQ(game.player.TextOf("TeacherInfoWidget"),
        name +
            " Professor Letters 15 Prestige 17 Motivation 16 "
            "Tech 11 Science 10 Arts 13 Letters 15 Business 12 Sport 14");

    StatModels stats;
    // Rarity is fixed at 2 and uses up no number, so the other stats count on from 1 without a
    // gap. Sport gets 6, the highest of the subjects, and has to lead the card.
    for (int value = 1; const eStatType stat : GetCharacterStats())
        stats[ToStringLower(stat)].value = stat == Rarity ? 2 : value++;
    DraftCandidateController candidate(teacher.Services(), eTavrinPeopleType::Teacher, "", stats);
    // With the teacher's looks and the name number 3, the candidate must get the same name as the
    // teacher.
    candidate.Model.visualId = teacher.Model().visualId;
    candidate.Model.nameId = 3;
    // The card is filled a second time, so nothing of the teacher's numbers may remain in its
    // text.
    card.SetData(candidate);
    EXPECT_EQ(game.player.TextOf("TeacherInfoWidget"),
        name + " Professor Sport 6 Prestige 10 Motivation 7 Tech 2 Science 1 Arts 5 Letters 3 Business 4 Sport 6");
}

TEST_F(StatLinesTest, EachKindOfRequirementHasItsWords)
{
    game.Get<StatisticsSystem>().SetInt("COMPETITIONS_PARTICIPATED", 3);
    game.Get<StatisticsSystem>().SetInt("COMPETITIONS_WON", 2);
    game.Get<StatisticsSystem>().SetInt("GRADUATED_STUDENTS", 1);
    // None of these is fulfilled, so each value is red. Counted ones show the present number
    // against the wanted one, such as 3/5; an unknown zone gets a fixed text, and an unknown key
    // leaves an empty line after its dash.
    const std::string text = game.Get<UIRequirementsService>().GetRequirementsFormatted(
        {{"INVESTIGATION_FINISHED_I_CLASS_ENERGY", 1}, {"T_GYM_LVL", 2}, {"T_NOWHERE_LVL", 1},
            {"COMPETITIONS_PARTICIPATED", 5}, {"COMPETITIONS_WON", 6}, {"GRADUATED_STUDENTS", 7}, {"OTHER", 1}});
    EXPECT_EQ(Replace(Replace(text, "<b><color=#E70045>", "["), "</color></b>", "]"),
        "- Research: [Soft chairs]\n- Building: [" + game.Zone("T_GYM").Name() +
            ", level\u00A02]\n- Building: [ZONE NOT FOUND]\n- Contests entered: [3/5]\n- Contests finished: [2/6]\n"
            "- Graduates: [1/7]\n- \n");
}
} // namespace
} // namespace Quendel
