/*
 * Converts the applicants and the roll counters between live objects and plain models for the
 * save. Saving copies them as they stand. Loading forces numbers into range, drops stats that have
 * no static row, and rebuilds candidates through their constructor, so the stat rows and the looks
 * must be available by then. Candidates of any type are saved, but only teachers are loaded.
 */
#include "campus/draft/DraftPersistence.h"

#include "campus/draft/DraftService.h"
#include "campus/draft/DraftSystem.h"
#include "campus/people/PeopleVisuals.h"
#include "engine/data/Fields.h"
#include "engine/objects/Container.h"

#include <algorithm>

namespace Quendel
{
namespace
{
constexpr auto teacher = eTavrinPeopleType::Teacher;

DraftCandidatePersistentModel SaveCandidate(const DraftCandidateController& candidate)
{
    // The values follow the order in which the model declares its fields, so the two must change
    // together. The empty braces stand for the stats, which the loop fills in.
    DraftCandidatePersistentModel saved{{}, candidate.generatorType, static_cast<int>(candidate.type), candidate.hired,
        candidate.offerReceived, candidate.offerReceivedAmount, candidate.Model.visualId, candidate.Model.nameId};
    // A stat without delta points is saved with 0, so after loading the two cases can't be told
    // apart.
    for (const auto& [id, stat] : candidate.Model.Stats)
        saved.stats[id] = {stat.value, stat.deltaPoints.value_or(0)};
    return saved;
}

StatModels LoadStats(const DraftCandidatePersistentModel& saved, const TavrinStatStaticModelsService& rows)
{
    // A copy, because indexing adds a rarity when the save has none; the maximum below then lifts
    // it to Draft at least.
    auto wanted = saved.stats;
    int& rarity = wanted[TavrinStatStaticModelsService::STAT_RARITY_ID].value; // there is no look without one
    rarity = std::max(rarity, static_cast<int>(eRarityType::Draft));

    StatModels stats;
    // An id without a row is dropped, the rest are clamped: with a maxValue of 100, a value of 130
    // becomes 100 and a delta of -150 becomes -100. No row may have a negative maxValue, as
    // std::clamp needs its bounds in order.
    for (const auto& [id, stat] : wanted)
        if (const TavrinStatStaticModel* row = rows.FindStatStaticModel(id))
            stats[id] = TeacherStatModel(
                *row, std::clamp(stat.value, 0, row->maxValue), std::clamp(stat.delta, -row->maxValue, row->maxValue));
    return stats;
}

// Works on its own copy and keeps the keys: values of -5 and 3 come back as 0 and 3.
OrderedMap<int, int> NoneBelowZero(OrderedMap<int, int> values)
{
    for (auto& [type, value] : values)
        value = std::max(value, 0);
    return values;
}
} // namespace

void DraftCandidatePersistentModel::DraftStatModel::Describe(Fields& fields)
{
    fields("value", value)("delta", delta);
}

void DraftCandidatePersistentModel::Describe(Fields& fields)
{
    fields("stats", stats)("generatorType", generatorType)("type", type)("hired", hired);
    fields("offerReceived", offerReceived)("offerReceivedAmount", offerReceivedAmount);
    fields("visualId", visualId)("nameId", nameId);
}

void DraftPersistentModel::Describe(Fields& fields)
{
    fields("candidates", candidates)("lastRollTime", lastRollTime)("rollsByVideoDone", rollsByVideoDone);
    fields("lastResetTimeStamp", lastResetTimeStamp);
}

void DraftPersistentGeneratorService::Inject(Container& container)
{
    _services = &container;
    container.Fill(_draftSystem, _draftService);
}

DraftPersistentModel DraftPersistentGeneratorService::Save() const
{
    DraftPersistentModel saved{
        {}, _draftService->LastRollsTime, _draftService->RollsByVideoDone, _draftService->LastResetTimeStamp};
    for (const auto& [type, candidates] : _draftSystem->GetCandidates())
        std::ranges::transform(candidates, std::back_inserter(saved.candidates[static_cast<int>(type)]),
            [](const auto& candidate) { return SaveCandidate(*candidate); });
    return saved;
}

void DraftPersistentGeneratorService::Load(const DraftPersistentModel& saved)
{
    _draftService->LastRollsTime = NoneBelowZero(saved.lastRollTime);
    _draftService->RollsByVideoDone = NoneBelowZero(saved.rollsByVideoDone);
    _draftService->LastResetTimeStamp = std::max(saved.lastResetTimeStamp, 0);

    // Without teachers in the save this stays empty, and LoadCandidates is called with it all the
    // same.
    DraftSystem::CandidatesByType candidates;
    if (const auto* teachers = saved.candidates.Find(static_cast<int>(teacher)))
        for (const DraftCandidatePersistentModel& candidate : *teachers)
            candidates[teacher].push_back(LoadTeacher(candidate));
    _draftSystem->LoadCandidates(std::move(candidates));
}

// The saved type isn't read, as the list that the candidate came from has already settled it.
std::unique_ptr<DraftCandidateController> DraftPersistentGeneratorService::LoadTeacher(
    const DraftCandidatePersistentModel& saved) const
{
    // Passing the stats keeps the constructor from rolling new ones, and lets it draw a look that
    // suits them.
    auto candidate = std::make_unique<DraftCandidateController>(
        *_services, teacher, saved.generatorType, LoadStats(saved, _services->Get<TavrinStatStaticModelsService>()));
    candidate->hired = saved.hired;
    // Being hired implies an answered offer. With hired set and this flag left false, AwaitsOffer
    // could be true again and the candidate be hired twice.
    candidate->offerReceived = saved.offerReceived || saved.hired;
    candidate->offerReceivedAmount = std::max(saved.offerReceivedAmount, 0);

    // In place of a look or a name that doesn't exist, the one that was just drawn stays.
    const int looks = _services->Get<TavrinPeopleVisualPrefabsService>().CalculatePrefabsCount(
        teacher, candidate->Rarity(), candidate->GetMainStat());
    if (saved.visualId >= 1 && saved.visualId <= looks)
        candidate->Model.visualId = saved.visualId;
    // MAX_NAMES itself is out of range, unlike the last look above, since GenerateRandomName draws
    // below it.
    if (saved.nameId >= 1 && saved.nameId < TavrinPeopleModel::MAX_NAMES)
        candidate->Model.nameId = saved.nameId;
    return candidate;
}
} // namespace Quendel
