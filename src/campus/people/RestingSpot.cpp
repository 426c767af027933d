/*
 * Registers the resting spot, whose animation is described data while its guest is not.
 */
#include "campus/people/RestingSpot.h"

#include "engine/data/Fields.h"

namespace Quendel
{
const Registered<RestingSpot> restingSpot;

void RestingSpot::Describe(Fields& fields)
{
    fields("animation", animation);
}
} // namespace Quendel
