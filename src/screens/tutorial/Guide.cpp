#include "campus/tutorial/InputService.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/FilteredInputModule.h"
#include "engine/canvas/Selectable.h"
#include "engine/look/Camera.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Physics.h"
#include "screens/tutorial/DialogSteps.h"
#include "screens/tutorial/Pointers.h"
#include "ui/menus/UISystem.h"
#include "world/camera/CameraService.h"
#include "world/graphs/Fsm.h"

namespace Quendel
{
namespace
{
/// Says its line, if it has one. Then it points at what the player is to tap, a button or something on the campus, and
/// lets nothing else be touched until the state is left. The state says which event of the game it waits for:
///
///     <State id="Build">
///       <Guide MessageKey="BUILD_CLASS_4_BUILD" ElementName="$BUILD_BUTTON"/>
///       <On event="ZONE_BUILD_START/T_LIBRARY" to="Next"/>
///     </State>
///
/// It also sends TAPPED at each tap there. While something covers its target, the player may deal with that first: it
/// points at the way out of a menu that lies over its button. When the target has been gone for long, or taps on it
/// lead nowhere, it sends LOST.
class Guide : public DialogAction
{
    static constexpr float SECONDS_BETWEEN_LOOKS = 0.1f;
    static constexpr float SECONDS_UNTIL_FREE = 1.5f;
    static constexpr float SECONDS_UNTIL_INSTEAD = 6;
    static constexpr float SECONDS_UNTIL_LOST = 20, SECONDS_UNTIL_LOST_BEHIND = 120;
    static constexpr int TAPS_UNTIL_LOST = 6;
    static constexpr float SECONDS_TO_CENTER = 0.5f;

    void Describe(Fields& fields) override
    {
        DialogAction::Describe(fields);
        fields("ElementName", _elementName)("Offset", _offset)("Instead", _instead)("Free", _isFree);
    }

    void Inject(Container& container) override
    {
        DialogAction::Inject(container);
        container.Fill(_canvases, _physics, _scenes, _screenPointer, _screens, _uiSystem, _worldPointer);
    }

    void OnEnter() override
    {
        if (Read(_messageKey).empty())
            return Begin();
        _isSpeaking = true;
        Speak(Callback([this] { _dialogService->HideDialog(Callback([this] { Begin(); })); }));
    }

    void Begin()
    {
        _isSpeaking = false;
        _isGuiding = true;
        _cameraService->Lock();
        if (_isFree)
            _inputService->UnlockInput();
        else
            LockInput();
    }

    void OnUpdate(float seconds) override
    {
        if (!_isGuiding || (_untilNextLook -= seconds) > 0)
            return;
        _untilNextLook = SECONDS_BETWEEN_LOOKS;
        Look();
    }

    void OnExit() override
    {
        if (Graph().object.IsDestroyed()) // and so are the screens
            return;
        if (_isSpeaking)
            _dialogService->HideDialog();
        HidePointer();
    }

    void Look()
    {
        GameObject* target = _secondsWithout == 0 && _target && CanBeTapped(*_target) ? _target.Get() : FindTarget();
        if (!target)
            BringIntoView();
        _secondsWithout = target ? 0 : _secondsWithout + SECONDS_BETWEEN_LOOKS;
        const bool isMissed = _secondsWithout >= SECONDS_UNTIL_FREE;
        if (isMissed)
            target = FindWayOut();
        if (target != _target.Get())
            PointAt(target);
        if (_isFree)
            return;
        if (!isMissed)
            LockInput();
        else if (_screens->clickableObject == Read(_elementName))
            _inputService->UnlockInput();
        if (_secondsWithout > (_hidden ? SECONDS_UNTIL_LOST_BEHIND : SECONDS_UNTIL_LOST))
            Send("LOST");
    }

    void LockInput()
    {
        if (_screens->clickableObject == Read(_elementName))
            return;
        _inputService->LockInput(Read(_elementName));
        _screens->onTouchHandled.Call(this, [this] { Send(++_taps < TAPS_UNTIL_LOST ? "TAPPED" : "LOST"); });
    }

    GameObject* FindTarget()
    {
        _hidden = nullptr;
        GameObject* found = FindNamed(Read(_elementName));
        if (!found && _secondsWithout > SECONDS_UNTIL_INSTEAD && !Read(_instead).empty())
            found = FindNamed(Read(_instead));
        return found;
    }

