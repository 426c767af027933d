#include "engine/look/ModelRenderer.h"

#include "engine/look/Stage.h"
#include "engine/objects/GameObject.h"

namespace Quendel
{
namespace
{
const Registered<ModelRenderer> modelRenderer;
const Registered<Grounds> grounds;
const Registered<Paving> paving;
} // namespace

void ModelRenderer::Describe(Fields& fields)
{
    Renderer::Describe(fields);
    fields("shape", shape)("level", level)("form", form)("tint", tint)("moves", moves);
}

void ModelRenderer::Inject(Container& container)
{
    container.Fill(_shapes);
    container.Get<Stage>().models.Add(*this);
}

void ModelRenderer::Awake()
{
    if (!shape.empty())
        _shapes->Get(shape); // a wrong name shows also in a game that draws nothing
}

void Grounds::Describe(Fields& fields)
{
    fields("layout", layout);
}

void Grounds::Inject(Container& container)
{
    container.Get<Stage>().grounds.Add(*this);
}

void Paving::Describe(Fields& fields)
{
    fields("points", points)("width", width);
}

void Paving::Inject(Container& container)
{
    container.Get<Stage>().pavings.Add(*this);
}
} // namespace Quendel
