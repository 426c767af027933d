// A tap opens the building that is seen there, whatever stands behind it.

#include "TestGame.h"

#include "campus/zones/ZoneSelectService.h"
#include "engine/look/Effects.h"
#include "engine/look/shapes/ShapeBuilder.h"
#include "engine/physics/Physics.h"
#include "engine/platform/Screen.h"

namespace Quendel
{
namespace
{
// The parameter is the size of the screen, so each test runs once for every shape of screen given
// at the end.
struct TapsOnCampusTest : testing::TestWithParam<vec2>
{
    TapsOnCampusTest()
    {
        // The clock and the screen are set before the start, so the first scene already has this
        // size. Students and teachers are left out so that none of them walks in front of a
        // building.
        game.clock.frame = 0.1;
        game.screen.size = GetParam();
        TestSave save = TestSave("grown").WithStudents(0);
        save.City().peoplePersistentModel.teacherPersistentModels.clear();
        game.Start(save);
    }

    Quendel::Camera& Camera() { return *game.services.Get<Stage>().MainCamera(); }
    // Rooms have a building as their parent and are left out.
    std::vector<TavrinZoneController*> Buildings()
    {
        return game.Get<ZonesSystem>().Find<TavrinZoneController>([](auto& zone) { return !zone.HasParent(); });
    }

    /// The middle of its emblem, which is all of a building that keeps its colour in the evening.
    std::optional<vec3> Emblem(const TavrinZoneController& building)
    {
        const ModelRenderer& model = game.LookOf(building.Id());
        const auto& shapes = game.services.Get<Shapes>();
        const vec3 right = Camera().Right(), front(model.transform.World()[2]);
        // The angle between the building's front and the camera, by which the builder turns what
        // faces the player. The shape is built again here with the model's own level and form, so
        // that the corners match those on the screen.
        const float toCamera = std::atan2(-right.z, right.x) - std::atan2(front.x, front.z);
        Look::ShapeBuilder builder(shapes, model.level, glm::degrees(toCamera));
        const auto built = builder.Build(shapes.Get(model.shape), model.form);
        // The box starts inside out, and each corner of the emblem widens it. If it is still
        // inside out afterwards, this shape has no emblem.
        vec3 low(INFINITY), high(-INFINITY);
        for (const Look::Corner& corner : built.solid.Corners())
            if (corner.part[2] == 2)
            {
                low = glm::min(low, corner.position);
                high = glm::max(high, corner.position);
            }
        if (low.x > high.x)
            return {};
        return vec3(model.transform.World() * vec4((low + high) / 2.0f, 1));
    }

    /// The building that a tap there opens. It is closed again.
    std::string Opens(vec2 pixel)
    {
        game.player.Tap(pixel);
        game.Wait(0.6);
        const TavrinZoneController* opened = game.Get<ZoneSelectService>().GetEdificeSelected();
        const std::string id = opened ? opened->Id() : "nothing";
        // Going back leaves the campus without an open menu for the next tap.
        if (opened)
            game.Back();
        return id;
    }
    std::string Opens(vec3 place) { return Opens(vec2(Camera().WorldToScreenPoint(place))); }

    Snapshot Picture() { return game.services.Get<Display>().TakeSnapshot().value(); }

    /// Pixels all over the picture at which the building is drawn, and neither its edge nor what stands before it.
    std::vector<vec2> SeenOf(const TavrinZoneController& building, const Snapshot& plain)
    {
        const auto paint = [&](const std::string& material) {
            for (ModelRenderer* model : building.View()->object.FindAll<ModelRenderer>())
                model->SetMaterial(material);
        };
        paint("Paint");
        const Snapshot painted = Picture();
        paint("");

        const auto isPainted = [&](int x, int y) {
            // A pixel belongs to the building if the paint changes its colour clearly. Whatever
            // stands in front keeps its colour and so drops out.
            return glm::distance(painted.At({x, y}).Rgb(), plain.At({x, y}).Rgb()) > 0.1f;
        };
        std::vector<vec2> seen;
        // Every fifth pixel is tried, together with its four diagonal neighbours, which removes
        // the edges. The bounds keep those neighbours inside the picture, and the added half aims
        // at the middle of the pixel.
        for (int y = 5; y < plain.size.y - 1; y += 5)
            for (int x = 5; x < plain.size.x - 1; x += 5)
                if (isPainted(x - 1, y - 1) && isPainted(x + 1, y - 1) && isPainted(x - 1, y + 1) &&
                    isPainted(x + 1, y + 1) && isPainted(x, y))
                    seen.emplace_back(x + 0.5f, y + 0.5f);
        return seen;
    }

