/*
 * Makes the component known to the engine and describes its single field, which the data may leave
 * out.
 */
#include "campus/tutorial/TutorialCollider.h"

#include "campus/zones/TavrinZoneView.h"
#include "engine/objects/GameObject.h"

namespace Quendel
{
const Registered<ZoneTutorialCollider> zoneTutorialCollider;

void ZoneTutorialCollider::Describe(Fields& fields)
{
    fields.Optional("associatedZoneView", associatedZoneView);
}
} // namespace Quendel
