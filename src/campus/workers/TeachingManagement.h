#pragma once

#include "engine/objects/Service.h"

#include <utility>

namespace Quendel
{
class CitySystem;
struct TavrinCityStaticModel;

/// How hard the classes are, on the whole campus. Harder ones teach more, and tire more.
class TeachingManagementService : public Service
{
public:
    static constexpr float TEACHING_DEFAULT_BALANCE = 0.5f;

    /// From 0, the easiest, to 1.
    float Balance() const { return _balance; }
    void SetBalance(float balance);

    /// What is added to a teacher's points: 0.2 is a fifth more.
    float SubjectModifier() const { return SubjectModifier(_balance); }
    float SubjectModifier(float balance) const;
    /// The factor on the energy that a class costs.
    float FatigueModifier() const { return FatigueModifier(_balance); }
    float FatigueModifier(float balance) const;

    /// Those two at 0 and at 1.
    std::pair<float, float> GetMinMaxBonus() const;
    std::pair<float, float> GetMinMaxPenalty() const;

private:
    void Inject(Container& container) override;
    const TavrinCityStaticModel& Row() const;

    CitySystem* _cities = nullptr;
    float _balance = TEACHING_DEFAULT_BALANCE;
};
} // namespace Quendel
