#include "engine/look/Figure.h"

#include "engine/look/Animator.h"
#include "engine/look/Stage.h"
#include "engine/objects/GameObject.h"

namespace Quendel
{
namespace
{
const Registered<Figure> figure;
}

void Figure::Describe(Fields& fields)
{
    Renderer::Describe(fields);
    fields("outfit", outfit)("seed", seed);
}

void Figure::Inject(Container& container)
{
    container.Get<Stage>().figures.Add(*this);
}

void Figure::OnEnable()
{
    _animator = object.FindAbove<Animator>();
}
} // namespace Quendel
