/*
 * Checks that people's figures, portraits, popups and names are what the player should see. The
 * first tests compare the table of portraits with the figures that the visuals service can load,
 * number by number. SeenStudentTest then puts one student before the camera and moves it in and
 * out of the picture to see what its view does. The last test sends name and badge to the server
 * and reads them back in a second game on the same profile. Edits to files or to the screen's size
 * are made before Start, which builds the game from them.
 */
#include "TestGame.h"
#include "campus/admission/StudentSpawnService.h"
#include "campus/profile/Avatars.h"
#include "campus/profile/PlayerInfo.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "engine/canvas/Text.h"
#include "engine/data/Text.h"
#include "engine/look/Animator.h"
#include "engine/look/Figure.h"

#include <set>

namespace Quendel
{
namespace
{
using Visuals = TavrinPeopleVisualPrefabsService;

class PeopleLooksTest : public testing::Test
{
protected:
    // Goes through the numbers 1 to count of one set and compares the portrait's row with the
    // figure of the same number. A failed ASSERT leaves only this helper, so the caller goes on
    // with the next set.
    void ExpectDrawable(eTavrinPeopleType type, eRarityType rarity, eStatType subject)
    {
        auto& visuals = game.Get<Visuals>();
        const Visuals::Set* set = visuals.FindSetToLoad(type, rarity, subject);
        const int count = visuals.CalculatePrefabsCount(type, rarity, subject);
        // Checked before the loop, which dereferences the set and would pass without testing
        // anything if the count were 0.
        ASSERT_TRUE(set && count > 0);
        for (int number = 1; number <= count; ++number)
        {
            // The portrait is found by the plain number and the figure by its two-digit form: 7
            // becomes "07".
            const AvatarStaticModel* row = game.Get<AvatarService>().GetStaticModel(type, rarity, subject, number);
            const std::optional<FigureLook> look = visuals.Load(*set, Padded(number, 2));
            ASSERT_TRUE(row && look);
            EXPECT_TRUE(row->hair.starts_with("avatar_hair_" + std::string(NameOf(look->cut.hair)))) << row->id;
            // Both sides are true when neither wears glasses and both false when both do, so only
            // a disagreement fails.
            EXPECT_EQ(row->glasses.empty(), !look->cut.glasses) << row->id;
            // An empty name means that the portrait goes without that part. A name that is given
            // must have its picture.
            for (const std::string& picture : {row->body, row->mouth, row->shirt, row->eyebrows, row->glasses,
                     row->earring, row->hair, row->beard, row->tie, row->jacket, row->hat})
                EXPECT_TRUE(picture.empty() || game.files.Find("ui/portraits/" + picture + ".svg")) << picture;
        }
    }

