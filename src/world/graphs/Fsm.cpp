#include "world/graphs/Fsm.h"

#include "engine/data/Log.h"
#include "engine/objects/GameObject.h"
#include "engine/time/Routine.h"

#include <algorithm>
#include <utility>

namespace Quendel
{
const Registered<Fsm> fsm;
const Registered<AsyncLoadedFsm> asyncLoadedFsm;

bool Step::HasEnded() const
{
    return _ended || _graph->object.IsDestroyed();
}

void Step::Finish()
{
    if (std::exchange(_finished, true) || HasEnded())
        return;
    if (!_graph->_passing) // else the pass will notice
        _graph->Post("", false);
}

void Step::Send(std::string_view event)
{
    if (!HasEnded())
        _graph->RaiseEvent(event);
}

GraphVariable& Step::Variable(int index) const
{
    return _graph->_variables[index];
}

/// The time during which a tree of graphs is at work. Events that arrive meanwhile wait in its mail; the outermost pass
/// delivers what is left of them.
class Fsm::Pass
{
public:
    explicit Pass(Fsm& graph) : _root(graph.Root())
    {
        if (_root._passes++ == 0)
            _root._transitions = 0;
    }
    Pass(const Pass&) = delete;
    ~Pass()
    {
        if (_root._passes == 1 && !_root._mail.empty())
        {
            _root.DeliverMail(0);
            _root._mail.clear();
        }
        --_root._passes;
    }

private:
    Fsm& _root;
};

/// The time during which a step's own code runs. Events for other trees of graphs wait until it is over.
class Fsm::StepCall
{
public:
    explicit StepCall(Fsm& root) : _root(root), _outer(std::exchange(_present, this)) {}
    StepCall(const StepCall&) = delete;
    ~StepCall()
    {
        _present = _outer;
        for (const auto& [letter, disposals] : _held)
            if (letter.to && letter.to->_disposals == disposals) // else it may serve somebody else by now
                letter.to->Post(letter.event, letter.descends);
    }

    /// False if it need not wait here.
    static bool Hold(const Letter& letter)
    {
        if (!_present || &_present->_root == &letter.to->Root())
            return false;
        _present->_held.emplace_back(letter, letter.to->_disposals);
        return true;
    }

private:
    static inline StepCall* _present = nullptr;

