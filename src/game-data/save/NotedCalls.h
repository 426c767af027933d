#pragma once

#include "game-data/save/NotedCall.h"
#include "server-client/CallFactory.h"

#include <map>

namespace Quendel
{
class LocalGameServer;
class SaveService;

/// For calls that the server books and the game pays out: claims, spins, purchases, gems. Such a call is noted in the
/// save before it is sent, and sent again at each start until the one save that holds its effect strikes the note. The
/// server knows it by its key and gives its first reply again, so whenever the game dies, it is paid exactly once, also
/// to a player who goes on at another machine.
///
///     // Once, before the game starts. The effect needs no screen: it may run at the next start.
///     _notedCalls->Define<CallSpinLaunch>("spin", [this](CallSpinLaunch& reply, const std::string&) { Hire(reply); });
///
///     const auto call = _callFactory->Create<CallSpinLaunch>();
///     call->SetSpin(id);
///     _notedCalls->Send("spin", id, call, this, [this](CallSpinLaunch& reply) { Reveal(reply); }, [this] { Say(); });
class NotedCalls : public Service
{
public:
    /// What a successful reply does to the game. Saves that it asks for wait until it is through.
    template <std::derived_from<CallBase> Call>
    void Define(const std::string& kind, std::function<void(Call& reply, const std::string& subject)> effect)
    {
        _kinds[kind] = {[this] { return _callFactory->Create<Call>(); },
            [effect](CallBase& call, const std::string& subject) { effect(dynamic_cast<Call&>(call), subject); }};
    }

    /// `subject` says what the call is for, and is handed to the effect. While a call of this kind and subject has no
    /// answer, another one is the same call once more: the server acts and the effect runs once for both.
    /// The callbacks only show the outcome. They run after the save, and not if the owner is gone.
    void Send(const std::string& kind, const std::string& subject, std::shared_ptr<CallBase> call, Referable* owner,
        CallHandler onOk = {}, CallHandler onFail = {});
    /// After a failure: the server has not refused, so it may have acted, and the next start will ask again.
    bool IsNoted(const std::string& kind, const std::string& subject) const;

    /// When the game starts, and every kind is defined.
    void RepeatAll();

    std::vector<NotedCall> Save() const { return _notes; }
    void Load(std::vector<NotedCall> saved);

private:
    struct Kind
    {
        std::function<std::shared_ptr<CallBase>()> create;
        std::function<void(CallBase&, const std::string&)> effect;
    };
    struct Waiter
    {
        Ref<Referable> owner;
        CallHandler onOk;
        CallHandler onFail;
    };

    void Inject(Container& container) override;
    const NotedCall* Find(const std::string& kind, const std::string& subject) const;
    void Dispatch(const NotedCall& note, CallBase& call, Waiter waiter);
    void OnEnded(const NotedCall& note, CallBase& call, bool isOk);

    CallFactory* _callFactory = nullptr;
    LocalGameServer* _localServer = nullptr;
    SaveService* _save = nullptr;

    std::map<std::string, Kind> _kinds;
    std::vector<NotedCall> _notes;
    std::map<std::string, std::vector<Waiter>> _underWay; // by key
};
} // namespace Quendel