    GameObject* FindWayOut()
    {
        const Menu* menu = _uiSystem->TopMostMenu();
        const bool isOverButton = menu && _hidden && _hidden->Find<RectTransform>() && !_hidden->IsBelow(menu->object);
        Button* way = isOverButton ? menu->CloseButton() : nullptr;
        return way && CanBeTapped(way->object) ? &way->object : nullptr;
    }

    GameObject* FindNamed(const std::string& name)
    {
        for (GameObject* object : _scenes->Root().Tree())
            if (object->name == name && ReactsToTaps(*object))
            {
                if (IsWithinReach(*object))
                    return object;
                _hidden = object;
            }
        return nullptr;
    }

    bool CanBeTapped(GameObject& object) const { return ReactsToTaps(object) && IsWithinReach(object); }

    static bool ReactsToTaps(GameObject& object)
    {
        const auto* control = object.Find<Selectable>();
        return object.IsActive() && (control ? control->IsInteractable() : object.Find<Collider>() != nullptr);
    }

    /// Nothing lies over it.
    bool IsWithinReach(GameObject& object) const
    {
        if (auto* rect = object.Find<RectTransform>())
        {
            const auto corners = rect->WorldCorners();
            const GameObject* hit = _canvases->Raycast((corners[0] + corners[2]) / 2.0f);
            return hit && hit->IsBelow(object);
        }
        const auto& onCampus = object.Get<Collider>();
        const Camera& camera = _cameraService->GetCamera();
        const auto hit =
            _physics->Raycast(camera.ScreenPointToRay(vec2(camera.WorldToScreenPoint(TopOf(onCampus)))), object.layer);
        return IsInView(onCampus) && hit && hit->collider->object.IsBelow(object);
    }

    bool IsInView(const Collider& onCampus) const
    {
        const Camera& camera = _cameraService->GetCamera();
        const vec3 top = TopOf(onCampus);
        const vec2 place = vec2(camera.WorldToViewportPoint(top));
        return place == glm::clamp(place, vec2(0), vec2(1)) &&
            !_canvases->IsOverUI(vec2(camera.WorldToScreenPoint(top)));
    }

    /// The player has zoomed, or given the window another shape.
    void BringIntoView()
    {
        const auto* onCampus = _hidden ? _hidden->Find<Collider>() : nullptr;
        if (!onCampus || _uiSystem->TopMostMenu() || IsInView(*onCampus))
            return;
        _cameraService->CenterOn(TopOf(*onCampus), SECONDS_TO_CENTER);
        _untilNextLook = SECONDS_TO_CENTER;
    }

    /// Where the arrow points: a little below the top, so that a tap there hits it.
    static vec3 TopOf(const Collider& collider)
    {
        const Bounds bounds = collider.GetBounds();
        return bounds.center + vec3(0, bounds.extents.y - 0.1f, 0);
    }

    void PointAt(GameObject* target)
    {
        HidePointer();
        _target = target;
        if (!target)
            return;
        if (target->Find<RectTransform>())
            _screenPointer->ShowScreenPointer(*target, _secondsWithout == 0 ? _offset : vec2(0));
        else
            _worldPointer->ShowWorldPointer(TopOf(target->Get<Collider>()), nullptr);
    }

    void HidePointer()
    {
        if (!_target)
            return;
        _target = nullptr;
        _screenPointer->HideScreenPointer();
        _worldPointer->HideWorldPointer(nullptr);
    }

    Canvases* _canvases = nullptr;
    Physics* _physics = nullptr;
    Scenes* _scenes = nullptr;
    ScreenPointerService* _screenPointer = nullptr;
    FilteredInputModule* _screens = nullptr;
    UISystem* _uiSystem = nullptr;
    WorldPointerService* _worldPointer = nullptr;

    GraphValue<std::string> _elementName;
    vec2 _offset{0}; // of the arrow on its target
    GraphValue<std::string> _instead; // pointed at when the first has been missing for some seconds
    bool _isFree = false; // only points

    bool _isSpeaking = false;
    bool _isGuiding = false;
    float _untilNextLook = SECONDS_BETWEEN_LOOKS; // a menu may be about to leave
    float _secondsWithout = 0;
    Ref<GameObject> _hidden; // what would take the tap, if nothing lay over it
    int _taps = 0;
    Ref<GameObject> _target;
};
const RegisteredStep<Guide> guide;
} // namespace
} // namespace Quendel
