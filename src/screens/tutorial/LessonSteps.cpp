/*
 * Lets a lesson's graph start and finish lessons, record their steps, switch locks and tap
 * targets, pay money and set the clock. The small base classes hold the settings and services that
 * several steps share, so a derived step often adds little more than its Do. Most steps hand their
 * settings straight to a service. CheckFsmBool and the lesson questions instead look something up
 * and send one of two events, which lets the graph branch.
 */
#include "campus/money/CurrencyService.h"
#include "campus/tutorial/InputService.h"
#include "campus/tutorial/TavrinTutorialProgressService.h"
#include "campus/tutorial/TavrinTutorialsHelper.h"
#include "campus/tutorial/TutorialCollider.h"
#include "campus/tutorial/TutorialsService.h"
#include "campus/zones/Rector.h"
#include "core-runtime/time/TimeService.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Physics.h"
#include "screens/tutorial/TutorialAction.h"
#include "server-client/UserModel.h"

// What a lesson does with its own progress and with the game: locks, money and time.
namespace Quendel
{
namespace
{
/// A step that names a lesson.
class LessonAction : public TutorialAction
{
protected:
    void Describe(Fields& fields) override { fields("tutorial", _tutorial); }
    void Inject(Container& container) override { container.Fill(_tutorialsService); }
    // The services know a lesson by the text made from its enum value. Steps that start, advance
    // and finish one lesson must therefore name the same value.
    std::string Id() const { return std::string(NameOf(_tutorial)); }

    TutorialsService* _tutorialsService = nullptr;

private:
    eTavrinTutorial _tutorial{};
};

class StartTutorial : public LessonAction
{
    void Do() override { _tutorialsService->StartTutorial(Id()); }
};
const RegisteredStep<StartTutorial> startTutorial;

class FinishTutorial : public LessonAction
{
    void Inject(Container& container) override
    {
        // The base fills `_tutorialsService`, which Do needs as well as the input service.
        LessonAction::Inject(container);
        container.Fill(_inputService);
    }
    void Do() override
    {
        // The input is freed first, so that a lock set by an earlier step doesn't outlast the
        // lesson and whatever reacts to its end finds the input open.
        _inputService->UnlockInput();
        _tutorialsService->FinishTutorial(Id());
    }

    InputService* _inputService = nullptr;
};
const RegisteredStep<FinishTutorial> finishTutorial;

class CompleteTutorialStep : public LessonAction
{
    void Describe(Fields& fields) override
    {
        // Id() depends on the lesson that the base describes, so its setting must be kept
        // alongside the step.
        LessonAction::Describe(fields);
        fields("step", _step);
    }
    // The base is not called here, so `_tutorialsService` stays null in this step. Code added to
    // it must not use that service without filling it first.
    void Inject(Container& container) override { container.Fill(_tutorialProgressService); }
    void Do() override { _tutorialProgressService->CompleteStep(Id(), _step); }

    TavrinTutorialProgressService* _tutorialProgressService = nullptr;
    int _step = 0;
};
const RegisteredStep<CompleteTutorialStep> completeTutorialStep;

// Derived steps add only Do. Describe and Inject are private but virtual, so they still run for
// them and fill both fields beforehand.
class LockAction : public TutorialAction
{
protected:
    TavrinTutorialsHelper* _tutorialsHelper = nullptr;
    eTutorialLock _tutorialLock{};

private:
    void Describe(Fields& fields) override { fields("tutorialLock", _tutorialLock); }
    void Inject(Container& container) override { container.Fill(_tutorialsHelper); }
};

class EnableTutorialLock : public LockAction
{
    void Do() override { _tutorialsHelper->EnableTutorialLock(_tutorialLock); }
};
const RegisteredStep<EnableTutorialLock> enableTutorialLock;

class DisableTutorialLock : public LockAction
{
    void Do() override { _tutorialsHelper->DisableTutorialLock(_tutorialLock); }
};
const RegisteredStep<DisableTutorialLock> disableTutorialLock;

// This call has no settings, so the template wraps the service's method and no class of its own is
// needed. The name for the graphs is given by hand.
const RegisteredStep<TutorialCall<TavrinTutorialsHelper, &TavrinTutorialsHelper::DisableAllTutorialLocks>>
    disableAllTutorialLocks("DisableAllTutorialLocks");

/// Switches the object of this name on or off as a target for taps. One without a ZoneTutorialCollider is left alone.
template <bool enable>
class SwitchTutorialCollider : public TutorialAction
{
    void Describe(Fields& fields) override { fields("name", _name); }
    void Inject(Container& container) override { container.Fill(_scenes); }
    void Do() override
    {
        GameObject* found = _scenes->Root().FindNamed(Read(_name));
        // Without the marker component nothing happens, so a name that belongs to an ordinary
        // object doesn't cost it its collider. Only the collider is switched: the object stays
        // active.
        if (found && found->Find<ZoneTutorialCollider>())
            found->Get<Collider>().enabled = enable;
    }

