#pragma once

#include "engine/objects/Component.h"
#include "world/city/CitySystem.h"

namespace Quendel
{
/// The places of a campus's scene that belong to no zone. Its object is tagged "CityView".
class CityView : public Component, public ICityView
{
public:
    /// Where the camera looks when the campus opens, and how close.
    GameObject& ZoomPoint() const { return *_zoomPoint; }
    float Zoom() const { return _zoom; }
    GameObject& VipPoint() const { return *_vipPoint; }

    /// Those below its object.
    std::vector<ITimeScheduled*> TimeScheduledElements() const override;
    void SetupCameraBounds() override;
    /// After a way of the scene has changed.
    void RefreshPathfinding();

private:
    void Describe(Fields& fields) override;

    Ref<GameObject> _zoomPoint;
    float _zoom = 0.5f;
    Ref<GameObject> _vipPoint;
};
} // namespace Quendel
