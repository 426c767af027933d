#pragma once

#include "engine/data/Math.h"

#include <string>
#include <vector>

namespace Quendel
{
class Random;

/// The answer to a path request: from the exact start to the exact goal, or why there is no way.
struct WalkPath
{
    /// A circle into which one may stray without leaving the way. Seen from above, and from the point of the path.
    struct Leeway
    {
        vec2 middle{0};
        float radius = 0; // metres
    };

    std::vector<vec3> points;
    std::string error;
    std::vector<Leeway> leeways; // one for each point

    bool Failed() const { return !error.empty(); }
};

/// Where one can walk, seen from above: a `vec2` here is x and z of the world.
///
/// Ways are joined wherever they cross or touch. A place beside them, such as a seat, is reached in a straight line
/// from the nearest way on its own floor, which is what keeps people from walking through walls.
class NavigationGraph
{
public:
    struct Way
    {
        vec2 from{0};
        vec2 to{0};
        float width = 1;
    };
    /// A room or a lawn: a rectangle without walls inside.
    struct Floor
    {
        vec2 centre{0};
        vec2 size{0};
        vec2 across{1, 0}; // the direction in which `size.x` is measured

        bool Contains(vec2 at) const;
    };

    NavigationGraph() = default;
    NavigationGraph(const std::vector<Way>& ways, std::vector<Floor> floors);

    /// The shortest way, on its right-hand side: `lane` 0 is next to the middle, 1 next to the edge.
    /// The goal must be walkable. The start may be anywhere, so that a stray walker finds back.
    WalkPath FindPath(vec3 from, vec3 to, float lane = 0) const;
    bool IsWalkable(vec3 at) const;
    /// A point on the ways that are at least so wide; every square metre is as likely. The origin if there is none.
    vec3 RandomPoint(Random& random, float minWidth = 0) const;
    size_t NodeCount() const { return _nodes.size(); }

private:
    struct Edge
    {
        int from, to;
        vec2 start, direction;
        float length, halfWidth;
    };
    struct Link
    {
        int node, edge;
        float length;
    };
    struct Node
    {
        vec2 at;
        std::vector<Link> links;
    };
    /// Where a place meets the ways.
    struct Junction
    {
        int edge = -1;
        vec2 at{0};
        const Floor* floor = nullptr;
        bool isOnWay = false;
        bool isWalkable = false;
    };
    struct Visit
    {
        unsigned search = 0;
        float distance = 0;
        int cameBy = -1; // an edge
    };
    struct Leg;

    void AddEdge(int from, int to, float width);
    Junction Join(vec2 at) const;
    int Search(const Junction& start, const Junction& goal) const;
    bool FindLegs(const Junction& start, const Junction& goal, std::vector<Leg>& legs) const;

    std::vector<Node> _nodes;
    std::vector<Edge> _edges;
    std::vector<Floor> _floors; // the smallest first: a room before the hall around it

    // Kept from search to search, so that none has to clear or allocate them.
    mutable std::vector<Visit> _visits;
    mutable std::vector<std::pair<float, int>> _open;
    mutable unsigned _searches = 0;
};
} // namespace Quendel
