/*
 * Checks the ways of the grown campus without any people: whether places can be reached, whether
 * paths keep out of walls, and how long the run between desks takes. Plan reads walls, doors and
 * storeys from a building's shape and lays them out in the world. StepsTo turns the paths to a
 * place and back into short steps along both edges of the room a walker has. The wall tests then
 * hold each such step against the rectangles.
 */
#include "campus/TestCampus.h"
#include "campus/people/TavrinPeopleView.h"
#include "engine/look/ModelRenderer.h"
#include "engine/navigation/Pathfinder.h"
#include "engine/platform/Settings.h"
#include "world/queues/Queue.h"

#include <glm/ext/matrix_transform.hpp>

namespace Quendel
{
namespace
{
using Rectangle = NavigationGraph::Floor;

// Missing numbers stay 0, so a single "90" gives (90, 0, 0). There may be three words at most, and
// each must be a number.
vec3 Numbers(const Element& element, const char* attribute)
{
    vec3 numbers(0);
    int i = 0;
    for (const std::string& word : Words(element.Text(attribute)))
        numbers[i++] = static_cast<float>(ParseNumber(word).value());
    return numbers;
}

bool AnyContains(const std::vector<Rectangle>& rectangles, vec3 at)
{
    return std::ranges::any_of(rectangles, [at](const Rectangle& one) { return one.Contains({at.x, at.z}); });
}

/// The ground plan of a building, closed and opened, as its shapes have it.
struct Plan
{
    // Walls and doors of the closed and the opened form go into the same lists, so a path has to
    // respect both. Forms that the shape doesn't name are skipped.
    Plan(const Shapes& shapes, const TavrinZoneController& zone) : id(zone.Id())
    {
        const GameObject& object = zone.View()->object;
        const Element& shape = shapes.Get(zone.View()->LevelInstance()->Get<ModelRenderer>().shape);
        for (const char* form : {"id", "base", "opened"})
            if (const Element* found = shapes.Find(shape.Text(form)))
                Read(*found, object.transform.World());
    }

    void Read(const Element& parent, const mat4& around)
    {
        for (const Element& part : parent.Children())
        {
            // A part is placed within its parent: moved first, then turned about the vertical axis
            // at its new position.
            const mat4 place = glm::rotate(
                glm::translate(around, Numbers(part, "at")), glm::radians(Numbers(part, "turn").x), vec3(0, 1, 0));
            const vec3 size = Numbers(part, "size");
            const auto sized = [&](vec2 extent) {
                // The fourth column of the matrix is the part's position, the first its own x
                // axis, which gives the rectangle its direction.
                return Rectangle{{place[3].x, place[3].z}, extent, {place[0].x, place[0].z}};
            };
            if (part.Name() == "Group" || part.Name() == "Level")
                Read(part, place);
            else if (part.Name() == "Wall")
                walls.push_back(sized({size.x, 0.3f}));
            else if (part.Name() == "Door")
                doors.push_back(sized({size.x, 3.4f})); // with a porch
            else if (part.Name() == "Storey")
                insides.push_back(sized(vec2(size.x, size.z) + 0.6f)); // where people are not drawn
        }
    }

    // A step may not end in a wall, and may pass between inside and outside only if it ends at a
    // door. The second rule catches a step that jumps over a thin wall without ending in it.
    bool Allows(vec3 from, vec3 to) const
    {
        return !AnyContains(walls, to) &&
            (AnyContains(insides, from) == AnyContains(insides, to) || AnyContains(doors, to));
    }

    std::string id;
    std::vector<Rectangle> walls, doors, insides;
};

class CampusWaysTest : public testing::Test
{
protected:
    CampusWaysTest() { campus.Start(TestSave("grown")); }

    std::vector<TavrinZoneController*> Zones()
    {
        return campus.Zones().Find<TavrinZoneController>([](const auto&) { return true; });
    }

