#pragma once

#include "engine/objects/Component.h"
#include "engine/time/Tweens.h"

namespace Quendel
{
class Text;

/// The sign at a canteen that counts its meals.
class ConsumableView : public Component
{
public:
    /// The number jumps a little.
    void RefreshQuantity(int quantity);

private:
    void Describe(Fields& fields) override;
    void Inject(Container& container) override;

    Tweens* _tweens = nullptr;
    Ref<Text> _amountLabel;
    Tween _jump;
};
} // namespace Quendel
