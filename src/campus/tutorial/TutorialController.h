#pragma once

#include "engine/objects/Service.h"

#include <memory>
#include <string>

namespace Quendel
{
class Fsm;
class GameObject;
class TavrinTutorialProgressService;

/// One lesson: when it may start, when the player has already done what it teaches, and what its graph is told.
class TutorialController : public Service
{
public:
    const std::string& Id() const { return _id; }
    virtual bool IsCompleted() const;
    /// From Start to Finish.
    bool IsPlaying() const { return _isPlaying; }

    virtual bool ShouldStart() { return true; }
    virtual bool ShouldBeCompleted() { return false; }

    /// Makes the object that runs the graph "tutorial/ID". It sleeps until Start.
    void Initialize(std::string id, GameObject& parent);
    /// From the graph's start state, whatever it did before.
    void Start();
    void Finish();
    /// It may come again: nothing is recorded.
    void Stop();
    void SendEvent(std::string_view eventId);
    /// Its graph is gone.
    void Dispose();

protected:
    /// Who overrides it calls it too.
    void Inject(Container& container) override;
    /// In the call that has enabled the graph, before its first step.
    virtual void SetVariables(Fsm&) {}

private:
    TavrinTutorialProgressService* _progress = nullptr;

    std::string _id;
    Ref<Fsm> _fsm;
    bool _isPlaying = false;
};
} // namespace Quendel