    // Handed to the game as its first edit, so the material is there before any content is read.
    static void AddPaint(TestFiles& files)
    {
        files.Write("models/paint.xml", R"(<Materials><Material id="Paint" wash="#ff00ff"/></Materials>)");
    }

    // The profile must be declared before the game, which is built from its path and is destroyed
    // first.
    TestFolder profile;
    TestGame game{profile, {}, AddPaint};
};

TEST_P(TapsOnCampusTest, AnEmblemAndTheSignOfAConstructionOpenTheirBuildingAtEveryLevel)
{
    // The loop has no end condition of its own: it leaves after the emblem of the highest level,
    // which has no construction after it. At each level below, the emblem is tapped first, then
    // the badge of the construction that leads to the next.
    for (TavrinZoneController* building : Buildings())
        for (int level = building->Level();; ++level)
        {
            SCOPED_TRACE(building->Id() + " at level " + std::to_string(level));
            game.LookAt(building->Id());
            if (const std::optional<vec3> emblem = Emblem(*building))
                EXPECT_EQ(Opens(*emblem), building->Id());
            if (level == building->Model().row.maxLevel)
                break;
            building->Build().LevelUp();
            game.LookAt(building->Id());
            const auto* badge = building->View()->object.FindBelow<ProgressBadge>();
            ASSERT_TRUE(badge);
            EXPECT_EQ(Opens(badge->transform.WorldPosition()), building->Id());
            building->Build().FinishBuildingProcess();
        }
}

TEST_P(TapsOnCampusTest, WhatIsSeenOfABuildingAndItsScaffoldBelongsToIt)
{
    // These constructions are left unfinished, so that the scaffolds stand in the picture.
    for (TavrinZoneController* building : Buildings())
        if (building->Level() < building->Model().row.maxLevel)
            building->Build().LevelUp();
    game.Get<CameraService>().CenterOnPoint(vec3(0, 0, -12), 0.3f, 0);
    game.Wait(0.1);
    game.Look("scaffolds");
    const Snapshot plain = Picture();
    size_t allSeen = 0;
    for (const TavrinZoneController* building : Buildings())
    {
        const std::vector<vec2> seen = SeenOf(*building, plain);
        // The ray has to meet a collider of this very building first; one that belongs to a
        // neighbour counts as a miss.
        const auto isHit = [&](vec2 pixel) {
            const auto hit = game.services.Get<Physics>().Raycast(Camera().ScreenPointToRay(pixel), "Gameplay");
            return hit && hit->collider->object.IsBelow(building->View()->object);
        };
        const auto hits = std::ranges::count_if(seen, isHit);
        // One pixel in a hundred may miss: of 300 seen, 297 must hit. A building of which nothing
        // is seen passes here, which is why the total is checked after the loop.
        EXPECT_GE(hits, 0.99 * static_cast<double>(seen.size())) << building->Id();
        allSeen += seen.size();
    }
    EXPECT_GT(allSeen, 5000u);
}

TEST_P(TapsOnCampusTest, ABrokenRoomIsSeenFromOutsideAndItsSignOpensTheBuilding)
{
    game.LookAt(philosophy);
    EXPECT_FALSE(game.player.Find("BrokenSign"));
    game.Zone(firstRoom).Repairs().SetAsBroken();
    // The sign needs a frame to appear. Tapping it must open the faculty, not the broken room
    // inside.
    game.Wait(0.1);
    game.Look("broken-room");
    EXPECT_EQ(Opens(game.player.PlaceOf("BrokenSign")), philosophy);
    game.Zone(firstRoom).Repairs().Repair();
    EXPECT_FALSE(game.player.Find("BrokenSign"));
}

// One upright and one wide screen, since the camera shows a different part of the campus on each.
INSTANTIATE_TEST_SUITE_P(TallAndWide, TapsOnCampusTest, testing::Values(vec2(540, 960), vec2(1280, 720)));
} // namespace
} // namespace Quendel
