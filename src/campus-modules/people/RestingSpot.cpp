#include "campus-modules/people/RestingSpot.h"

#include "engine/Fields.h"

namespace Quendel
{
const Registered<RestingSpot> restingSpot;

void RestingSpot::Describe(Fields& fields)
{
    fields("animation", animation);
}
} // namespace Quendel