    Fsm& _root;
    StepCall* _outer;
    std::vector<std::pair<Letter, int>> _held;
};

void Fsm::Describe(Fields& fields)
{
    fields("graph", _graph)("isManualUpdate", _isManualUpdate);
}

void Fsm::Inject(Container& container)
{
    container.Fill(_library);
}

void Fsm::OnEnable()
{
    if (!_isManualUpdate)
        Run(AdvanceEachFrame());
}

void Fsm::OnDestroy()
{
    _enabled = false;
    LeaveState();
}

Routine Fsm::AdvanceEachFrame()
{
    while (true)
    {
        const float seconds = co_await NextFrame();
        DropEndedSteps();
        Advance(seconds);
    }
}

void Fsm::SetGraph(std::string graph, bool isManualUpdate)
{
    _graph = std::move(graph);
    _isManualUpdate = isManualUpdate;
    if (IsActive())
        OnEnable();
}

void Fsm::Initialize()
{
    FindChildren();
    for (Fsm* child : _children)
        child->FindChildren();
    LoadGraph();
    for (Fsm* child : _children)
        child->LoadGraph();
    Disable();
    for (Fsm* child : _children)
        child->InitializeInternal();
    InitializeInternal();
}

void Fsm::FindChildren()
{
    _parent = object.Parent() ? object.Parent()->FindAbove<Fsm>() : nullptr;
    _children.clear();
    for (Fsm* found : object.FindAll<Fsm>(Which::All))
        if (found != this)
            _children.push_back(found);
}

bool Fsm::LoadGraph()
{
    if (_definition)
        return true;
    try
    {
        _definition = &_library->Get(_graph);
    }
    catch (...)
    {
        LogException("loading the graph of " + object.Path());
        return false;
    }
    TakeStartValues();
    return true;
}

void Fsm::TakeStartValues()
{
    if (!_definition)
        return;
    _variables.clear();
    for (const auto& [name, value, objectName] : _definition->variables)
        _variables.push_back(
            objectName.empty() ? value : Ref<GameObject>(Root().object.FindNamed(objectName, Which::All)));
}

void Fsm::ResetVariables()
{
    TakeStartValues();
    for (Fsm* child : _children)
        if (child)
            child->TakeStartValues();
}

Fsm& Fsm::AddSubFsm(const std::string& name, const std::string& graph)
{
    Fsm& sub = object.AddChild(name).Add<Fsm>();
    sub.SetGraph(graph, _isManualUpdate);
    sub.Initialize();
    for (Fsm* above = this; above; above = above->_parent)
        above->_children.push_back(&sub);
    return sub;
}

void Fsm::Dispose()
{
    DisposeInternal();
    ++_disposals;
    _halted = _passing;
    Disable();
    for (Fsm* child : _children)
        if (child && child->_parent == this)
            child->Dispose();
    _mail.clear();
}

void Fsm::Enable()
{
    if (_enabled || !LoadGraph())
        return;
    _enabled = true;
    _next = _definition->start;
    UpdateAncestors();
}

void Fsm::EnableIn(std::string_view state)
{
    if (!LoadGraph())
        return;
    const auto found = std::ranges::find(_definition->states, state, &State::id);
    if (found == _definition->states.end())
        return LogError("The graph " + _graph + " has no state " + std::string(state) + " to start in");
    Enable();
    _next = &*found;
}

std::vector<Fsm::ListedState> Fsm::ListStates()
{
    std::vector<ListedState> listed;
    if (!LoadGraph())
        return listed;
    for (const State& state : _definition->states)
    {
        auto& steps = listed.emplace_back(state.id).steps;
        for (const auto& prototype : state.steps)
        {
            Step& step = *steps.emplace_back(prototype->_copy(*prototype));
            step._graph = this;
            step._ended = true;
        }
    }
    return listed;
}

void Fsm::Disable()
{
    for (size_t i = 0; i < _children.size(); ++i)
        if (Fsm* child = _children[i]; child && child->_enabled)
            child->Disable();
    _enabled = false;
    _next = nullptr;
    UpdateAncestors();
    if (_passing)
        _forgetting = true;
    else
        LeaveState();
}

void Fsm::UpdateAncestors()
{
    for (Fsm* above = _parent; above; above = above->_parent)
    {
        const auto found = std::ranges::find_if(above->_children, [](Fsm* child) { return child && child->_enabled; });
        above->_enabledChild = found == above->_children.end() ? Ref<Fsm>() : *found;
    }
}

const std::string& Fsm::Name() const
{
    return object.name;
}

std::string Fsm::FsmEnabled() const
{
    return _enabledChild ? _enabledChild->Name() : "Main";
}

std::string_view Fsm::StateName() const
{
    return _state ? std::string_view(_state->id) : "";
}

Fsm& Fsm::Root()
{
    Fsm* root = this;
    while (Fsm* above = root->_parent)
        root = above;
    return *root;
}

Fsm& Fsm::Innermost()
{
    Fsm* innermost = this;
    while (Fsm* below = innermost->_enabledChild)
        innermost = below;
    return *innermost;
}

void Fsm::DropEndedSteps()
{
    if (!_endedSteps.empty() && _passes == 0)
        _endedSteps.clear();
}

void Fsm::Tick(float seconds)
{
    DropEndedSteps();
    if (!_enabled)
        return;
    if (Fsm& innermost = Innermost(); innermost._isManualUpdate)
        innermost.Advance(seconds);
}

void Fsm::Advance(float seconds)
{
    if (!_enabled || _passing || (_idle && !_next))
        return;
    const Pass pass(*this);
    RunPass(&seconds);
}

void Fsm::SendEvent(std::string_view event)
{
    if (!event.empty())
        Post(event, true);
}

void Fsm::RaiseEvent(std::string_view event)
{
    if (!event.empty())
        Post(event, false);
}

void Fsm::Post(std::string_view event, bool descends)
{
    Letter letter{this, descends, std::string(event)};
    if (!letter.to || StepCall::Hold(letter))
        return;
    const Pass pass(*this);
    Root()._mail.push_back(std::move(letter));
}

/// Of the outermost graph: the letters from this one on, until one finds its graph between two states.
void Fsm::DeliverMail(size_t first)
{
    while (first < _mail.size() && _transitions <= maxTransitions)
    {
        Fsm* to = _mail[first].to;
        if (to && _mail[first].descends)
            to = &to->Innermost();
        if (to && to->_next && to->_passing)
            return;
        if (!to || !to->_next)
        {
            if (to && _mail[first].event.empty())
                to->FollowFinished();
            else if (to && to->_enabled && to->_state)
                to->_next = to->_state->After(_mail[first].event);
            _mail.erase(_mail.begin() + static_cast<ptrdiff_t>(first));
        }
        if (to && to->_next && !to->_passing)
            to->RunPass(); // if this only starts the graph, the letter is still there
    }
}

/// Updates the steps if seconds are given, then follows transitions until the graph rests.
void Fsm::RunPass(const float* seconds)
{
    _passing = true;
    if (seconds && !_next)
    {
        for (size_t i = 0; i < _steps.size(); ++i)
            if (!_steps[i]->_finished && !RunStep(*_steps[i], seconds))
                break;
        FollowFinished();
    }
    while (_next && !_forgetting && !object.IsDestroyed())
        EnterNext();
    if (_forgetting)
        LeaveState();
    _passing = _forgetting = _halted = false;
    _idle = std::ranges::none_of(_steps, [](const auto& step) { return step->_needsUpdates && !step->_finished; });
}

/// Enters the step, or updates it if seconds are given. False if the remaining steps must not run.
bool Fsm::RunStep(Step& step, const float* seconds)
{
    Fsm& root = Root();
    const size_t olderMail = root._mail.size();
    try
    {
        const StepCall call(root);
        if (seconds)
            step.OnUpdate(*seconds);
        else
            step.OnEnter();
    }
    catch (...)
    {
        LogException("running " + std::string(step.Name()) + " in " + _graph + ", state " + _state->id);
        step.Finish();
    }
    if (root._mail.size() > olderMail)
        root.DeliverMail(olderMail);
    return !_halted && (!_next || _forgetting) && !object.IsDestroyed();
}

void Fsm::EnterNext()
{
    if (++Root()._transitions > maxTransitions)
    {
        LogError("The graph " + _graph + " loops without ever waiting; it was stopped before the state " + _next->id);
        _next = nullptr;
        return;
    }
    const State* next = _next;
    LeaveState();
    if (_forgetting)
        return;
    _state = next;
    _next = nullptr;
    ++_statesEntered;
    for (const auto& prototype : _state->steps)
    {
        Step& step = *_steps.emplace_back(prototype->_copy(*prototype));
        step._graph = this;
        if (!RunStep(step, nullptr))
            return;
    }
    FollowFinished();
}

void Fsm::FollowFinished()
{
    if (!_state || _next || _forgetting || _steps.size() < _state->steps.size())
        return;
    if (std::ranges::all_of(_steps, [](const auto& step) { return step->_finished; }))
        _next = _state->After("FINISHED");
}

void Fsm::LeaveState()
{
    _state = nullptr;
    std::vector<std::unique_ptr<Step>> steps = std::move(_steps);
    Fsm& root = Root();
    for (auto& step : steps)
    {
        try
        {
            const StepCall call(root);
            step->OnExit();
        }
        catch (...)
        {
            LogException("leaving " + std::string(step->Name()) + " in " + _graph);
        }
        step->_ended = true;
        step->Forget();
        root._endedSteps.push_back(std::move(step));
    }
    steps.clear();
    if (_steps.empty())
        _steps = std::move(steps); // keeps its room
}

bool Fsm::TrySet(std::string_view name, const GraphVariable& value)
{
    const int index = LoadGraph() ? _definition->FindVariable(name, value) : -1;
    if (index >= 0)
        _variables[index] = value;
    return index >= 0;
}

void Fsm::Set(std::string_view name, const GraphVariable& value)
{
    if (!TrySet(name, value))
        LogMissing(name);
}

void Fsm::SetGlobal(std::string_view name, const GraphVariable& value)
{
    Set(name, value);
    for (Fsm* child : _children)
        if (child)
            child->Set(name, value);
}

GraphVariable Fsm::Get(std::string_view name, const GraphVariable& fallback) const
{
    const int index = _definition ? _definition->FindVariable(name, fallback) : -1;
    if (index < 0)
        LogMissing(name);
    return index < 0 ? fallback : _variables[index];
}

void Fsm::LogMissing(std::string_view name) const
{
    LogError("Fsm " + Name() + " has no variable named " + std::string(name));
}

void AsyncLoadedFsm::Describe(Fields& fields)
{
    Fsm::Describe(fields);
    fields("folderPath", _folderPath)("prefix", _prefix);
}

std::string AsyncLoadedFsm::PathOf(std::string_view name) const
{
    return _folderPath + (_folderPath.ends_with('/') ? "" : "/") + _prefix + std::string(name);
}

bool AsyncLoadedFsm::HasSubFsm(std::string_view name) const
{
    return _library->Exists(PathOf(name));
}

Fsm* AsyncLoadedFsm::LoadSubFsm(std::string_view name)
{
    const std::string objectName = _prefix + std::string(name);
    for (GameObject* child : object.Children())
        if (child->name == objectName)
            return child->Find<Fsm>();
    if (HasSubFsm(name))
        return &AddSubFsm(objectName, PathOf(name));
    LogError("No prefab found at path " + PathOf(name));
    return nullptr;
}

void AsyncLoadedFsm::EnableSubFsm(std::string_view name)
{
    Fsm* sub = LoadSubFsm(name);
    if (!sub)
        return;
    sub->object.SetActive(true);
    sub->Enable();
}
} // namespace Quendel