    // The game is built from the folder, so the folder has to be declared first. It is then also
    // destroyed last.
    TestFolder profile;
    TestGame game{profile};
};

TEST_F(PeopleLooksTest, EverybodyWhoCanComeHasAFigureAndAPortraitThatAgree)
{
    using enum eTavrinPeopleType;
    game.Start();
    for (const eTavrinPeopleType type : {Student, Janitor, Chef})
        ExpectDrawable(type, eRarityType::Unknown, eStatType::Science);
    // Counts through the enum's numbers from 0 to Genius. A rarity added after Genius would not be
    // covered by this loop.
    for (int rarity = 0; rarity <= static_cast<int>(eRarityType::Genius); ++rarity)
        for (const eStatType subject : GetAcademicStats())
            ExpectDrawable(Teacher, static_cast<eRarityType>(rarity), subject);
}

TEST_F(PeopleLooksTest, ALookIsDrawnFromTheWholeSetAndOnlyTheRarestGoBySubject)
{
    using enum eStatType;
    game.Start();
    auto& visuals = game.Get<Visuals>();
    constexpr auto teacher = eTavrinPeopleType::Teacher;
    std::set<int> drawn;
    // If the three looks are equally likely, the chance that 100 draws miss one is about 3 *
    // (2/3)^100, less than one in 10^16. A failure here is therefore no bad luck.
    for (int i = 0; i < 100; ++i)
        drawn.insert(visuals.SelectRandomPrefabSuffix(teacher, eRarityType::Eminence, Arts));
    EXPECT_EQ(drawn, (std::set{1, 2, 3}));
    // A professor's prefix leaves the subject out, while a genius has it in the name and so a set
    // for each subject.
    EXPECT_EQ(visuals.GetPeopleVisualPrefabPrefix(teacher, eRarityType::Professor, Arts), "teacher_professor_");
    EXPECT_EQ(visuals.GetPeopleVisualPrefabPrefix(teacher, eRarityType::Genius, Arts), "teacher_genius_arts_");
    // No genius teaches Motivation, so there is nothing to draw from. The suffix is then 1 and not
    // a random number from an empty range.
    EXPECT_EQ(visuals.CalculatePrefabsCount(teacher, eRarityType::Genius, Motivation), 0);
    EXPECT_EQ(visuals.SelectRandomPrefabSuffix(teacher, eRarityType::Genius, Motivation), 1);
}

TEST_F(PeopleLooksTest, ARowMoreInTheTableIsALookMore)
{
    // The new row is a copy of the first under a new key, with its id changed to match. It is
    // written before Start, so that the game loads the longer table and counts 43 without a change
    // in code.
    JsonValue rows = JsonValue::Parse(game.files.Read("static-data/avatars.json"));
    JsonValue added = rows["student_01"];
    added["id"] = "student_43";
    rows["student_43"] = added;
    game.files.Write("static-data/avatars.json", rows.Dump());
    game.Start();
    EXPECT_EQ(game.Get<Visuals>().CalculatePrefabsCount(eTavrinPeopleType::Student, {}, {}), 43);
}

/// A student who stands in the middle of the picture.
class SeenStudentTest : public PeopleLooksTest
{
protected:
    void SetUp() override
    {
        game.screen.size = {216, 384};
        game.Start();
        student = game.Get<StudentSpawnService>().SpawnStudent(1);
        // Left to itself the student would choose something to do and walk out of the picture.
        student->StopThinking();
        student->Navigation().Stop();
        LookAtItAt(vec3(0));
    }

    void LookAtItAt(vec3 place)
    {
        // The order matters: first the move, then a drawing from which the game can tell who is in
        // sight, then a frame in which it acts on that.
        student->Navigation().Teleport(place, quat(1, 0, 0, 0));
        game.services.Get<Display>().TakeSnapshot(Drawer::Care::Finest);
        game.frames.RunOne();
    }

    /// The texts of the popups that show.
    std::string Popups()
    {
        // The texts are joined without a gap, so a comparison with a single text also proves that
        // no second popup shows.
        std::string texts;
        for (TavrinStatDeltaView* popup : game.scenes.Root().FindAll<TavrinStatDeltaView>())
            texts += popup->object.FindBelow<Text>()->GetText();
        return texts;
    }

