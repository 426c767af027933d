/*
 * Keeps one object's place in a shared graph: the variables, the present run and the links to the
 * graphs above and below it. Initialize links the tree before it loads any graph, because start
 * values are looked up from the root. Starting, restarting and stopping all pass through Begin,
 * which swaps the run and then tells each graph above which of its sub-graphs is enabled. Tick and
 * events follow those links down to the innermost graph. Events leave through GraphEvents with the
 * disposal count they were sent under.
 */
#include "world/graphs/Fsm.h"

#include "engine/data/Log.h"
#include "engine/objects/GameObject.h"
#include "engine/time/Routine.h"
#include "world/graphs/GraphEvents.h"

#include <algorithm>
#include <utility>

namespace Quendel
{
const Registered<Fsm> fsm;
const Registered<AsyncLoadedFsm> asyncLoadedFsm;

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
    Begin(nullptr);
}

Routine Fsm::AdvanceEachFrame()
{
    while (true)
        Advance(co_await NextFrame());
}

void Fsm::SetGraph(std::string graph, bool isManualUpdate)
{
    _graph = std::move(graph);
    _isManualUpdate = isManualUpdate;
    // OnEnable may have run already with the default manual update, and so have started no
    // routine.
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
    // The sub-graphs come first, so that by its own InitializeInternal they are linked, loaded and
    // initialised.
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
    // Loading again would reset variables that were set since. After a failure the definition
    // stays null, so the next call tries again.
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
    // Same order as in the definition: an index from FindVariable serves both lists.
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
    // Lists hold sub-graphs at any depth, so each graph above needs the new one too, or its
    // Disable and Begin would miss it.
    for (Fsm* above = this; above; above = above->_parent)
        above->_children.push_back(&sub);
    return sub;
}

void Fsm::Dispose()
{
    DisposeInternal();
    // Events still waiting carry the old count, and GraphEvents::Bring drops them.
    ++_disposals;
    Disable();
    for (Fsm* child : _children)
        if (child && child->_parent == this)
            child->Dispose();
}

void Fsm::Enable()
{
    // An enabled graph keeps its run and its state.
    if (!_run && LoadGraph())
        Begin(std::make_shared<GraphRun>(*this, *_definition->start));
}

void Fsm::EnableIn(std::string_view state)
{
    if (!LoadGraph())
        return;
    const auto found = std::ranges::find(_definition->states, state, &GraphDefinition::State::id);
    if (found == _definition->states.end())
        return LogError("The graph " + _graph + " has no state " + std::string(state) + " to start in");
    Begin(std::make_shared<GraphRun>(*this, *found));
}

void Fsm::Disable()
{
    // An index stays valid if ending a child's run adds a sub-graph to the list.
    for (size_t i = 0; i < _children.size(); ++i)
        if (Fsm* child = _children[i]; child && child->_run)
            child->Disable();
    Begin(nullptr);
}

/// Ends the run before it. None leaves the graph disabled.
void Fsm::Begin(std::shared_ptr<GraphRun> run)
{
    // The new run and the links above are in place before the old one ends, so code that runs in
    // End sees the new situation. The local pointer keeps the old run alive until then.
    const std::shared_ptr<GraphRun> ended = std::exchange(_run, std::move(run));
    for (Fsm* above = _parent; above; above = above->_parent)
    {
        // Searched afresh each time: when one sub-graph ends, another that is still enabled takes
        // its place.
        const auto found = std::ranges::find_if(above->_children, [](Fsm* child) { return child && child->_run; });
        above->_enabledChild = found == above->_children.end() ? Ref<Fsm>() : *found;
    }
    if (ended)
        ended->End();
}

void Fsm::Tick(float seconds)
{
    if (!_run)
        return;
    // One that moves by itself is advanced by its own routine, and would move twice.
    if (Fsm& innermost = Innermost(); innermost._isManualUpdate)
        innermost.Advance(seconds);
}

void Fsm::Advance(float seconds)
{
    // Inside a step's code, an ended step may still be on the call stack, so the list has to wait.
    if (!GraphEvents::IsStepRunning())
        Root()._endedSteps.clear();
    if (!_run || _run->IsIdle())
        return;
    const std::shared_ptr<GraphRun> run = _run; // its steps may begin another
    run->Advance(seconds);
}

void Fsm::SendEvent(std::string_view event)
{
    if (!event.empty())
        GraphEvents::Send({std::string(event), this, _disposals, true});
}

void Fsm::RaiseEvent(std::string_view event)
{
    if (!event.empty())
        GraphEvents::Send({std::string(event), this, _disposals, false});
}

const std::string& Fsm::Name() const
{
    return object.name;
}

std::string Fsm::FsmEnabled() const
{
    return _enabledChild ? _enabledChild->Name() : "Main";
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

std::vector<Fsm::ListedState> Fsm::ListStates()
{
    std::vector<ListedState> listed;
    if (!LoadGraph())
        return listed;
    for (const auto& state : _definition->states)
    {
        auto& steps = listed.emplace_back(state.id).steps;
        for (const auto& step : state.steps)
            steps.push_back(step->CopyFor(*this, nullptr));
    }
    return listed;
}

bool Fsm::TrySet(std::string_view name, const GraphVariable& value)
{
    // The kind must match too: an int never reaches a Float variable. Loading first lets values be
    // set before Enable.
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
    // Doesn't load: before that, each name counts as missing. A found value has the fallback's
    // kind, which the std::get in the typed getters relies on.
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
    // The folders "test" and "test/" both give "test/Sub_Study" for Study with the prefix "Sub_".
    return _folderPath + (_folderPath.ends_with('/') ? "" : "/") + _prefix + std::string(name);
}

bool AsyncLoadedFsm::HasSubFsm(std::string_view name) const
{
    return _library->Exists(PathOf(name));
}

Fsm* AsyncLoadedFsm::LoadSubFsm(std::string_view name)
{
    const std::string objectName = _prefix + std::string(name);
    // A child object of that name is used again, so a second call makes no second sub-graph.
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