    /// All where somebody may be sent in the zone. Builders don't walk to their places.
    static std::vector<vec3> PlacesOf(const TavrinZoneController& zone)
    {
        std::vector<vec3> places;
        for (const auto& slot : zone.Slots().All())
            if (TypeOf(*slot) != eSlotType::Builder)
                places.push_back(slot->View()->Position());
        // The children of the queue's object are the points where people stand in line.
        if (const QueueView* queue = zone.View()->Queue())
            for (const GameObject* point : queue->object.Children())
                places.push_back(point->transform.WorldPosition());
        return places;
    }

    /// The footsteps from the avenue to a place and back, straying as far to each side as one may.
    std::vector<std::pair<vec3, vec3>> StepsTo(vec3 place)
    {
        constexpr vec3 avenue(0, 0, 12);
        std::vector<std::pair<vec3, vec3>> steps;
        // Both directions are tried, as the way back need not be the way there.
        for (const WalkPath& path : {Ground().FindPath(avenue, place, 1), Ground().FindPath(place, avenue, 1)})
            for (size_t i = 1; i < path.points.size(); ++i)
            {
                const vec3 from = path.points[i - 1], along = path.points[i] - from;
                // Square to the path on the ground. Two equal points in a row would have no
                // direction, so the path must not contain them.
                const vec3 right = glm::normalize(vec3(-along.z, 0, along.x));
                // A quarter of a metre as a share of this stretch: on 5 metres it is 0.05, or
                // twenty steps for each side.
                const float stride = 0.25f / glm::length(along);
                for (const float side : {-1.f, 1.f})
                {
                    const auto at = [&](float part) {
                        // The room to stray is given at the path's points, as an offset of the
                        // middle and a radius; in between both change evenly.
                        const auto &first = path.leeways[i - 1], &last = path.leeways[i];
                        const vec2 middle = glm::mix(first.middle, last.middle, part);
                        return from + along * part + vec3(middle.x, 0, middle.y) +
                            right * side * glm::mix(first.radius, last.radius, part);
                    };
                    // The last step is cut off at the end of the stretch, so that it doesn't run
                    // past the next point.
                    for (float part = 0; part < 1; part += stride)
                        steps.emplace_back(at(part), at(std::min(part + stride, 1.f)));
                }
            }
        return steps;
    }

    const NavigationGraph& Ground() { return campus.services.Get<Pathfinder>().Graph(); }

