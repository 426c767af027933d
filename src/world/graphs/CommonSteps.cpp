#include "engine/data/Random.h"
#include "engine/objects/Container.h"
#include "world/graphs/Step.h"

/// The steps that any graph may use.
namespace Quendel::CommonSteps
{
/// Finishes after `seconds`, or after a random time between that and `upTo`.
class Wait : public Step
{
    void Describe(Fields& fields) override { fields("seconds", _seconds)("upTo", _upTo); }
    void Inject(Container& container) override { container.Fill(_random); }

    void OnEnter() override
    {
        _left = Read(_upTo) > Read(_seconds) ? _random->Number(Read(_seconds), Read(_upTo)) : Read(_seconds);
        OnUpdate(0);
    }

    void OnUpdate(float seconds) override
    {
        if ((_left -= seconds) <= 0)
            Finish();
    }

    Random* _random = nullptr;
    GraphValue<float> _seconds, _upTo;
    double _left = 0;
};
const RegisteredStep<Wait> wait;
} // namespace Quendel::CommonSteps
