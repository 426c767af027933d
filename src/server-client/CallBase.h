#pragma once

#include "engine/data/Json.h"
#include "engine/objects/Service.h"

#include <functional>
#include <memory>

namespace Quendel
{
class CallBase;
struct CallServices;

/// What runs when a call has ended: a function of nothing, or of the call under its own class.
/// Let it take the call as its argument; one that captures the call keeps it alive for ever.
class CallHandler
{
public:
    CallHandler() = default;
    CallHandler(std::nullptr_t) {}

    template <class Action>
        requires requires { &Action::operator(); }
    CallHandler(Action action) : _action(Adapt(std::function(std::move(action))))
    {}

    /// A lambda with `auto` arguments gets a CallBase.
    template <class Action>
        requires(std::is_class_v<Action> && !requires { &Action::operator(); })
    CallHandler(Action action) : _action(std::move(action))
    {}

    void operator()(CallBase& call) const
    {
        if (_action)
            _action(call);
    }

private:
    template <class... Call>
    static std::function<void(CallBase&)> Adapt(std::function<void(Call&...)> action)
    {
        return [action]([[maybe_unused]] CallBase& call) {
            if (action)
                action(dynamic_cast<Call&>(call)...);
        };
    }

    std::function<void(CallBase&)> _action;
};

/// One exchange with the game server. A class derived from it fixes the command, names the parameters, and lists in
/// Describe what the reply fills. It takes the shared models among those in Inject, and they are filled in place.
///
///     const auto call = _callFactory->Create<CallEcho>();
///     call->SetVoice("hi");
///     call->Call(this, [this](CallEcho& echo) { Show(echo.message); }, [this] { ShowFailure(); });
class CallBase : public Service, public std::enable_shared_from_this<CallBase>
{
public:
    enum ePriority
    {
        PRIORITY_NORMAL,
        PRIORITY_URGENT, // before every normal call that waits
        PRIORITY_NOW, // at once, beside the queue
        PRIORITY_LAST_WORD, // when no frame may follow: Call returns after its one attempt, in two seconds at most
    };

    enum eResult
    {
        RESULT_FATAL_ERROR, // no readable reply
        RESULT_OK,
        RESULT_CALL_ERROR, // the server refused
    };

    /// Where "session" stands among the parameters. Its value is always the one at the time of Call.
    enum class Session
    {
        First,
        AfterOwn,
        Absent,
    };

    explicit CallBase(std::string command, Session session = Session::First);

    std::string command;
    ePriority priority = PRIORITY_NORMAL;
    int leftTries = 0;
    int result = RESULT_FATAL_ERROR;
    int errorCode = -1; // one of ErrorCodes
    JsonValue callParameters = JsonValue::Members();

    /// A text, a number, a flag, a list or a map. A key that is already there keeps its place.
    template <class T>
    void AddParameter(std::string_view key, const T& value)
    {
        callParameters[key] = ToJsonValue(value);
    }
    void AddParameter(std::string_view key, const char* text) { callParameters[key] = text; }

    /// Queues the call; the engine keeps it until it has ended. Neither callback runs once the owner is gone.
    void Call(Referable* owner, CallHandler onOk = {}, CallHandler onFail = {});

    /// The server acts once for all calls with one key. Unless a call is given one, it takes a new one each time.
    static std::string NewIdempotencyKey();
    void UseIdempotencyKey(std::string key);
    const std::string& IdempotencyKey() const { return _idempotencyKey; }

    /// The members that a reply fills, beside `result` and `errorCode`.
    virtual void Describe(Fields&) {}

protected:
    /// Publishes OnCallBaseOk, then runs the success callback. Override it to act on the reply before that.
    virtual void OnTerminatedOk();
    virtual void OnTerminatedFail();

    /// Who waits for the outcome; none if they are gone.
    Referable* Owner() const { return _owner; }

private:
    friend class CallFactory;
    friend class WebCallJsonEngine;

    void ReadReply(const std::string& text);
    void ProcessResult();
    void ReportFailure(const std::string& name) const;

    const CallServices* _services = nullptr;
    Ref<Referable> _factory; // the services that the call took last as long as this does
    Session _session;
    std::string _idempotencyKey; // the same in every attempt, so that the server acts only once
    bool _isKeyGiven = false;
    Ref<Referable> _owner;
    CallHandler _actionOnOk;
    CallHandler _actionOnFail;
};

/// A text that can be a template's argument.
template <size_t length>
struct CommandText
{
    constexpr CommandText(const char (&text)[length])
    {
        for (size_t i = 0; i < length; ++i)
            characters[i] = text[i];
    }
    char characters[length]{};
};

/// A call that differs from its base only in its command: `using CallBoost = WithCommand<Base, "/Boost">;`
template <class Base, CommandText text>
struct WithCommand : Base
{
    WithCommand() : Base(text.characters) {}
};
} // namespace Quendel
