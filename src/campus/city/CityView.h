#pragma once

#include "engine/objects/Component.h"
#include "world/city/CitySystem.h"

namespace Quendel
{
/// The places of a campus's scene that belong to no zone. Its object is tagged "CityView".
class CityView : public Component, public ICityView
{
public:
    /// Those below its object.
    std::vector<ITimeScheduled*> TimeScheduledElements() const override;
    void SetupCameraBounds() override;

private:
    void Describe(Fields& fields) override;

    Ref<GameObject> _zoomPoint; // where the camera looks when the campus opens
    float _zoom = 0.5f;
};
} // namespace Quendel
