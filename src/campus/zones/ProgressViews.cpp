/*
 * Shows progress in two ways: a badge with the remaining time over a building site, and a bar over
 * a person at a job. Other code sees just the interfaces, and gets its views from the two pools
 * bound at the end. Building views are made and destroyed one by one, while job views are taken
 * from a shared pool and given back. A building view has to be bound to its zone before it can
 * show a time.
 */
#include "campus/zones/ProgressViews.h"

#include "campus/zones/TavrinZoneController.h"
#include "core-runtime/formats/DurationFormat.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"
#include "engine/look/Effects.h"
#include "engine/objects/Pool.h"
#include "engine/objects/Scenes.h"
#include "engine/time/Tweens.h"

#include <cmath>

namespace Quendel
{
namespace
{
class TavrinZoneBuildJobView : public Component, public IZoneBuildJobView
{
    void Describe(Fields& fields) override { fields("badge", _badge)("timeLabel", _timeLabel); }

    // Must run before ShowRemainingTime, which uses `_durations`. If the zone has no view of the
    // campus kind, the badge isn't moved.
    void BindTo(ZoneController& zone) override
    {
        zone.Services().Fill(_durations); // it was made outside the game's scene
        if (const auto* view = dynamic_cast<const TavrinZoneView*>(zone.BaseView()))
        {
            object.SetParent(view->object); // so that it goes with the city
            transform.SetWorldPosition(view->BuildIndicatorPosition());
            transform.SetScale(vec3(view->BuildIndicatorScale()));
        }
    }

    void ShowProgress(float progress) override { _badge->SetProgress(progress); }

    void ShowRemainingTime(float seconds) override
    {
        // Rounds up and writes the text just when the whole second changes: 2.9 and 2.3 both show
        // 3, so the second call leaves the label alone.
        if (const float whole = std::ceil(seconds); std::exchange(_shownSeconds, whole) != whole)
            _timeLabel->SetText(_durations->ToShortReadableTime(whole, 3));
    }

    Ref<ProgressBadge> _badge;
    Ref<Text> _timeLabel;
    DurationFormat* _durations = nullptr;
    // No time left rounds up to -1, so the first call writes the label even at 0 seconds.
    float _shownSeconds = -1;
};

/// Constructions are few, so each gets a new view.
class TavrinZoneBuildJobViewsPool : public Service, public IZoneBuildJobViewsPool
{
    void Inject(Container& container) override { container.Fill(_scenes); }
    IZoneBuildJobView& Spawn() override { return _scenes->Root().Make<TavrinZoneBuildJobView>(); }
    // The cast holds for views that Spawn of this pool has made, and for no others.
    void Despawn(IZoneBuildJobView& view) override { static_cast<TavrinZoneBuildJobView&>(view).object.Destroy(); }

    Scenes* _scenes = nullptr;
};

class TavrinTimedJobView : public Component, public ITimedJobView
{
    void Describe(Fields& fields) override { fields("container", _container)("fill", _fill); }
    void Inject(Container& container) override { container.Fill(_tweens); }

    vec3 Position() const override { return transform.WorldPosition(); }
    void SetPosition(const vec3& position) override { transform.SetWorldPosition(position); }
    void ShowProgress(float progress) override { _fill->SetValue(progress); }

    void ShowStart() override
    {
        ShowProgress(0);
        _container->transform.SetScale(vec3(0));
        ScaleTo(1, Ease::OutBack);
    }

    // Fills the bar and shrinks the view away, but doesn't give it back: that takes a call of
    // Despawn.
    void ShowFinish() override
    {
        ShowProgress(1);
        ScaleTo(0, Ease::InBack);
    }

    void ScaleTo(float scale, Ease ease)
    {
        // A start may still be growing when the finish comes; without the kill both tweens would
        // scale the container.
        _scaling.Kill();
        _scaling = _tweens->Scale(*_container, vec3(scale), 0.2f).SetEase(ease, 1.7f);
    }

    Ref<GameObject> _container;
    Ref<Bar> _fill;
    Tweens* _tweens = nullptr;
    Tween _scaling;
};

class TavrinTimedJobViewsPool : public Service, public ITimedJobViewsPool
{
public:
    // The holder is made at the first Spawn, so a pool that was never used has nothing to destroy.
    ~TavrinTimedJobViewsPool() override
    {
        if (_holder)
            _holder->Destroy();
    }

private:
    void Inject(Container& container) override { container.Fill(_scenes); }

    ITimedJobView& Spawn() override
    {
        // Made late, and once: all job views share this holder and the pool built on it.
        if (!_holder)
        {
            _holder = &_scenes->Root().AddChild("TimedJobViews");
            _views = Pool<TavrinTimedJobView>(*_holder);
        }
        return _views.Take();
    }

    // Nothing is reset here: ShowStart sets the fill and the scale to 0 for the next job.
    void Despawn(ITimedJobView& view) override { _views.Return(static_cast<TavrinTimedJobView&>(view)); }

    Scenes* _scenes = nullptr;
    Ref<GameObject> _holder;
    Pool<TavrinTimedJobView> _views;
};

const Registered<TavrinZoneBuildJobView> tavrinZoneBuildJobView;
const Registered<TavrinTimedJobView> tavrinTimedJobView;
} // namespace

void InstallProgressViews(Container& container)
{
    container.Bind<TavrinZoneBuildJobViewsPool, IZoneBuildJobViewsPool>();
    container.Bind<TavrinTimedJobViewsPool, ITimedJobViewsPool>();
}
} // namespace Quendel
