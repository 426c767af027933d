#pragma once

#include "engine/data/Fields.h"
#include "engine/data/Math.h"
#include "engine/objects/Kinds.h"
#include "engine/objects/Ref.h"

#include <variant>

namespace Quendel
{
class Container;
class Fsm;
class GraphRun;

using GraphVariable = std::variant<float, int, bool, std::string, vec3, quat, Ref<GameObject>>;

/// A field of a step that the graph gives as a literal or as `$Variable`. A rotation is written in degrees.
template <class T>
struct GraphValue
{
    T literal{};
    int variable = -1;
};

/// One thing that a state of a behaviour graph does. A new step is one small class, and a line in its .cpp:
///
///     class Greet : public Step
///     {
///         void Describe(Fields& fields) override { fields("name", _name)("onGreeted", _onGreeted); }
///         void OnEnter() override
///         {
///             LogInfo("Hello, " + Read(_name));
///             Send(_onGreeted);
///             Finish();
///         }
///
///         GraphValue<std::string> _name;
///         std::string _onGreeted; // an event
///     };
///     const RegisteredStep<Greet> greet;
///
/// It is described and injected once, for all who share its graph. Whoever enters the state gets a copy of that, which
/// lives until the state is left: members may remember things for so long.
///
/// It may finish or send later, from a callback. What it owns (`event.Call(this, …)`, a tween) ends when the state is
/// left; any other callback goes through `Callback`:
///
///     void OnEnter() override { _dialog->HideDialog(Callback([this] { Finish(); })); }
class Step : public Referable
{
public:
    Step() = default;
    Step(const Step& prototype) : Referable(), _copy(prototype._copy), _name(prototype._name) {}
    virtual ~Step() = default;

protected:
    virtual void Describe(Fields&) {}
    virtual void Inject(Container&) {}
    virtual void OnEnter() {}
    /// Whenever its graph advances, until the step has finished. An override doesn't call this one.
    virtual void OnUpdate(float /*seconds*/) { _needsUpdates = false; }
    /// When the state is left, if the step was entered.
    virtual void OnExit() {}

    /// When all steps of a state have finished, the event FINISHED follows.
    void Finish();
    /// To the graph it runs in, as soon as the step returns; from a callback at once. An empty name sends nothing.
    void Send(std::string_view event);
    /// The action as a function that does nothing once the state has been left.
    template <class Action>
    auto Callback(Action action)
    {
        return [step = Ref<Step>(this), action](auto&&... arguments) {
            if (step && !step->HasEnded())
                action(std::forward<decltype(arguments)>(arguments)...);
        };
    }
    Fsm& Graph() const { return *_graph; }
    /// The name of its class, for messages.
    std::string_view Name() const { return _name; }

    template <class T>
    const T& Read(const GraphValue<T>& value) const
    {
        return value.variable < 0 ? value.literal : std::get<T>(Variable(value.variable));
    }
    /// Does nothing unless the graph has named a variable for it.
    template <class T>
    void Write(const GraphValue<T>& output, std::type_identity_t<T> value)
    {
        if (output.variable >= 0)
            std::get<T>(Variable(output.variable)) = std::move(value);
    }

private:
    friend class Fsm;
    friend class GraphReader;
    friend class GraphRun;
    template <class T>
    friend struct RegisteredStep;

    GraphVariable& Variable(int index) const;
    std::unique_ptr<Step> CopyFor(Fsm& graph, GraphRun* run) const;
    bool HasEnded() const;

    std::unique_ptr<Step> (*_copy)(const Step&) = nullptr;
    std::string_view _name;
    Fsm* _graph = nullptr;
    GraphRun* _run = nullptr;
    bool _finished = false;
    bool _ended = false; // its state was left
    bool _needsUpdates = true;
};

/// Lets graphs pick T by its name, or by another where two classes share theirs.
template <class T>
struct RegisteredStep
{
    explicit RegisteredStep(std::string_view name = TypeName<T>())
    {
        AddKind(TypeName<Step>(), name, reinterpret_cast<AnyMaker>(&Make));
    }

private:
    static std::unique_ptr<Step> Make()
    {
        std::unique_ptr<Step> step(new T);
        step->_name = TypeName<T>();
        step->_copy = [](const Step& from) { return std::unique_ptr<Step>(new T(static_cast<const T&>(from))); };
        return step;
    }
};

/// The variable that the attribute names, which must be of the sample's type; -1 if it names none.
int TakeGraphVariable(Fields& fields, std::string_view key, const GraphVariable& sample);
void ReadGraphLiteral(Fields& fields, std::string_view key, quat& rotation);
/// An object has no literal.
inline void ReadGraphLiteral(Fields&, std::string_view, Ref<GameObject>&) {}
template <class T>
void ReadGraphLiteral(Fields& fields, std::string_view key, T& literal)
{
    fields(key, literal);
}

template <class T>
void Link(Fields& fields, std::string_view key, GraphValue<T>& value)
{
    value.variable = TakeGraphVariable(fields, key, GraphVariable(std::in_place_type<T>));
    if (value.variable < 0)
        ReadGraphLiteral(fields, key, value.literal);
}
} // namespace Quendel
