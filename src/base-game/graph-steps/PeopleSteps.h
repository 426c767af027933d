#pragma once

#include "world/graphs/Step.h"

namespace Quendel
{
class PeopleController;
class PeopleSystem;

/// A step for the person with the id `peopleId`; without that attribute, the one in the graph's variable "PeopleId".
/// If there is no such person, it logs that and finishes.
class PeopleStateMachineBaseAction : public Step
{
protected:
    /// Who overrides these two calls them first.
    void Describe(Fields& fields) override;
    void Inject(Container& container) override;
    virtual void OnEnterInternal() = 0;

    /// Throws once the person is gone.
    PeopleController& Person() const;
    PeopleSystem& People() const { return *_peopleSystem; }

private:
    static constexpr int notGiven = -1;

    void OnEnter() final;

    GraphValue<int> _peopleId{notGiven};
    PeopleSystem* _peopleSystem = nullptr;
    Ref<PeopleController> _person;
};
} // namespace Quendel
