#include "engine/look/Effects.h"

#include "engine/look/Stage.h"
#include "engine/objects/GameObject.h"
#include "engine/time/Frames.h"

namespace Quendel
{
namespace
{
const Registered<Particles> particles;
const Registered<ProgressBadge> progressBadge;
} // namespace

void Particles::Describe(Fields& fields)
{
    fields("count", count)("seconds", seconds)("speed", speed)("gravity", gravity);
    fields("size", size)("radius", radius)("colors", colors)("loops", loops);
}

void Particles::Inject(Container& container)
{
    _frames = &container.Get<Frames>();
    container.Get<Stage>().particles.Add(*this);
}

void Particles::Play()
{
    _startedAt = _frames->Seconds();
    _stopped = false;
}

double Particles::Age() const
{
    return _frames->Seconds() - _startedAt;
}

void ProgressBadge::Describe(Fields& fields)
{
    fields("progress", _progress);
}

void ProgressBadge::Inject(Container& container)
{
    container.Get<Stage>().badges.Add(*this);
}
} // namespace Quendel
