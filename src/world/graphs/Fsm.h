#pragma once

#include "engine/objects/Component.h"
#include "world/graphs/GraphRun.h"

#include <any>

namespace Quendel
{
/// Runs a behaviour graph: `<Fsm graph="zones/Fountain"/>`. It holds only the variables and the present state; the
/// graph itself is shared (GraphLibrary.h shows the file, Step.h how to add a step).
///
/// Graphs on objects below it are its sub-graphs. Ticks and events go to the innermost one that is enabled.
///
/// - Entering a state runs its steps in their order. When all have finished, the event FINISHED follows at once.
/// - An event acts at once, also while nothing ticks. One that a step sends, to whichever graph, is delivered when the
///   step returns; if it leaves the state, the remaining steps don't run. An event without a transition vanishes.
/// - A step that disables its own graph lets the remaining steps run; one that disposes or destroys it doesn't.
///
/// GraphRun.cpp runs the steps by these rules. An event goes from SendEvent through GraphEvents::Deliver to
/// GraphRun::React, which follows it to the next state.
///
/// Its owner calls Initialize, sets variables, calls Enable, then Tick in every frame.
class Fsm : public Component
{
public:
    /// For one that is made in code, before Initialize.
    void SetGraph(std::string graph, bool isManualUpdate);
    /// Finds its sub-graphs, and leaves itself and them disabled.
    void Initialize();
    void Dispose();
    /// To the values in the graph's file, also in its sub-graphs.
    void ResetVariables();
    /// Moves the innermost enabled graph, unless that moves by itself (`isManualUpdate="false"`).
    void Tick(float seconds);
    /// The start state is entered at the next tick or event.
    void Enable();
    /// The same with this state for its start, also if it is enabled already. A missing state is logged.
    void EnableIn(std::string_view state);
    /// Also its sub-graphs. They forget their states.
    void Disable();
    void SendEvent(std::string_view event);
    /// To this very graph, even if one below it is enabled.
    void RaiseEvent(std::string_view event);

    const std::string& Name() const;
    bool IsEnabled() const { return _run != nullptr; }
    /// The name of the first enabled sub-graph, or "Main".
    std::string FsmEnabled() const;
    Fsm* Parent() const { return _parent; }
    /// The outermost graph.
    Fsm& Root();
    /// The graph that ticks and events reach.
    Fsm& Innermost();
    /// Empty while it is in no state.
    std::string_view StateName() const { return _run ? _run->StateName() : ""; }
    /// Grows with every state it enters.
    int64_t StatesEntered() const { return _statesEntered; }

    struct ListedState
    {
        std::string_view id;
        std::vector<std::unique_ptr<Step>> steps; // never entered: they can read the variables, but not finish or send
    };
    /// Its states and their steps in the order of the file, for who asks them something before the graph runs.
    std::vector<ListedState> ListStates();

    /// Whom its steps act for: a person, for instance.
    template <class T>
    void SetReferences(T* controller)
    {
        _controller = Ref<T>(controller);
    }
    /// That of the outermost graph. None unless it was given as just this type.
    template <class T>
    T* Controller()
    {
        const auto* controller = std::any_cast<Ref<T>>(&Root()._controller);
        return controller ? controller->Get() : nullptr;
    }

    // A missing variable is logged.
    void SetFloat(std::string_view name, float value) { Set(name, value); }
    void SetInt(std::string_view name, int value) { Set(name, value); }
    void SetString(std::string_view name, std::string value) { Set(name, std::move(value)); }
    void SetBool(std::string_view name, bool value) { Set(name, value); }
    float GetFloat(std::string_view name) const { return std::get<float>(Get(name, 0.f)); }
    int GetInt(std::string_view name) const { return std::get<int>(Get(name, 0)); }
    std::string GetString(std::string_view name) const { return std::get<std::string>(Get(name, std::string())); }
    bool GetBool(std::string_view name) const { return std::get<bool>(Get(name, false)); }
    // In this graph and all below it.
    void SetGlobalFloat(std::string_view name, float value) { SetGlobal(name, value); }
    void SetGlobalInt(std::string_view name, int value) { SetGlobal(name, value); }
    void SetGlobalString(std::string_view name, std::string value) { SetGlobal(name, std::move(value)); }
    void SetGlobalBool(std::string_view name, bool value) { SetGlobal(name, value); }
    // A missing variable is ignored.
    void SetVector3(std::string_view name, vec3 value) { TrySet(name, value); }
    void SetQuaternion(std::string_view name, quat value) { TrySet(name, value); }
    void SetGameObject(std::string_view name, GameObject* value) { TrySet(name, Ref<GameObject>(value)); }

protected:
    void Describe(Fields& fields) override;
    void Inject(Container& container) override;
    virtual void InitializeInternal() {}
    virtual void DisposeInternal() {}

    /// Makes an initialised sub-graph on a new child object. It moves as this one does.
    Fsm& AddSubFsm(const std::string& name, const std::string& graph);

    GraphLibrary* _library = nullptr;

private:
    friend class GraphEvents;
    friend class GraphRun;
    friend class Step;

    void OnEnable() override;
    void OnDestroy() override;
    Routine AdvanceEachFrame();
    bool LoadGraph();
    void TakeStartValues();
    void FindChildren();
    void Begin(std::shared_ptr<GraphRun> run);
    void Advance(float seconds);

    bool TrySet(std::string_view name, const GraphVariable& value);
    void Set(std::string_view name, const GraphVariable& value);
    void SetGlobal(std::string_view name, const GraphVariable& value);
    GraphVariable Get(std::string_view name, const GraphVariable& fallback) const;
    void LogMissing(std::string_view name) const;

    std::string _graph;
    bool _isManualUpdate = true;
    const GraphDefinition* _definition = nullptr;
    std::vector<GraphVariable> _variables;
    std::any _controller;

    std::shared_ptr<GraphRun> _run; // while it is enabled
    int64_t _statesEntered = 0;
    int _disposals = 0;
    /// Of the whole tree, in its outermost graph, until the next tick: a callback of theirs may be running.
    std::vector<std::unique_ptr<Step>> _endedSteps;

    Ref<Fsm> _parent;
    std::vector<Ref<Fsm>> _children; // at any depth
    Ref<Fsm> _enabledChild;
};

/// A graph whose sub-graphs are loaded when they are first needed: `folderPath="student" prefix="Student_"` finds the
/// sub-graph Eat as the graph "student/Student_Eat".
class AsyncLoadedFsm : public Fsm
{
public:
    /// Leaves the others enabled: a sub-graph hands back by disabling itself. A missing one is logged.
    void EnableSubFsm(std::string_view name);
    bool HasSubFsm(std::string_view name) const;

protected:
    void Describe(Fields& fields) override;
    const std::string& Prefix() const { return _prefix; }

private:
    std::string PathOf(std::string_view name) const;
    Fsm* LoadSubFsm(std::string_view name);

    std::string _folderPath;
    std::string _prefix;
};
} // namespace Quendel
