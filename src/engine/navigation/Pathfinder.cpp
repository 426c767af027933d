#include "engine/navigation/Pathfinder.h"

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/objects/GameObject.h"
#include "engine/time/Frames.h"

#include <utility>

namespace Quendel
{
const Registered<Walkway> walkway;
const Registered<WalkFloor> walkFloor;

vec2 WalkableGround::InWorld(vec2 local) const
{
    const vec4 world = transform.World() * vec4(local.x, 0, local.y, 1);
    return {world.x, world.z};
}

void WalkableGround::Inject(Container& container)
{
    _pathfinder = &container.Get<Pathfinder>();
}

void WalkableGround::OnEnable()
{
    _pathfinder->_ground.push_back(this);
    _pathfinder->Rebuild();
}

void WalkableGround::OnDisable()
{
    if (!_pathfinder)
        return;
    std::erase(_pathfinder->_ground, this);
    _pathfinder->Rebuild();
}

void Walkway::Describe(Fields& fields)
{
    fields("points", _points)("width", _width);
}

void Walkway::AddTo(std::vector<NavigationGraph::Way>& ways, std::vector<NavigationGraph::Floor>&) const
{
    if (_points.size() < 4 || _points.size() % 2 != 0)
        LogError("The walkway " + object.Path() + " needs two points or more, each as x and z.");
    for (size_t i = 3; i < _points.size(); i += 2)
    {
        const vec2 from = InWorld({_points[i - 3], _points[i - 2]}), to = InWorld({_points[i - 1], _points[i]});
        if (from != to)
            ways.push_back({from, to, _width});
    }
}

void WalkFloor::Describe(Fields& fields)
{
    fields("size", _size);
}

void WalkFloor::AddTo(std::vector<NavigationGraph::Way>&, std::vector<NavigationGraph::Floor>& floors) const
{
    const vec2 centre = InWorld({0, 0});
    floors.push_back({centre, _size, glm::normalize(InWorld({1, 0}) - centre)});
}

void Seeker::StartPath(Pathfinder& pathfinder, vec3 from, vec3 to)
{
    _request = {from, to};
    pathfinder._waiting.push_back(this);
}

void Pathfinder::Inject(Container& container)
{
    container.Fill(_random);
    container.Get<Frames>().On(Frames::Routines, this, [this](float) { Answer(); });
}

const NavigationGraph& Pathfinder::Graph()
{
    if (!_graph)
    {
        std::vector<NavigationGraph::Way> ways;
        std::vector<NavigationGraph::Floor> floors;
        for (const WalkableGround* ground : _ground)
            ground->AddTo(ways, floors);
        _graph.emplace(ways, std::move(floors));
    }
    return *_graph;
}

void Pathfinder::Answer()
{
    for (const Ref<Seeker>& seeker : std::exchange(_waiting, {}))
    {
        if (!seeker || !seeker->_request)
            continue;
        const auto [from, to] = *std::exchange(seeker->_request, {});
        const WalkPath path = Graph().FindPath(from, to, static_cast<float>(_random->Number()));
        if (seeker->pathCallback)
            seeker->pathCallback(path);
    }
}
} // namespace Quendel
