#include "engine/navigation/NavigationGraph.h"

#include "engine/data/Random.h"
#include "engine/data/Text.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <map>

namespace Quendel
{
namespace
{
constexpr float touching = 0.05f; // metres within which two ways meet
constexpr float elbowRoom = 0.45f; // between a walker and the middle or the edge of the way
constexpr float squeezing = 0.2f; // what is left of that while dodging somebody
constexpr float merging = 2.5f; // walked while joining or leaving one's lane
constexpr float fewSteps = 2.6f; // so far one walks straight across a floor
constexpr float endless = std::numeric_limits<float>::infinity();

vec2 Flat(vec3 at)
{
    return {at.x, at.z};
}

vec3 OnGround(vec2 at)
{
    return {at.x, 0, at.y};
}

vec2 RightOf(vec2 direction)
{
    return {-direction.y, direction.x};
}

float Cross(vec2 a, vec2 b)
{
    return a.x * b.y - a.y * b.x;
}

vec2 NearestOn(const NavigationGraph::Way& way, vec2 at)
{
    const vec2 along = way.to - way.from;
    return way.from + along * std::clamp(glm::dot(at - way.from, along) / glm::dot(along, along), 0.f, 1.f);
}

/// The points at which another way crosses or touches this one.
void AddMeetings(const NavigationGraph::Way& way, const NavigationGraph::Way& other, std::vector<vec2>& meetings)
{
    for (const vec2 end : {other.from, other.to})
        if (glm::distance(NearestOn(way, end), end) < touching)
            meetings.push_back(end);

    const vec2 along = way.to - way.from, otherAlong = other.to - other.from;
    const float area = Cross(along, otherAlong);
    if (std::abs(area) < 1e-4f)
        return;
    const float part = Cross(other.from - way.from, otherAlong) / area;
    const float otherPart = Cross(other.from - way.from, along) / area;
    if (part > 0 && part < 1 && otherPart > 0 && otherPart < 1)
        meetings.push_back(way.from + along * part);
}

/// Gives points that all but coincide one number.
class NodeNumbers
{
public:
    /// A new point gets the next number.
    int Of(vec2 at)
    {
        const auto last = _byX.upper_bound(at.x + touching);
        for (auto known = _byX.lower_bound(at.x - touching); known != last; ++known)
            if (std::abs(known->second.first - at.y) <= touching)
                return known->second.second;
        const int number = static_cast<int>(_byX.size());
        _byX.insert({at.x, {at.y, number}});
        return number;
    }

private:
    std::multimap<float, std::pair<float, int>> _byX;
};

std::string PlaceText(vec3 at)
{
    return "(" + NumberText(at.x) + ", " + NumberText(at.z) + ")";
}
} // namespace

/// A straight piece of a path along the middle of the ways.
struct NavigationGraph::Leg
{
    vec2 from, to, direction;
    float length, halfWidth;

    /// Adds a piece to a path; one that only goes straight on lengthens the last.
    static void Append(std::vector<Leg>& legs, vec2 from, vec2 to, float halfWidth)
    {
        const float length = glm::distance(from, to);
        if (length < touching)
            return;
        const vec2 direction = (to - from) / length;
        if (legs.empty() || legs.back().halfWidth != halfWidth || glm::dot(legs.back().direction, direction) < 0.9999f)
            return legs.push_back({from, to, direction, length, halfWidth});
        legs.back().to = to;
        legs.back().length += length;
    }

    /// How far right of the middle a lane runs. A narrow way has only its middle.
    float Aside(float lane) const
    {
        const float outermost = std::max(halfWidth - elbowRoom, 0.f);
        return glm::mix(std::min(elbowRoom, outermost), outermost, lane);
    }

    float Leeway() const { return std::max(halfWidth - squeezing, 0.f); }
    bool IsWorthALane() const { return length > 3 * merging && halfWidth > elbowRoom; }
    vec2 InLane(float along, float lane) const { return from + direction * along + RightOf(direction) * Aside(lane); }

