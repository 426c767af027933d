/*
 * Turns graph files into definitions that all graphs of the same path share. GraphLibrary::Get
 * reads a file once, and a GraphReader fills the definition in an order that lets names be
 * resolved: first variables, then the ids of all states, then steps and transitions. Steps read
 * their own attributes through StepFields, where "$Delay" becomes the index of a variable. A
 * mistake ends the reading by an exception that names the element, and nothing of that graph is
 * kept.
 */
#include "world/graphs/GraphLibrary.h"

#include "engine/objects/AttributeReader.h"
#include "engine/objects/Container.h"
#include "engine/platform/Files.h"

#include <algorithm>

namespace Quendel
{
namespace
{
// A sample fixes the kind of a variable and is its value where the file gives none.
const std::pair<std::string_view, GraphVariable> variableKinds[] = {{"Float", 0.f}, {"Int", 0}, {"Bool", false},
    {"String", std::string()}, {"Vector3", vec3(0)}, {"Quaternion", quat(1, 0, 0, 0)},
    {"GameObject", Ref<GameObject>()}}; // in the order of GraphVariable

const GraphVariable* FindVariableKind(std::string_view name)
{
    for (const auto& [kind, sample] : variableKinds)
        if (kind == name)
            return &sample;
    return nullptr;
}

std::string FileOf(const std::string& path)
{
    return "graphs/" + path + ".xml";
}

/// Reads the attributes of a step, which may name the variables of its graph.
class StepFields : public AttributeReader
{
public:
    StepFields(std::vector<Given>& attributes, const GraphDefinition& graph)
        : AttributeReader(attributes), _graph(graph)
    {}

    // Gives the index of the variable that the attribute names, or -1 if it is absent or a plain
    // value. For a float sample, "$Delay" must be a Float; an Int of that name fails.
    int TakeVariable(std::string_view key, const GraphVariable& sample)
    {
        const Given* given = Take(std::string(key));
        if (!given)
            return -1;
        const std::string& text = given->attribute.value;
        // An object can't be written as a plain value, so for that kind a text without "$" is a
        // mistake.
        if (!text.starts_with('$') && !std::holds_alternative<Ref<GameObject>>(sample))
            return -1;
        const int found = text.starts_with('$') ? _graph.FindVariable(text.substr(1), sample) : -1;
        if (found < 0)
            given->from.Fail(std::string(key) + "=\"" + text + "\" names no <" +
                std::string(variableKinds[sample.index()].first) + "> variable of this graph");
        return found;
    }

private:
    const GraphDefinition& _graph;
};
} // namespace

class GraphReader
{
public:
    GraphReader(GraphDefinition& graph, Container& services) : _graph(graph), _services(services) {}

    void Read(const Element& root)
    {
        _graph.id = root.Text("id");
        // Set aside until the whole file has been seen: a step may name a variable that is
        // declared below it, and a transition a later state.
        std::vector<Element> states, fromAnyState;
        for (const Element& element : root.Children())
        {
            if (element.Name() == "State")
                states.push_back(element);
            else if (element.Name() == "On")
                fromAnyState.push_back(element);
            else
                AddVariable(element);
        }
        // The list must be complete before StateNamedBy is used, since the start and the
        // transitions keep the addresses of its elements.
        for (const Element& state : states)
            AddState(state);
        _graph.start = &StateNamedBy(root, "start");
        for (size_t i = 0; i < states.size(); ++i)
        {
            Fill(_graph.states[i], states[i].Children());
            // Added after the state's own. State::After takes the first match, so a state's own
            // transition for an event wins over the one for any state.
            Fill(_graph.states[i], fromAnyState);
        }
    }

private:
    void AddVariable(const Element& element)
    {
        const GraphVariable* kind = FindVariableKind(element.Name());
        if (!kind)
            element.Fail("is no <State>, <On> or variable");
        GraphDefinition::Variable& variable = _graph.variables.emplace_back("", *kind, "");
        std::vector<Given> attributes = ReadAttributes(element);
        AttributeReader fields(attributes);
        fields("name", variable.name);
        // Only the object's name is kept, as the definition is shared; each Fsm looks the object
        // up in its own tree.
        if (std::holds_alternative<Ref<GameObject>>(*kind))
            fields("value", variable.objectName);
        // Writes into the kind that the sample has set, so the variable can't change its kind
        // here.
        std::visit([&](auto& value) { ReadGraphLiteral(fields, "value", value); }, variable.value);
        // A misspelt attribute fails here instead of being ignored.
        fields.ExpectNoOthers();
    }