    // Belongs to the game and is set in SetUp. It must not be used once the student has been
    // despawned.
    StudentController* student = nullptr;
};

TEST_F(SeenStudentTest, ChangesShowOneAfterAnotherAndGoWithThePerson)
{
    // Five changes come at once, but only four show: the one for Science passes false. A change of
    // 0 still shows as "+0", and the loss of energy shows a bare "-" without its number.
    student->Stats().ModifyStat(eStatType::Arts, 0, true);
    student->Stats().ModifyStat(eStatType::Science, 5, false);
    student->Stats().ModifyStat(eStatType::Motivation, -4, true);
    student->Stats().ModifyStat(eStatType::Energy, -9, true);
    student->Stats().ModifyStat(eStatType::Sports, 1, true);
    for (const char* expected : {"+0", "-4", "-", "+1"})
    {
        EXPECT_EQ(Popups(), expected);
        // 2.5 seconds let one popup go and the next one come. Only "+1" has a '1' in second place,
        // and it gets just half a second, so that it still shows when the student is removed
        // below.
        game.Wait(expected[1] == '1' ? 0.5 : 2.5);
    }
    // Low Science brings no warning, low Energy does.
    student->Stats().ShowStatLow(eStatType::Science);
    EXPECT_EQ(game.scenes.Root().FindAll<TavrinStatLowView>().size(), 0);
    student->Stats().ShowStatLow(eStatType::Energy);
    EXPECT_EQ(game.scenes.Root().FindAll<TavrinStatLowView>().size(), 1);

    game.Get<StudentSystem>().DespawnStudent(*student);
    game.Wait(0.1);
    EXPECT_EQ(Popups(), "");
    EXPECT_EQ(game.scenes.Root().FindAll<TavrinStatLowView>().size(), 0);
}

TEST_F(SeenStudentTest, OutOfSightNothingPopsUpAndWhoComesBackGoesOnWithWhatTheyDid)
{
    TavrinPeopleView& view = *student->View();
    // The animation begins while the student is in sight, so that there is something to take up
    // again after the return.
    student->Animation().PlayAnimation("doze");
    LookAtItAt({400, 0, 0});
    student->Stats().ModifyStat(eStatType::Arts, 3, true);
    // A change out of sight is dropped from view, not kept for later.
    EXPECT_EQ(Popups(), "");
    LookAtItAt(vec3(0));
    EXPECT_TRUE(student->AnimationCulling().IsVisible());
    EXPECT_EQ(view.GetAnimator()->State().id, "doze");

    // The kind of walk and the moving are set before the view is hidden. Show has to bring both
    // back, or the animator would not be in "carry".
    view.SetWalkType(PeopleWalkType::Foodtray);
    view.SetMoving(true);
    view.Hide();
    view.Show();
    game.services.Get<Display>().TakeSnapshot(Drawer::Care::Finest);
    game.frames.RunOne();
    EXPECT_EQ(view.GetAnimator()->State().id, "carry");
}

TEST(PlayerInfoTest, NameAndBadgeChangeOnlyWhenTheServerAgreesAndComeBackAtLogin)
{
    TestFolder profile;
    {
        TestGame game(profile);
        game.Start();
        auto& info = game.Get<PlayerInfoService>();
        std::vector<int> outcomes;
        // Both outcomes go into one list, success as 0 and failure as its code, so that their
        // number and order can be checked together.
        info.onSavePlayerSuccess.Call(&info, [&] { outcomes.push_back(0); });
        info.onSavePlayerFail.Call(&info, [&](int code) { outcomes.push_back(code); });
        info.SetPlayerInfo("Oakfield", 2, 5);
        // The answer comes some time later, so the game is played until it is there. The second
        // request waits for the first answer, which keeps the outcomes in order.
        ASSERT_TRUE(game.PlayUntil([&] { return outcomes.size() == 1; }));
        info.SetPlayerInfo("Elmfield", 1, 1);
        ASSERT_TRUE(game.PlayUntil([&] { return outcomes.size() == 2; }));
        EXPECT_EQ(outcomes, (std::vector{0, 901}));
        // The refused change must leave the model as the server last accepted it, with badge 2 and
        // not 1.
        EXPECT_EQ(info.Model().shieldIndex, 2);
        game.Quit();
    }
    TestGame game(profile);
    game.Start();
    const PlayerInfoModel model = game.Get<PlayerInfoService>().Model();
    // Nick, shield and crest are compared together, so a badge with its two numbers swapped fails
    // too.
    EXPECT_EQ(std::tie(model.nick, model.shieldIndex, model.crestIndex), std::tuple("Oakfield", 2, 5));
}
} // namespace
} // namespace Quendel
