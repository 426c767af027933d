#include "engine/canvas/WorldLabel.h"

#include "engine/look/Camera.h"
#include "engine/look/Stage.h"

namespace Quendel
{
const Registered<WorldLabel> worldLabel;

void WorldLabel::Describe(Fields& fields)
{
    Canvas::Describe(fields);
    fields("hiddenByRoofs", _hiddenByRoofs);
}

void WorldLabel::Inject(Container& container)
{
    Canvas::Inject(container);
    _stage = &container.Get<Stage>();
}

vec2 WorldLabel::Pin() const
{
    const vec2 outOfSight(-1e5f);
    const Camera* camera = _stage->MainCamera();
    const vec3 place = transform.WorldPosition();
    if (!camera || (_hiddenByRoofs && _stage->IsHiddenByRoof(place, camera->transform.WorldPosition())))
        return outOfSight;
    const vec3 seen = camera->WorldToScreenPoint(place);
    return seen.z > 0 ? vec2(seen) : outOfSight;
}
} // namespace Quendel