    void AddState(const Element& element)
    {
        const std::string id(element.Text("id"));
        if (id.empty() || std::ranges::count(_graph.states, id, &GraphDefinition::State::id) > 0)
            element.Fail("needs an id of its own");
        _graph.states.emplace_back().id = id;
    }

    const GraphDefinition::State& StateNamedBy(const Element& element, const char* attribute) const
    {
        const std::string id(element.Text(attribute));
        const auto found = std::ranges::find(_graph.states, id, &GraphDefinition::State::id);
        if (found == _graph.states.end())
            element.Fail(attribute + ("=\"" + id) + "\" names no state of this graph");
        return *found;
    }

    void Fill(GraphDefinition::State& state, const std::vector<Element>& elements) const
    {
        for (const Element& element : elements)
        {
            if (element.Name() != "On")
            {
                state.steps.push_back(ReadStep(element));
                continue;
            }
            const std::vector<std::string> events = Words(element.Text("event"));
            if (events.empty())
                element.Fail("needs an event, or several with spaces between");
            // One transition for each word: event="STOP GO" to="B" gives two, both to B.
            for (const std::string& event : events)
                state.transitions.push_back({event, &StateNamedBy(element, "to")});
        }
    }

    // Makes the step that the definition holds. It is never run itself by a listing, which takes
    // copies of it.
    std::unique_ptr<Step> ReadStep(const Element& element) const
    {
        const Maker<Step> make = FindKind<Step>(element.Name());
        if (!make)
            element.Fail("is no step; a step's class needs its RegisteredStep");
        std::unique_ptr<Step> step = make();
        std::vector<Given> attributes = ReadAttributes(element);
        StepFields fields(attributes, _graph);
        step->Describe(fields);
        fields.ExpectNoOthers();
        step->Inject(_services);
        return step;
    }

    GraphDefinition& _graph;
    Container& _services;
};

int TakeGraphVariable(Fields& fields, std::string_view key, const GraphVariable& sample)
{
    // Works only while a step of a graph file is read; with other Fields the cast throws
    // std::bad_cast.
    return dynamic_cast<StepFields&>(fields).TakeVariable(key, sample);
}

void ReadGraphLiteral(Fields& fields, std::string_view key, quat& rotation)
{
    // The file gives angles around the three axes in degrees, and glm's constructor wants radians:
    // 90 becomes about 1.571.
    vec3 degrees(0);
    fields(key, degrees);
    rotation = quat(glm::radians(degrees));
}

const GraphDefinition::State* GraphDefinition::State::After(std::string_view event) const
{
    const auto found = std::ranges::find(transitions, event, &Transition::event);
    return found == transitions.end() ? nullptr : found->to;
}

int GraphDefinition::FindVariable(std::string_view name, const GraphVariable& sample) const
{
    // Two variables may share a name if their kinds differ, so the sample decides which one is
    // meant.
    for (size_t i = 0; i < variables.size(); ++i)
        if (variables[i].value.index() == sample.index() && variables[i].name == name)
            return static_cast<int>(i);
    return -1;
}

void GraphLibrary::Inject(Container& container)
{
    _container = &container;
    container.Fill(_files);
}

bool GraphLibrary::Exists(const std::string& path) const
{
    // Doesn't read the file, so one with mistakes in it exists too.
    return _graphs.contains(path) || _files->Find(FileOf(path));
}

const GraphDefinition& GraphLibrary::Get(const std::string& path)
{
    if (const auto known = _graphs.find(path); known != _graphs.end())
        return *known->second;
    const DataFile file(FileOf(path), _files->Read(FileOf(path)));
    auto graph = std::make_unique<GraphDefinition>();
    GraphReader(*graph, *_container).Read(file.Root());
    // Stored only after Read has succeeded, so a failed file is tried again next time. The
    // definition has its own allocation, so the pointers that graphs keep to it stay valid while
    // the map grows.
    return *(_graphs[path] = std::move(graph));
}
} // namespace Quendel
