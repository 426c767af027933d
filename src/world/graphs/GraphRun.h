#pragma once

#include "world/graphs/GraphLibrary.h"

namespace Quendel
{
/// What a graph does from being enabled until it is disabled: it goes from state to state, and runs their steps.
class GraphRun
{
public:
    using State = GraphDefinition::State;
    /// More of them in one go are taken for an endless loop.
    static constexpr int maxTransitions = 200;

    GraphRun(Fsm& graph, const State& start);
    GraphRun(const GraphRun&) = delete;

    bool HasStarted() const { return _state; }
    std::string_view StateName() const { return _state ? std::string_view(_state->id) : ""; }
    /// One of its steps is at work. When it returns, the run looks by itself at what has changed.
    bool IsBusy() const { return _isBusy; }
    /// Only an event can move it, as with all who walk.
    bool IsIdle() const { return _isIdle; }

    void Start();
    void Advance(float seconds);
    void React(const std::string& event);
    /// Leaves its state; if a step is at work, after that and the remaining ones.
    void End();

private:
    void Follow(const State* next);
    const State* Enter(const State& state);
    const State* UpdateSteps(float seconds);
    void Leave();

    template <class Code>
    void Call(Step& step, Code code);
    const State* AfterNewEvents();
    const State* After(std::string_view event) const;
    bool IsDisposed() const;

    Fsm& _graph;
    const int _disposals; // of the graph, when this began
    const State& _start;
    const State* _state = nullptr;
    std::vector<std::unique_ptr<Step>> _steps; // those of the state that were entered
    std::vector<std::string> _newEvents; // that came while it was busy
    bool _isBusy = false;
    bool _isIdle = false;
    bool _hasEnded = false;
};
} // namespace Quendel
