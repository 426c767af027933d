/*
 * Works out how walkers avoid each other. GiveWay sorts the crowd so that near members lie close
 * together, then lets both members of a pair react through Avoid. The answers gather over the
 * neighbours: pace takes the smallest, sidestep and push add up. They must therefore start at
 * their defaults.
 */
#include "world/walk/Crowd.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
namespace
{
constexpr float sight = 3; // metres
constexpr float elbows = 1.2f; // metres: nobody likes another within them
constexpr float foresight = 0.7f; // seconds
constexpr float slowestPace = 0.15f;
constexpr int mostNeighbours = 12; // keeps a crush cheap

/// The crowd is sorted along a diagonal, since paths mostly run along the axes.
float Rank(const CrowdMember& member)
{
    // The factor makes this a true projection, so two ranks never differ by more than the distance
    // between the members: (3, 4) is 5 from the origin and ranks 4.95. The search in GiveWay may
    // thus stop at `sight`.
    return (member.at.x + member.at.y) * 0.7071f;
}

void Avoid(CrowdMember& walker, const CrowdMember& other, float personalSpace)
{
    if (walker.speed == 0)
        return;
    const vec2 away = other.at - walker.at;
    if (const float distance = glm::length(away); distance < elbows)
    {
        // Two on the same spot have no direction apart. The handles send the lower one to -x and
        // the other to +x.
        const vec2 anywhere(walker.handle < other.handle ? 1 : -1, 0);
        walker.push -= (distance > 0.01f ? away / distance : anywhere) * (elbows - distance);
    }
    const vec2 closing = walker.heading * walker.speed - other.heading * (other.speed * other.lastPace);
    // The time until they are nearest, 0 if they part. The 0.01 avoids a division by zero when
    // both move alike.
    const float seconds = std::clamp(glm::dot(away, closing) / (glm::dot(closing, closing) + 0.01f), 0.f, foresight);
    const vec2 closest = away - closing * seconds;
    if (glm::dot(closest, closest) >= personalSpace * personalSpace)
        return;

    // Full from two thirds of the personal space inwards; at five sixths it is 0.5.
    const float urge = std::min(3 * (1 - glm::length(closest) / personalSpace), 1.f);
    const float toTheRight = walker.heading.x * closest.y - walker.heading.y * closest.x;
    // Straight ahead counts as left, so two who meet head-on both step to their own right and
    // pass.
    walker.sidestep = std::clamp(walker.sidestep + (toTheRight > 0 ? -urge : urge), -1.f, 1.f);

    const bool isOncoming = glm::dot(walker.heading, other.heading) < -0.7f;
    if (other.speed == 0 || isOncoming)
        return; // waiting wouldn't help
    // The sign differs between the two, so one of them slows down and the other goes on. On a tie
    // the higher handle waits.
    const float lead = glm::dot(away, walker.heading + other.heading); // has the other sign for the other
    if (lead > 0 || (lead == 0 && other.handle < walker.handle))
        walker.pace = std::min(walker.pace, glm::mix(1.f, slowestPace, urge));
}
} // namespace

void GiveWay(std::vector<CrowdMember>& crowd, float personalSpace)
{
    std::ranges::sort(crowd, {}, [](const CrowdMember& member) { return std::pair(Rank(member), member.handle); });
    for (auto one = crowd.begin(); one != crowd.end(); ++one)
    {
        const float lastRank = Rank(*one) + sight;
        int neighbours = 0;
        // Looks only at later members, so a pair is met once.
        for (auto other = one + 1; other != crowd.end() && Rank(*other) < lastRank && neighbours < mostNeighbours;
            ++other)
            if (const vec2 away = other->at - one->at;
                glm::dot(away, away) < sight * sight && one->speed + other->speed > 0)
            {
                Avoid(*one, *other, personalSpace);
                Avoid(*other, *one, personalSpace);
                ++neighbours;
            }
    }
}
} // namespace Quendel
