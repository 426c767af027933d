#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <string_view>

namespace Quendel
{
class Fsm;

/// One lesson: when it may start, when the player has already done what it teaches, and what its graph is told.
class TutorialController
{
public:
    virtual ~TutorialController() = default;

    const std::string& Id() const;
    bool IsCompleted() const;
    /// From Start to Finish.
    bool IsPlaying() const { return _isPlaying; }

    virtual bool ShouldStart() { return true; }
    virtual bool ShouldBeCompleted() { return false; }

    void Start();
    void Finish();

protected:
    /// In the call that has enabled the graph, before its first step.
    virtual void SetVariables(Fsm&) {}

private:
    bool _isPlaying = false;
};
} // namespace Quendel
