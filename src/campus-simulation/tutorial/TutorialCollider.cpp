#include "campus-simulation/tutorial/TutorialCollider.h"

#include "campus-modules/zones/TavrinZoneView.h"
#include "engine/GameObject.h"

namespace Quendel
{
const Registered<ZoneTutorialCollider> zoneTutorialCollider;

void ZoneTutorialCollider::Describe(Fields& fields)
{
    fields.Optional("associatedZoneView", associatedZoneView);
}
} // namespace Quendel
