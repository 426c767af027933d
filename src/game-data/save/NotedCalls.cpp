/*
 * Sends calls under a key that stays the same across attempts, and keeps a note of each until its
 * outcome is in the save. Send makes the note and RepeatAll picks up those that Load brought back;
 * both go through Dispatch, which lets calls with the same key share one request. OnEnded runs the
 * effect and strikes the note in one save, then tells the waiters.
 */
#include "game-data/save/NotedCalls.h"

#include "engine/data/Log.h"
#include "game-data/save/SaveService.h"
#include "game-server/LocalGameServer.h"
#include "server-client/ErrorCodes.h"

#include <algorithm>

namespace Quendel
{
namespace
{
/// Else the server never looked at the call itself, and an earlier attempt may have got through.
bool IsRefused(const CallBase& call)
{
    using namespace ErrorCodes;
    constexpr int atTheDoor[] = {UnexpectedException, BadSign, ClientVersionRequireUpdate, ServerUnderMaintenance,
        ResultSessionNotFound, ResultSessionAnotherDevice};
    return call.result == CallBase::RESULT_CALL_ERROR && std::ranges::count(atTheDoor, call.errorCode) == 0;
}

JsonValue WithoutSession(JsonValue parameters)
{
    // A note may be sent again in a later session, and RepeatAll copies what is noted over the new
    // call's parameters, so the old session must not be among them.
    std::erase_if(*parameters.If<JsonValue::Members>(), [](const auto& member) { return member.first == "session"; });
    return parameters;
}

bool CanBeSent(const NotedCall& note)
{
    return note.parameters.If<JsonValue::Members>() && !note.key.empty() &&
        note.key.find_first_not_of("0123456789abcdef") == std::string::npos;
}
} // namespace

void NotedCall::Describe(Fields& fields)
{
    fields("kind", kind)("subject", subject)("key", key)("parameters", parameters);
}

void NotedCalls::Inject(Container& container)
{
    container.Fill(_callFactory, _localServer, _save);
}

void NotedCalls::Send(const std::string& kind, const std::string& subject, std::shared_ptr<CallBase> call,
    Referable* owner, CallHandler onOk, CallHandler onFail)
{
    if (!_kinds.contains(kind))
        throw std::logic_error("the call " + call->command + " can't be noted: Define its kind \"" + kind + "\" first");
    if (!IsNoted(kind, subject))
    {
        _notes.push_back({kind, subject, CallBase::NewIdempotencyKey(), WithoutSession(call->callParameters)});
        // Another machine may go on from the server's copy, so that has the note before the server acts.
        _localServer->IsRunning() ? _save->Save() : _save->ForceSaveInRemote();
    }
    // A copy, since Find points into _notes, and that shifts when a note is struck.
    const NotedCall note = *Find(kind, subject);
    Dispatch(note, *call, {owner, std::move(onOk), std::move(onFail)});
}

void NotedCalls::RepeatAll()
{
    // The loop runs over a copy, since an answer strikes its note from _notes.
    for (const NotedCall& note : std::vector(_notes))
    {
        const auto kind = _kinds.find(note.kind);
        if (kind == _kinds.end())
        {
            LogWarning("#Save# The save notes a call of the unknown kind \"" + note.kind + "\". It stays noted.");
            continue;
        }
        const std::shared_ptr<CallBase> call = kind->second.create();
        for (const auto& [name, value] : *note.parameters.If<JsonValue::Members>())
            call->callParameters[name] = value;
        Dispatch(note, *call, {});
    }
}

void NotedCalls::Dispatch(const NotedCall& note, CallBase& call, Waiter waiter)
{
    // Only the first call of a key goes out. If "spin" is sent twice for one subject before the
    // answer, the second finds the key here and just adds its waiter, and both hear of the one
    // reply.
    const auto [waiting, isNew] = _underWay.try_emplace(note.key);
    waiting->second.push_back(std::move(waiter));
    if (!isNew)
        return;
    call.UseIdempotencyKey(note.key);
    call.Call(
        this, [this, note](CallBase& ended) { OnEnded(note, ended, true); },
        [this, note](CallBase& ended) { OnEnded(note, ended, false); });
}

void NotedCalls::OnEnded(const NotedCall& note, CallBase& call, bool isOk)
{
    // The effect and the striking share one save, so no file holds one without the other. A
    // failure that is no refusal skips both and leaves the note for the next start.
    if (isOk || IsRefused(call))
        _save->SaveAfter([&] {
            if (isOk)
                _kinds.at(note.kind).effect(call, note.subject); // if it fails, the next start tries again
            std::erase_if(_notes, [&](const NotedCall& other) { return other.key == note.key; });
        });

    // The key is freed before the callbacks run, so that one of them may send the same call again
    // and get a request of its own.
    const std::vector<Waiter> waiters = std::move(_underWay[note.key]);
    _underWay.erase(note.key);
    for (const Waiter& waiter : waiters)
        if (waiter.owner)
            (isOk ? waiter.onOk : waiter.onFail)(call);
}

bool NotedCalls::IsNoted(const std::string& kind, const std::string& subject) const
{
    return Find(kind, subject) != nullptr;
}

const NotedCall* NotedCalls::Find(const std::string& kind, const std::string& subject) const
{
    const auto found = std::ranges::find_if(
        _notes, [&](const NotedCall& note) { return note.kind == kind && note.subject == subject; });
    return found == _notes.end() ? nullptr : &*found;
}

void NotedCalls::Load(std::vector<NotedCall> saved)
{
    _notes = std::move(saved);
    std::erase_if(_notes, std::not_fn(CanBeSent));
}
} // namespace Quendel
