#pragma once

#include "engine/canvas/RectTransform.h"

namespace Quendel
{
struct AvatarStaticModel;

/// Somebody's portrait. It stands on an Icon: `<AvatarVisualWidget id="avatar" size="120"/>`
class AvatarVisualWidget : public UIComponent
{
public:
    /// None leaves it as it is.
    void SetData(const AvatarStaticModel* model);
};

/// The name that goes with this look and number, in the player's language. Without a look it is a man's.
std::string PersonName(Component& asking, const AvatarStaticModel* avatar, int nameId);
} // namespace Quendel
