/*
 * Supplies the steps with which a tutorial graph filters clicks, plays a sound, records progress,
 * and resumes or ends. Each does its work in OnEnter and finishes within the same call, so none of
 * them holds the graph up. Those that change the tutorial keep nothing but their fields: they
 * reach the controller of their graph through Tutorial() and leave the result there. The constants
 * at the end register the types.
 */
#include "base-game/tutorial/TutorialSteps.h"

#include "core-runtime/audio/Audio.h"
#include "engine/objects/Container.h"

namespace Quendel::Core
{
TutorialController& TutorialStep::Tutorial() const
{
    // Looked up at each call and not kept, so a step in the wrong graph fails when it first asks,
    // not when it is made.
    if (auto* tutorial = Graph().Controller<TutorialController>())
        return *tutorial;
    throw std::logic_error(std::string(Name()) + " belongs in the graph of a TutorialController");
}

void FinishTutorial::OnEnter()
{
    Finish();
    DoFinishTutorial();
}

namespace
{
/// Without a `clickableObject`, nothing can be clicked. A menu that starts to move later takes the filter away.
class FilterInput : public TutorialStep
{
    void Describe(Fields& fields) override
    {
        fields("clickableObject", _clickableObject);
        fields("clickableWithoutCallbackObjects", _clickableWithoutCallbackObjects);
    }

    void OnEnter() override
    {
        // The filter is meant to outlast this step, which finishes at once. UnfilterInput is the
        // step that lifts it.
        Tutorial().Filter(Read(_clickableObject), _clickableWithoutCallbackObjects);
        Finish();
    }

    GraphValue<std::string> _clickableObject{"fdsagdfhgfdhdgasd"}; // no object's name, and not the menus' own lock
    std::vector<std::string> _clickableWithoutCallbackObjects;
};

class UnfilterInput : public TutorialStep
{
    void OnEnter() override
    {
        Tutorial().Unfilter();
        Finish();
    }
};

class PlaySound : public Step
{
    void Describe(Fields& fields) override { fields("soundName", _soundName); }
    void Inject(Container& container) override { container.Fill(_soundService); }

    void OnEnter() override
    {
        _soundService->PlaySound(Read(_soundName));
        // Does not wait for the sound to end.
        Finish();
    }

    SoundService* _soundService = nullptr;
    GraphValue<std::string> _soundName;
};

class SetTutorialProgress : public TutorialStep
{
    void Describe(Fields& fields) override { fields("progressLevel", _progressLevel); }

    void OnEnter() override
    {
        Tutorial().SetProgress(Read(_progressLevel));
        Finish();
    }

    GraphValue<int> _progressLevel;
};

class TrackTutorialStep : public TutorialStep
{
    void Describe(Fields& fields) override { fields("tutorialStep", _tutorialStep); }

    void OnEnter() override
    {
        Tutorial().TrackStep(Read(_tutorialStep));
        Finish();
    }

    GraphValue<int> _tutorialStep;
};

/// Resumes while the progress is below its number; skipping it sets the progress to that.
class ResumeBelowProgress : public ResumableTutorialStep
{
    // With the number 3, progress 2 resumes here and progress 3 does not. At the default of -1, no
    // progress from 0 up resumes.
    bool ShouldResume() const override { return Tutorial().GetProgress() < Number(); }
    void SkipTutorialStep() override { Tutorial().SetProgress(Number()); }
};

const RegisteredStep<FilterInput> filterInput;
const RegisteredStep<UnfilterInput> unfilterInput;
const RegisteredStep<PlaySound> playSound;
const RegisteredStep<SetTutorialProgress> setTutorialProgress;
const RegisteredStep<TrackTutorialStep> trackTutorialStep;
const RegisteredStep<ResumableTutorialStep> resumableTutorialStep;
const RegisteredStep<ResumeBelowProgress> resumeBelowProgress;
const RegisteredStep<FinishTutorial> finishTutorial("Core.FinishTutorial");
} // namespace
} // namespace Quendel::Core
