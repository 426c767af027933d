/*
 * Moves one run of a graph from state to state and runs the steps of the state it is in. Starting,
 * an update and an event each yield a next state or none, and one loop enters states until none
 * follows. While a step's code runs, the run counts as busy: events queue up and an end is only
 * noted, so the step list isn't emptied under the step at work. After a step's enter or update,
 * the queue is read before the next step gets its turn.
 */
#include "world/graphs/GraphRun.h"

#include "engine/data/Log.h"
#include "engine/objects/GameObject.h"
#include "world/graphs/Fsm.h"
#include "world/graphs/GraphEvents.h"

#include <algorithm>
#include <utility>

namespace Quendel
{
namespace
{
constexpr std::string_view finished = "FINISHED";
} // namespace

GraphRun::GraphRun(Fsm& graph, const State& start) : _graph(graph), _disposals(graph._disposals), _start(start) {}

void GraphRun::Start()
{
    Follow(&_start);
}

void GraphRun::Advance(float seconds)
{
    if (!_state)
        Start();
    else if (!_isBusy)
        Follow(UpdateSteps(seconds));
}

void GraphRun::React(const std::string& event)
{
    if (_isBusy)
        _newEvents.push_back(event);
    else
        Follow(After(event));
}

/// Goes from state to state until it rests in one.
void GraphRun::Follow(const State* next)
{
    // The start counts too: 200 states are entered in one go and the 201st is refused, so the run
    // rests in the last one entered.
    for (int transitions = 0; next; next = Enter(*next))
        if (++transitions > maxTransitions)
        {
            LogError("The graph " + _graph._graph + " loops without ever waiting; it was stopped before the state " +
                next->id);
            break;
        }
    // Until its first update, even a step without an OnUpdate of its own counts as needing
    // updates, since only the base OnUpdate clears that.
    _isIdle = std::ranges::none_of(_steps, [](const auto& step) { return step->_needsUpdates && !step->_finished; });
    if (_hasEnded)
        Leave();
}

/// Returns the state that follows at once, if one does.
const GraphRun::State* GraphRun::Enter(const State& state)
{
    Leave();
    // An OnExit may have ended the run, which must then not enter another state.
    if (_hasEnded)
        return nullptr;
    _state = &state;
    ++_graph._statesEntered;
    for (size_t i = 0; i < state.steps.size() && !IsDisposed(); ++i)
    {
        Step& step = *_steps.emplace_back(state.steps[i]->CopyFor(_graph, this));
        Call(step, [&] { step.OnEnter(); });
        if (const State* next = AfterNewEvents())
            return next; // the remaining steps don't run
    }
    return After(finished);
}

const GraphRun::State* GraphRun::UpdateSteps(float seconds)
{
    for (size_t i = 0; i < _steps.size() && !IsDisposed(); ++i)
    {
        Step& step = *_steps[i];
        if (step._finished)
            continue;
        Call(step, [&] { step.OnUpdate(seconds); });
        if (const State* next = AfterNewEvents())
            return next;
    }
    return After(finished);
}

void GraphRun::End()
{
    _hasEnded = true;
    if (!_isBusy)
        Leave();
}

void GraphRun::Leave()
{
    for (auto& step : _steps)
    {
        Call(*step, [&] { step->OnExit(); });
        step->_ended = true;
        step->Forget();
        // Kept rather than destroyed here, as the event that led here may come from a callback of
        // this very step.
        _graph.Root()._endedSteps.push_back(std::move(step));
    }
    _steps.clear();
}

/// Runs the step's own code, and lets the events act that it has sent.
template <class Code>
void GraphRun::Call(Step& step, Code code)
{
    _isBusy = true;
    GraphEvents::CallStep([&] {
        try
        {
            code();
        }
        catch (...)
        {
            LogException("running " + std::string(step._name) + " in " + _graph._graph + ", state " + _state->id);
            // A step that throws counts as finished, so it can't hold up FINISHED for the others.
            step._finished = true;
        }
    });
    _isBusy = false;
}

/// Events that lead nowhere vanish; those after the first that does wait for the state that it leads to.
const GraphRun::State* GraphRun::AfterNewEvents()
{
    while (!_newEvents.empty())
    {
        const std::string event = std::move(_newEvents.front());
        _newEvents.erase(_newEvents.begin());
        if (const State* next = After(event))
            return next;
    }
    return nullptr;
}

const GraphRun::State* GraphRun::After(std::string_view event) const
{
    if (_hasEnded || IsDisposed())
        return nullptr;
    // Of two steps, the first to finish has its FINISHED held back here until the second is done;
    // a state without steps passes at once.
    if (event == finished && !std::ranges::all_of(_steps, [](const auto& step) { return step->_finished; }))
        return nullptr;
    return _state->After(event);
}

/// Or destroyed.
bool GraphRun::IsDisposed() const
{
    return _graph._disposals != _disposals || _graph.object.IsDestroyed();
}
} // namespace Quendel
