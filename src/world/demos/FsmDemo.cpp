/*
 * Passes mouse input as events to a root graph, and supplies the steps with which such graphs act.
 * The controller ticks the root and sends it the clicks; steps read their inputs through
 * GraphValue and call Finish when done. Going down enables the Fsm of a child object, and coming
 * up disables it and sends an event to its parent.
 */
#include "engine/data/Random.h"
#include "engine/look/ModelRenderer.h"
#include "engine/objects/GameObject.h"
#include "engine/platform/Input.h"
#include "world/graphs/Fsm.h"

#include <algorithm>

// The scene FsmDemo: a cube that nested graphs turn and paint. The three mouse buttons lead from graph to graph.
namespace Quendel::FsmDemo
{
class FSMDemoController : public Component
{
    void Describe(Fields& fields) override { fields("fsmObject", _fsmUnit); }
    void Install(Container& container) override { container.Bind<GraphLibrary>(); }
    void Inject(Container& container) override { container.Fill(_input); }

    void Start() override
    {
        // The first Update already ticks the graph, so it is initialized and enabled here.
        _fsmUnit->Initialize();
        _fsmUnit->Enable();
        _fsmUnit->SetGlobalFloat("Speed", 5);
    }

    void Update(float seconds) override
    {
        // Ticked before the clicks are sent, so a click of this frame takes effect after this
        // update at the earliest.
        _fsmUnit->Tick(seconds);
        // Several pointers released in one frame still make a single LeftClick.
        if (std::ranges::count(_input->ThisFrame().pointers, PointerEvent::Up, &PointerEvent::phase) > 0)
            _fsmUnit->SendEvent("LeftClick");
        if (_input->WasPressed(Key::MiddleButton))
            _fsmUnit->SendEvent("MiddleClick");
        if (_input->WasPressed(Key::RightButton))
            _fsmUnit->SendEvent("RightClick");
    }

    Input* _input = nullptr;
    Ref<Fsm> _fsmUnit;
};
const Registered<FSMDemoController> controller;

class CubeStep : public Step
{
protected:
    void Describe(Fields& fields) override { fields("cube", _cube); }
    // The graph has to supply the cube, as the reference is followed without a check.
    GameObject& Cube() const { return *Read(_cube); }

private:
    GraphValue<Ref<GameObject>> _cube;
};

/// Turns the cube by `speed` degrees in every frame, around one of its own axes.
class TurningStep : public CubeStep
{
    virtual vec3 Axis() const = 0;

    void Describe(Fields& fields) override
    {
        // This override replaces the one of CubeStep, so without this call "cube" would not be
        // described.
        CubeStep::Describe(fields);
        fields("speed", _speed);
    }

    // Never finishes by itself: the turning goes on until the graph leaves the state. The elapsed
    // time is ignored, so at a speed of 5 a full turn takes 72 frames.
    void OnUpdate(float) override
    {
        Transform& cube = Cube().transform;
        // Multiplying on the right turns about the cube's own axis, not the world's. Normalizing
        // keeps rounding errors from piling up over many frames.
        cube.SetRotation(glm::normalize(cube.Rotation() * glm::angleAxis(glm::radians(Read(_speed)), Axis())));
    }

    GraphValue<float> _speed;
};

class AnimateHorizontal : public TurningStep
{
    vec3 Axis() const override { return {0, 1, 0}; }
};
const RegisteredStep<AnimateHorizontal> animateHorizontal;

class AnimateVertical : public TurningStep
{
    vec3 Axis() const override { return {1, 0, 0}; }
};
const RegisteredStep<AnimateVertical> animateVertical;

class Reset : public CubeStep
{
    void OnEnter() override
    {
        // Sets the identity outright instead of turning back, so no rounding is left.
        Cube().transform.SetRotation(quat(1, 0, 0, 0));
        Finish();
    }
};
const RegisteredStep<Reset> reset;

class SetRandomMaterialColor : public CubeStep
{
    void Inject(Container& container) override { container.Fill(_random); }

    void OnEnter() override
    {
        const auto part = [this] { return static_cast<float>(_random->Number()); };
        // The parts are drawn anew for each renderer, so a cube of several renderers gets several
        // colors. Alpha stays 1.
        for (ModelRenderer* renderer : Cube().FindAll<ModelRenderer>())
            renderer->tint = Color{part(), part(), part(), 1};
        Finish();
    }

    Random* _random = nullptr;
};
const RegisteredStep<SetRandomMaterialColor> setRandomMaterialColor;

// Steps are found by name, and people's graphs have a GoToChild and a ReturnToParent of their own.

class DemoGoToChild : public Step
{
    void Describe(Fields& fields) override { fields("childObject", _childObject); }

    void OnEnter() override
    {
        // The child object must carry an Fsm. This step finishes at once and does not wait for the
        // child graph.
        Read(_childObject)->Get<Fsm>().Enable();
        Finish();
    }

    GraphValue<Ref<GameObject>> _childObject;
};
const RegisteredStep<DemoGoToChild> goToChild;

class DemoReturnToParent : public Step
{
    void Describe(Fields& fields) override { fields("fsmObject", _fsmObject)("eventToParent", _eventToParent); }

    void OnEnter() override
    {
        Fsm& graph = Read(_fsmObject)->Get<Fsm>();
        // The graph is switched off before its parent hears the event, so the parent reacts with
        // this one already disabled. An outermost graph has no parent, and then the event is
        // dropped.
        graph.Disable();
        if (graph.Parent())
            graph.Parent()->SendEvent(Read(_eventToParent));
        Finish();
    }

    GraphValue<Ref<GameObject>> _fsmObject;
    GraphValue<std::string> _eventToParent;
};
const RegisteredStep<DemoReturnToParent> returnToParent;
} // namespace Quendel::FsmDemo
