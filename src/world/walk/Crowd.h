#pragma once

#include "engine/data/Math.h"

#include <vector>

namespace Quendel
{
/// Somebody among others, seen from above: a `vec2` is x and z of the world.
struct CrowdMember
{
    int handle = 0;
    vec2 at{0};
    vec2 heading{0};
    float speed = 0; // with nobody in the way; 0 if it stands
    float lastPace = 1;

    // What GiveWay answers.
    float pace = 1; // the part of its speed at which it should walk; never 0, so no two wait for each other
    float sidestep = 0; // from -1, hard to the left, to 1
    vec2 push{0}; // away from those whom it all but touches, in metres
};

/// For the picture only. Whoever is about to come closer than `personalSpace` to somebody steps aside, and slows down
/// if the other will be in front. So of two who cross, the later one lets the earlier pass. It reorders the members.
void GiveWay(std::vector<CrowdMember>& crowd, float personalSpace);
} // namespace Quendel