    /// Where its lane meets that of the next leg.
    vec2 Corner(const Leg& next, float lane) const
    {
        const float aside = Aside(lane), nextAside = next.Aside(lane);
        const float turn = Cross(direction, next.direction);
        if (std::abs(turn) < 0.9f)
            return to + (RightOf(direction) + RightOf(next.direction)) * (std::min(aside, nextAside) / 2);
        const vec2 shift = (next.direction * aside - direction * nextAside) / turn;
        const float overshoot =
            std::max(-glm::dot(shift, direction) / length, glm::dot(shift, next.direction) / next.length);
        return to + shift / std::max(overshoot, 1.f);
    }
};

bool NavigationGraph::Floor::Contains(vec2 at) const
{
    const vec2 away = at - centre;
    return std::abs(glm::dot(away, across)) <= size.x / 2 + touching &&
        std::abs(Cross(across, away)) <= size.y / 2 + touching;
}

NavigationGraph::NavigationGraph(const std::vector<Way>& ways, std::vector<Floor> floors) : _floors(std::move(floors))
{
    std::ranges::stable_sort(_floors, {}, [](const Floor& floor) { return floor.size.x * floor.size.y; });
    NodeNumbers numbers;
    for (const Way& way : ways)
    {
        std::vector<vec2> meetings;
        for (const Way& other : ways)
            AddMeetings(way, other, meetings);
        std::ranges::stable_sort(meetings, {}, [&](vec2 at) { return glm::distance(at, way.from); });

        int last = -1;
        for (const vec2 at : meetings)
        {
            const int node = numbers.Of(at);
            if (node == static_cast<int>(_nodes.size()))
                _nodes.push_back({at, {}});
            if (last >= 0 && last != node)
                AddEdge(last, node, way.width);
            last = node;
        }
    }
    _visits.resize(_nodes.size());
}

void NavigationGraph::AddEdge(int from, int to, float width)
{
    const vec2 along = _nodes[to].at - _nodes[from].at;
    const float length = glm::length(along);
    const int edge = static_cast<int>(_edges.size());
    _edges.push_back({from, to, _nodes[from].at, along / length, length, width / 2});
    _nodes[from].links.push_back({to, edge, length});
    _nodes[to].links.push_back({from, edge, length});
}

NavigationGraph::Junction NavigationGraph::Join(vec2 at) const
{
    const auto floor = std::ranges::find_if(_floors, [at](const Floor& floor) { return floor.Contains(at); });
    const bool hasFloor = floor != _floors.end();
    Junction best;
    float bestSquared = endless;
    for (const Edge& edge : _edges)
    {
        const vec2 away = at - edge.start;
        const float aside = Cross(edge.direction, away);
        if (aside * aside >= bestSquared && std::abs(aside) > edge.halfWidth + touching)
            continue; // as most are
        const float along = glm::dot(away, edge.direction);
        const float onEdge = std::clamp(along, 0.f, edge.length);
        const float beyond = along - onEdge;
        const float squared = aside * aside + beyond * beyond;
        const bool isOnWay = std::max(std::abs(aside), std::abs(beyond)) <= edge.halfWidth + touching;
        if (isOnWay == best.isOnWay ? squared >= bestSquared : best.isOnWay)
            continue;
        const vec2 nearest = edge.start + edge.direction * onEdge;
        if (!isOnWay && hasFloor && !floor->Contains(nearest))
            continue;
        best = {static_cast<int>(&edge - _edges.data()), nearest, hasFloor ? &*floor : nullptr, isOnWay,
            isOnWay || hasFloor};
        bestSquared = squared;
    }
    return best;
}

bool NavigationGraph::IsWalkable(vec3 at) const
{
    return Join(Flat(at)).isWalkable;
}

/// A*. Returns the end of the goal's edge by which the shortest way arrives, or -1; `_visits` lead back from there.
int NavigationGraph::Search(const Junction& start, const Junction& goal) const
{
    ++_searches;
    _open.clear();
    const auto reach = [&](int node, float distance, int edge) {
        Visit& visit = _visits[node];
        if (visit.search == _searches && visit.distance <= distance)
            return;
        visit = {_searches, distance, edge};
        _open.emplace_back(-distance - glm::distance(_nodes[node].at, goal.at), node);
        std::ranges::push_heap(_open);
    };
    for (const int node : {_edges[start.edge].from, _edges[start.edge].to})
        reach(node, glm::distance(start.at, _nodes[node].at), -1);

    while (!_open.empty())
    {
        std::ranges::pop_heap(_open);
        const int node = _open.back().second;
        _open.pop_back();
        if (node == _edges[goal.edge].from || node == _edges[goal.edge].to)
            return node; // from here the estimate is exact
        for (const Link& link : _nodes[node].links)
            reach(link.node, _visits[node].distance + link.length, link.edge);
    }
    return -1;
}

bool NavigationGraph::FindLegs(const Junction& start, const Junction& goal, std::vector<Leg>& legs) const
{
    // The search leads back to where it began, so it begins at the goal.
    int node = start.edge == goal.edge ? -1 : Search(goal, start);
    if (node < 0 && start.edge != goal.edge)
        return false;
    vec2 at = start.at;
    for (int edge = start.edge; node >= 0;)
    {
        Leg::Append(legs, at, _nodes[node].at, _edges[edge].halfWidth);
        at = _nodes[node].at;
        edge = _visits[node].cameBy;
        node = edge < 0 ? -1 : _edges[edge].from + _edges[edge].to - node;
    }
    Leg::Append(legs, at, goal.at, _edges[goal.edge].halfWidth);
    return true;
}

WalkPath NavigationGraph::FindPath(vec3 from, vec3 to, float lane) const
{
    const Junction start = Join(Flat(from)), goal = Join(Flat(to));
    if (!goal.isWalkable)
        return {{}, "The goal " + PlaceText(to) + " is outside the walkable area.", {}};
    if (goal.floor && start.floor == goal.floor && glm::distance(from, to) < fewSteps)
        return {{from, to}, "", {{}, {}}};
    std::vector<Leg> legs;
    if (start.edge < 0 || !FindLegs(start, goal, legs))
        return {{}, "No way leads from " + PlaceText(from) + " to " + PlaceText(to) + ".", {}};

    WalkPath path{{from}, "", {{}}};
    const auto pass = [&](vec2 at, vec2 middle, float leeway) {
        if (glm::distance(at, Flat(path.points.back())) <= touching || glm::distance(at, Flat(to)) <= touching)
            return;
        path.points.push_back(OnGround(at));
        const bool isAround = glm::distance(at, middle) <= leeway; // not where a wide way turns into a narrow one
        path.leeways.push_back(isAround ? WalkPath::Leeway{middle - at, leeway} : WalkPath::Leeway{});
    };
    const auto passInLane = [&](const Leg& leg, float along) {
        pass(leg.InLane(along, lane), leg.from + leg.direction * along, leg.Leeway());
    };
    if (!legs.empty())
    {
        const Leg &first = legs.front(), &last = legs.back();
        if (!start.isOnWay || first.IsWorthALane())
            passInLane(first, start.isOnWay ? merging : 0);
        for (size_t i = 1; i < legs.size(); ++i)
            pass(legs[i - 1].Corner(legs[i], lane), legs[i].from, std::min(legs[i - 1].Leeway(), legs[i].Leeway()));
        if (!goal.isOnWay || last.IsWorthALane())
            passInLane(last, last.length - (goal.isOnWay ? merging : 0));
    }
    path.points.push_back(to);
    path.leeways.emplace_back();
    return path;
}

vec3 NavigationGraph::RandomPoint(Random& random, float minWidth) const
{
    const auto area = [minWidth](const Edge& edge) {
        return 2 * edge.halfWidth >= minWidth ? edge.length * edge.halfWidth : 0;
    };
    double total = 0;
    for (const Edge& edge : _edges)
        total += area(edge);
    double left = random.Number(0, total);
    for (const Edge& edge : _edges)
        if ((left -= area(edge)) < 0)
        {
            const float reach = std::max(edge.halfWidth - elbowRoom, 0.f);
            const auto along = static_cast<float>(random.Number(0, edge.length));
            const auto aside = static_cast<float>(random.Number(-reach, reach));
            return OnGround(edge.start + edge.direction * along + RightOf(edge.direction) * aside);
        }
    return vec3(0);
}
} // namespace Quendel