    TestCampus campus;
};

TEST_F(CampusWaysTest, EveryPlaceCanBeReachedAtEachLevelAndOnEachSite)
{
    // An empty error means that a path was found. Zones that aren't growing are checked too, since
    // a site next to them could block their way.
    const auto expectWays = [&] {
        for (const TavrinZoneController* zone : Zones())
        {
            std::vector<vec3> places = PlacesOf(*zone);
            if (const GameObject* entry = zone->View()->EntryPoint())
                places.push_back(entry->transform.WorldPosition());
            for (const vec3 place : places)
                EXPECT_EQ(Ground().FindPath({0, 0, 30}, place).error, "") << zone->Id() << ", level " << zone->Level();
        }
    };
    // Sets the level directly, so that the loop below can build everything up from nothing.
    for (TavrinZoneController* zone : Zones())
        zone->Model().level = 0;
    // Each round raises by one level whatever can grow, and looks at the ways during the
    // construction and after it. Rooms wait until their parent is built. The rounds end when
    // nothing can grow, or at a failure, which later rounds would only repeat.
    for (auto growing = Zones(); !growing.empty() && !HasFailure();)
    {
        growing = campus.Zones().Find<TavrinZoneController>(
            [](const auto& zone) { return zone.IsParentBuilt() && zone.Build().CanLevelUp(); });
        for (TavrinZoneController* zone : growing)
            zone->Build().LevelUp();
        expectWays();
        for (TavrinZoneController* zone : growing)
            zone->Build().FinishBuildingProcess();
        expectWays();
    }
}

TEST_F(CampusWaysTest, NoWayLeadsThroughAWall)
{
    for (const TavrinZoneController* zone : Zones())
    {
        // A room lies within the walls of its outermost building, so that one's shape is read.
        const TavrinZoneController* building = zone;
        while (building->Parent())
            building = building->Parent();
        const Plan plan(campus.services.Get<Shapes>(), *building);
        // Without doors in the plan, no step could lead inside. A garden is the exception.
        ASSERT_TRUE(!plan.doors.empty() || building->ZoneType() == "Garden") << plan.id;
        for (const vec3 place : PlacesOf(*zone))
            for (const auto& [from, to] : StepsTo(place))
                if (!plan.Allows(from, to))
                {
                    ADD_FAILURE() << zone->Id() << " " << place.x << "," << place.z << ": a wall at " << to.x << " "
                                  << to.z;
                    // One message for each place is enough; the next place is still checked.
                    break;
                }
    }
}

TEST_F(CampusWaysTest, TheWayToEachDeskLeadsThroughTheDoorOfItsRoom)
{
    // The first wall ends at z 1.5 and the second begins at z 2.9, which leaves 1.4 metres for the
    // door.
    const std::vector<Rectangle> partitions{
        {{2, -1.6f}, {0.2f, 6.2f}}, {{5.85f, 3}, {7.6f, 0.2f}}}; // as in FacultyFloor
    for (const TavrinZoneController* room : Zones())
    {
        if (room->ZoneType() != "Classroom")
            continue;
        // The partitions are given in the faculty's own coordinates, so the steps are brought
        // there whichever way the building stands.
        const mat4 intoFaculty = glm::inverse(room->Parent()->View()->transform.World());
        for (const vec3 place : PlacesOf(*room))
            for (const auto& [from, to] : StepsTo(place))
            {
                const vec3 at = intoFaculty * vec4(to, 1);
                // The floor is the same on both sides of its middle: a step at x -2 is tested as
                // one at 2.
                ASSERT_FALSE(AnyContains(partitions, {std::abs(at.x), 0, at.z}))
                    << room->Id() << " " << at.x << " " << at.z;
            }
    }
}

TEST_F(CampusWaysTest, TheRunFromDeskToDeskTakesAtMostHalfAnHour)
{
    const auto& walks = campus.services.Get<Settings>().Get<PeoplePoolSettings>().walkModels;
    // The settings must contain a model for Run, as the result of the search is used unchecked.
    const float speed = std::ranges::find(walks, PeopleWalkType::Run, &PeopleWalkModel::type)->speed;
    std::vector<vec3> desks;
    for (const TavrinZoneController* zone : Zones())
        for (const SlotController* desk : zone->Slots().FindSlots(FreeSlotOf(eSlotType::Learn)))
            desks.push_back(desk->View()->Position());
    // Twelve classrooms with 14 desks make 168, so the loops below find 168 times 168 paths.
    // FindSlots asks for free desks, so a taken one would show here.
    ASSERT_EQ(desks.size(), 12u * 14);

    // Arts and Sports lie at opposite ends: between them it takes research.
    float longest = 0, endToEnd = 0;
    for (const vec3 from : desks)
        for (const vec3 to : desks)
        {
            const std::vector<vec3> points = Ground().FindPath(from, to, 1).points;
            float metres = 0;
            for (size_t i = 1; i < points.size(); ++i)
                metres += glm::distance(points[i - 1], points[i]);
            // Desks at x -40 and 30 count as opposite ends; -40 and 20 do not, as one of them is
            // within 25 metres of the middle.
            float& record = std::min(std::abs(from.x), std::abs(to.x)) > 25 && from.x * to.x < 0 ? endToEnd : longest;
            record = std::max(record, metres);
        }
    // At 15 seconds to the game hour, half an hour is 7.5 seconds; the 9 allowed from end to end
    // are 36 minutes.
    EXPECT_LE(longest / speed, 7.5f) << longest << " m";
    EXPECT_LE(endToEnd / speed, 9) << endToEnd << " m";
}
} // namespace
} // namespace Quendel
