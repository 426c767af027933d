#pragma once

#include "base-game/tutorial/TutorialController.h"

namespace Quendel::Core
{
/// A step of a TutorialController's graph.
class TutorialStep : public Step
{
protected:
    /// Throws in a graph that has none.
    TutorialController& Tutorial() const;
};

/// Where a tutorial may be taken up again. Entering it does nothing; a game derives its own.
class ResumableTutorialStep : public TutorialStep
{
public:
    int Number() const { return Read(_tutorialStep); }
    virtual bool ShouldResume() const { return false; }
    /// Brings about what playing the step would have.
    virtual void SkipTutorialStep() {}

protected:
    void Describe(Fields& fields) override { fields("tutorialStep", _tutorialStep); }
    void OnEnter() override { Finish(); }

private:
    GraphValue<int> _tutorialStep{-1};
};

/// In a graph it is `<Core.FinishTutorial/>`.
class FinishTutorial : public TutorialStep
{
public:
    virtual void DoFinishTutorial() { Tutorial().Finish(); }

private:
    void OnEnter() override;
};
} // namespace Quendel::Core
