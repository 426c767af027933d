/*
 * Writes a number to a label and makes it jump: the label is enlarged at once, then a tween
 * shrinks it back.
 */
#include "campus/zones/ConsumableView.h"

#include "engine/canvas/Text.h"
#include "engine/objects/GameObject.h"

namespace Quendel
{
const Registered<ConsumableView> consumableView;

void ConsumableView::Describe(Fields& fields)
{
    fields("amountLabel", _amountLabel);
}

void ConsumableView::Inject(Container& container)
{
    container.Fill(_tweens);
}

void ConsumableView::RefreshQuantity(int quantity)
{
    _amountLabel->SetText(std::to_string(quantity));
    // Ends a jump still under way, so that two tweens don't scale the label at once.
    _jump.Complete();
    _amountLabel->transform.SetScale(vec3(1.2f));
    _jump = _tweens->Scale(_amountLabel->object, vec3(1), 0.25f);
}
} // namespace Quendel
