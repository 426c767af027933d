#include "campus-modules/city/CityView.h"

#include "core-runtime/time/TimeService.h"
#include "engine/GameObject.h"

namespace Quendel
{
const Registered<CityView> cityView;

void CityView::Describe(Fields& fields)
{
    fields("zoomPoint", _zoomPoint)("zoom", _zoom)("vipPoint", _vipPoint);
}

std::vector<ITimeScheduled*> CityView::TimeScheduledElements() const
{
    return object.FindAll<ITimeScheduled>(Which::All);
}
} // namespace Quendel