    Scenes* _scenes = nullptr;
    GraphValue<std::string> _name;
};
// Both steps come from one template, so each is given the name that graphs use for it.
const RegisteredStep<SwitchTutorialCollider<true>> enableTutorialCollider("EnableTutorialCollider");
const RegisteredStep<SwitchTutorialCollider<false>> disableTutorialCollider("DisableTutorialCollider");

class DisableAllTutorialColliders : public TutorialAction
{
    void Inject(Container& container) override { container.Fill(_scenes); }
    void Do() override
    {
        // Goes by the same marker as the step for a single name, and expects a Collider beside it.
        // To leave one target open, run this first and enable that one afterwards.
        for (ZoneTutorialCollider* found : _scenes->Root().FindAll<ZoneTutorialCollider>())
            found->object.Get<Collider>().enabled = false;
    }

    Scenes* _scenes = nullptr;
};
const RegisteredStep<DisableAllTutorialColliders> disableAllTutorialColliders;

class CheckFsmBool : public TutorialAction
{
    void Describe(Fields& fields) override
    {
        fields("variable", _variable)("trueEvent", _trueEvent)("falseEvent", _falseEvent);
    }
    // The variable is read once, when the step runs. A later change sends nothing.
    void Do() override { Send(Read(_variable) ? _trueEvent : _falseEvent); }

    GraphValue<bool> _variable;
    std::string _trueEvent;
    std::string _falseEvent;
};
const RegisteredStep<CheckFsmBool> checkFsmBool;

/// A question about the campus, whose answer is an event.
class LessonQuestion : public Step
{
    virtual bool IsSo() const = 0;

    void Describe(Fields& fields) override { fields("yesEvent", _yesEvent)("noEvent", _noEvent); }
    // The answer is given on entering, and the event is the step's whole result. A derived
    // question supplies IsSo, which is const and so only looks, and an Inject for what it looks
    // at.
    void OnEnter() override { Send(IsSo() ? _yesEvent : _noEvent); }

    std::string _yesEvent;
    std::string _noEvent;
};

class HasCustomNick : public LessonQuestion
{
    static constexpr auto DEFAULT_NICK = "guest";

    void Inject(Container& container) override { container.Fill(_userModel); }
    // The comparison is exact: "guest" answers no, while "Guest" already counts as a nick of the
    // player's own.
    bool IsSo() const override { return _userModel->nick.Get() != DEFAULT_NICK; }

    UserModel* _userModel = nullptr;
};
const RegisteredStep<HasCustomNick> hasCustomNick;

class HasRector : public LessonQuestion
{
    void Inject(Container& container) override { container.Fill(_rectorService); }
    bool IsSo() const override { return _rectorService->HasRectorSelected(); }

    RectorService* _rectorService = nullptr;
};
const RegisteredStep<HasRector> hasRector;

class AddMoney : public TutorialAction
{
    void Describe(Fields& fields) override { fields("Constant", _constant)("Variable", _variable); }
    void Inject(Container& container) override { container.Fill(_currencyService); }
    void Do() override
    {
        // Both amounts are added and booked as one income: a constant of 500 and a variable of 250
        // arrive as a single 750.
        _currencyService->AddMoney(
            Read(_constant) + Read(_variable), CurrencyService::CURRENCY_INCOME_ITEM_TYPE, eCurrencyConcept::Tutorial);
    }

    CurrencyService* _currencyService = nullptr;
    GraphValue<int> _constant;
    GraphValue<int> _variable;
};
const RegisteredStep<AddMoney> addMoney;

/// It also passes a second, so that whoever follows the clock hears of the new time at once.
class SetGameTime : public TutorialAction
{
    void Describe(Fields& fields) override { fields("hour", _hour)("minute", _minute); }
    void Inject(Container& container) override { container.Fill(_timeService); }
    void Do() override
    {
        // Hour and minute are joined into the one value that the time service works with.
        _timeService->SetGameTime(TimeService::ConvertToUnifiedTime(Read(_hour), Read(_minute)));
        // This has to follow the new time, as before it the tick would still move the old one. The
        // clock therefore ends slightly past the hour and minute given.
        _timeService->Tick(1);
    }

    TimeService* _timeService = nullptr;
    GraphValue<int> _hour;
    GraphValue<int> _minute;
};
const RegisteredStep<SetGameTime> setGameTime;
} // namespace
} // namespace Quendel
