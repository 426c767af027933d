/*
 * Puts a progress badge over a zone under construction. The pool makes a view under the scene
 * root, BindTo moves it to its zone, and Despawn destroys it.
 */
#include "campus/zones/ZoneBuildJobView.h"

#include "campus/zones/TavrinZoneController.h"
#include "engine/look/Effects.h"
#include "engine/objects/Scenes.h"

namespace Quendel
{
const Registered<TavrinZoneBuildJobView> tavrinZoneBuildJobView;

void TavrinZoneBuildJobView::Describe(Fields& fields)
{
    fields("badge", _badge);
}

void TavrinZoneBuildJobView::BindTo(ZoneController& zone)
{
    if (const auto* view = dynamic_cast<const TavrinZoneView*>(zone.BaseView()))
    {
        // The scale is relative to the parent, so the parent comes first.
        object.SetParent(view->object); // so that it goes with the city
        transform.SetWorldPosition(view->BuildIndicatorPosition());
        transform.SetScale(vec3(view->BuildIndicatorScale()));
    }
}

void TavrinZoneBuildJobView::ShowProgress(float progress)
{
    _badge->SetProgress(progress);
}

void TavrinZoneBuildJobViewsPool::Inject(Container& container)
{
    container.Fill(_scenes);
}

IZoneBuildJobView& TavrinZoneBuildJobViewsPool::Spawn()
{
    return _scenes->Root().Make<TavrinZoneBuildJobView>();
}

void TavrinZoneBuildJobViewsPool::Despawn(IZoneBuildJobView& view)
{
    // The cast is unchecked: pass only views from Spawn, and don't use them afterwards.
    static_cast<TavrinZoneBuildJobView&>(view).object.Destroy();
}
} // namespace Quendel
