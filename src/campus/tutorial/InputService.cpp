/*
 * Locks and unlocks the player's input, and offers both to lesson graphs as steps. A step gets the
 * service injected, calls it when it is entered and finishes at once, so the graph doesn't wait
 * for a touch. A lock stays after its step has finished, until another replaces it or an unlock
 * step runs.
 */
#include "campus/tutorial/InputService.h"

#include "engine/canvas/FilteredInputModule.h"
#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "world/graphs/Step.h"
#include "world/selection/SelectService.h"

namespace Quendel
{
void InputService::Inject(Container& container)
{
    container.Fill(_input, _select);
}

void InputService::LockInput(const std::string& allowedElement)
{
    _select->Lock(allowedElement); // which locks the screens too
    LogInfo("#Input# Input locked to " + allowedElement + " and select to Invalid");
}

void InputService::UnlockInput()
{
    _input->clickableWithoutCallbackObjects.clear();
    _input->onTouchHandled.ForgetAll();
    _input->onTouchUnhandled.ForgetAll();
    _select->Unlock();
    LogInfo("#Input# Input unlocked and select unfiltered.");
}

namespace
{
// Derived steps supply Do and leave OnEnter alone, so that none can forget to finish.
class InputAction : public Step
{
    virtual void Do(InputService& input) = 0;

    void Inject(Container& container) override { container.Fill(_input); }
    void OnEnter() override
    {
        Do(*_input);
        Finish();
    }

    InputService* _input = nullptr;
};

/// Nothing can be touched.
class LockInput : public InputAction
{
    void Do(InputService& input) override { input.LockInput(InputConstants::LOCK_ALL_FILTER); }
};
const RegisteredStep<LockInput> lockInput;

class LockInputToElement : public InputAction
{
    void Describe(Fields& fields) override { fields("ElementName", _elementName); }
    // Read on entering, so the name is the one that the graph's value has at that moment.
    void Do(InputService& input) override { input.LockInput(Read(_elementName)); }

    GraphValue<std::string> _elementName;
};
const RegisteredStep<LockInputToElement> lockInputToElement;

class UnlockInput : public InputAction
{
    void Do(InputService& input) override { input.UnlockInput(); }
};
const RegisteredStep<UnlockInput> unlockInput;
} // namespace
} // namespace Quendel
