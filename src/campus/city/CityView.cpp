/*
 * Aims the camera at the campus's zoom point and gathers the time-scheduled components below its
 * object.
 */
#include "campus/city/CityView.h"

#include "core-runtime/time/TimeService.h"
#include "world/camera/CameraService.h"

namespace Quendel
{
const Registered<CityView> cityView;

void CityView::Describe(Fields& fields)
{
    fields("zoomPoint", _zoomPoint)("zoom", _zoom);
}

void CityView::SetupCameraBounds()
{
    // Where no camera service is found, the call does nothing.
    if (auto* camera = object.Services().Find<CameraService>())
        camera->CenterOnPoint(_zoomPoint->transform.WorldPosition(), _zoom, 0.5f);
}

std::vector<ITimeScheduled*> CityView::TimeScheduledElements() const
{
    return object.FindAll<ITimeScheduled>(Which::All);
}
} // namespace Quendel
