/*
 * Shows and hides the lesson's two arrows, one over the screens and one over the campus. For the
 * first, an object is found by its name and handed to the service, which follows it. For the
 * second, the step works out a fixed point in the world on entering, and finishes through a
 * callback that the service runs later. The steps keep no record of which arrow is visible; that
 * is left to the services.
 */
#include "engine/data/Log.h"
#include "engine/objects/Scenes.h"
#include "screens/tutorial/Pointers.h"
#include "screens/tutorial/TutorialAction.h"
#include "world/zones/ZoneController.h"
#include "world/zones/ZoneView.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
namespace
{
class ShowScreenPointerOverElement : public TutorialAction
{
    void Describe(Fields& fields) override { fields("ElementName", _elementName)("Offset", _offset); }
    void Inject(Container& container) override { container.Fill(_scenes, _screenPointerService); }
    void Do() override
    {
        // If the name isn't found, an arrow that is already visible stays with its former target.
        if (GameObject* found = _scenes->Root().FindNamed(Read(_elementName)))
            _screenPointerService->ShowScreenPointer(*found, _offset);
        else
            LogError("Unable to find object with name " + Read(_elementName));
    }

    Scenes* _scenes = nullptr;
    ScreenPointerService* _screenPointerService = nullptr;
    GraphValue<std::string> _elementName;
    vec2 _offset{0};
};
const RegisteredStep<ShowScreenPointerOverElement> showScreenPointerOverElement;

const RegisteredStep<TutorialCall<ScreenPointerService, &ScreenPointerService::HideScreenPointer>> hideScreenPointer(
    "HideScreenPointer");

/// These finish when the pointer has come, or gone.
class WorldPointerAction : public Step
{
protected:
    void Describe(Fields& fields) override { fields("Offset", _offset); }
    void Inject(Container& container) override { container.Fill(_worldPointerService); }
    // The offset is added in world space, before the camera turns the point into a place on the
    // screen.
    void ShowAt(vec3 place, float scaleFactor)
    {
        _worldPointerService->ShowWorldPointer(place + Read(_offset), Callback([this] { Finish(); }), scaleFactor);
    }

    WorldPointerService* _worldPointerService = nullptr;

private:
    GraphValue<vec3> _offset;
};

class ShowWorldPointerOverElement : public WorldPointerAction
{
    void Describe(Fields& fields) override
    {
        WorldPointerAction::Describe(fields);
        fields("SceneElement", _sceneElement);
    }
    // The position is taken once, on entering: the arrow doesn't follow an object that moves
    // afterwards.
    void OnEnter() override { ShowAt(Read(_sceneElement)->transform.WorldPosition(), 1); }

    GraphValue<Ref<GameObject>> _sceneElement;
};
const RegisteredStep<ShowWorldPointerOverElement> showWorldPointerOverElement;

class ShowWorldPointerOverZone : public WorldPointerAction
{
    void Describe(Fields& fields) override
    {
        WorldPointerAction::Describe(fields);
        fields("ZoneId", _zoneId)("ScaleFactor", _scaleFactor);
    }
    void Inject(Container& container) override
    {
        // ShowAt needs the pointer service that the base class fills in, so its Inject has to run
        // as well.
        WorldPointerAction::Inject(container);
        container.Fill(_zonesSystem);
    }
    void OnEnter() override
    {
        // The zone must exist and have a view, as both are used unchecked. Its zoom point is
        // preferred, and its own position is the fallback.
        const ZoneView& view = *_zonesSystem->Find(Read(_zoneId))->BaseView();
        ShowAt(view.ZoomPoint() ? view.ZoomPoint()->Position() : view.transform.WorldPosition(), Read(_scaleFactor));
    }

    ZonesSystem* _zonesSystem = nullptr;
    GraphValue<std::string> _zoneId;
    GraphValue<float> _scaleFactor{1};
};
const RegisteredStep<ShowWorldPointerOverZone> showWorldPointerOverZone;

class HideWorldPointer : public WorldPointerAction
{
    // Hiding needs no place, so the inherited offset is not offered as a setting.
    void Describe(Fields&) override {}
    void OnEnter() override
    {
        _worldPointerService->HideWorldPointer(Callback([this] { Finish(); }));
    }
};
const RegisteredStep<HideWorldPointer> hideWorldPointer;
} // namespace
} // namespace Quendel
