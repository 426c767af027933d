/*
 * Keeps the stats of one person in a stats service of its own and puts their changes on show as
 * popups. Reads and writes pass through to that service, and the subject figures are worked out
 * from its current values on every call. When a stat falls below its threshold, the service calls
 * back and a warning may appear. The person must outlive this object, which holds it by reference.
 */
#include "campus/people/PeopleStats.h"

#include "campus/people/TavrinPeopleController.h"
#include "campus/stats/Subjects.h"

namespace Quendel
{
PeopleStatsSubController::PeopleStatsSubController(TavrinPeopleController& person)
    : _person(person),
      _stats(person.Services().Create<TavrinStatsService>()),
      _popups(person.Services().Get<StatPopupPools>())
{
    _stats->onStatBelowThreshold.Call(
        this, [this](StatController& stat) { ShowStatLow(ToStat(stat.Model().staticModel->id)); });
}

void PeopleStatsSubController::Initialize()
{
    _stats->Initialize(-1, 0, true);
}

void PeopleStatsSubController::Dispose()
{
    // The service is paused rather than destroyed, because the getters go on reading from it.
    _stats->Paused = true;
    _popups.Clear();
}

float PeopleStatsSubController::GetDeltaPerHourStat(eStatType type) const
{
    const StatController* stat = _stats->GetStat(type);
    return stat ? stat->Model().staticModel->deltaPerHour : 0;
}

float PeopleStatsSubController::GetDeltaRegenerationPerHourStat(eStatType type) const
{
    const StatController* stat = _stats->GetStat(type);
    return stat ? stat->Model().staticModel->deltaRegenerationPerHour : 0;
}

float PeopleStatsSubController::GetEnergyValueNormalized() const
{
    const StatController* energy = _stats->GetStat(eStatType::Energy);
    // Both numbers are cast first, as whole-number division would give 0 for anything short of
    // full: 30 of 120 is 0.25. A person without the stat counts as having no energy.
    return energy ? static_cast<float>(energy->Value()) / static_cast<float>(energy->MaxValue()) : 0;
}

std::map<eStatType, int> PeopleStatsSubController::ValuesOf(const auto& types) const
{
    std::map<eStatType, int> values;
    for (const eStatType type : types)
        values[type] = GetStat(type);
    return values;
}

std::map<eStatType, int> PeopleStatsSubController::GetAcademicStats() const
{
    // The qualifier is needed: the member of the same name would otherwise hide the free function
    // that lists the subjects.
    return ValuesOf(Quendel::GetAcademicStats());
}

std::map<eStatType, int> PeopleStatsSubController::GetAllStats() const
{
    return ValuesOf(GetCharacterStats());
}

float PeopleStatsSubController::GetAcademicMedian() const
{
    return MeanOfSubjects([this](eStatType stat) { return GetStat(stat); });
}

eStatType PeopleStatsSubController::GetHighestAcademitStat() const
{
    return BestSubject([this](eStatType stat) { return GetStat(stat); });
}

void PeopleStatsSubController::ModifyStat(eStatType type, int delta, bool show)
{
    _stats->ModifyStat(type, delta);
    // The change is made before this test, so it counts even when nobody sees it, and the popup
    // gets the energy as it is afterwards.
    if (show && _person.AnimationCulling().IsVisible())
        _popups.ShowDelta(type, delta, GetEnergyValueNormalized(), _person.View()->ContextWidgetPivot());
}

void PeopleStatsSubController::ShowStatLow(eStatType type)
{
    if ((type == eStatType::Motivation || type == eStatType::Energy) && _person.AnimationCulling().IsVisible())
        _popups.ShowLow(type, _person.View()->ContextWidgetPivot());
}

int PeopleStatsSubController::GetDeltaPointsForSubject(eStatType type) const
{
    const StatController* stat = _stats->Find(ToStringLower(type));
    return stat ? stat->DeltaPoints() : 0;
}

void PeopleStatsSubController::OverrideStatAsTeacherStat(eStatType type, int value, int deltaPoints)
{
    // Only a stat that the person already has can be overridden, as its static row is carried over
    // into the new model; for others nothing happens.
    if (const StatController* stat = _stats->Find(ToStringLower(type)))
        _stats->OverrideAsTeacherStat(type, TeacherStatModel(*stat->Model().staticModel, value, deltaPoints));
}
} // namespace Quendel
