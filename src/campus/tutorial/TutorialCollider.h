#pragma once

#include "engine/objects/Component.h"

namespace Quendel
{
class TavrinZoneView;

/// A tap on the collider of its object counts as a tap on a zone, so that a lesson can offer a larger target:
///
///     <ZoneTutorialCollider with="BoxCollider" layer="Gameplay" size="30 9 20" associatedZoneView="T_LIBRARY"/>
class ZoneTutorialCollider : public Component
{
public:
    /// May be none.
    Ref<TavrinZoneView> associatedZoneView;

private:
    void Describe(Fields& fields) override;
};
} // namespace Quendel
