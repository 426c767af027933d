/*
 * Connects rows of static bonus data to the buckets that the game rules read. Creating a bonus
 * resolves its type to a bucket once; applying it writes the value for the current level there
 * under the row's id and then tells the listeners. Removal takes the entry out again before the
 * controller is destroyed, so the buckets hold no value of a bonus that is gone.
 */
#include "campus/bonuses/BonusSystem.h"

#include "campus/bonuses/BonusRuntimeModel.h"
#include "campus/stats/StatType.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/objects/Container.h"
#include "game-data/GameStaticModel.h"

#include <algorithm>

namespace Quendel
{
const StaticSection<TavrinBonusStaticModel> bonusesSection("bonuses");

namespace
{
using Buckets = BonusRuntimeModel;

// Pointers to members, so the table is constant and works on whichever model FindBucket is given.
constexpr std::pair<std::string_view, AccumulatedBonus Buckets::*> campusTypes[] = {
    {"TOTAL_EARNINGS", &Buckets::TotalEarning},
    {"CLEANING_SPEED", &Buckets::CleaningSpeed},
    {"REPAIR_SPEED", &Buckets::RepairSpeed},
    {"EAT_BONUS", &Buckets::EatBonus},
    {"FREE_TIME_BONUS", &Buckets::FreeTimeBonus},
    {"CLASSROOM_ENERGY_ALL", &Buckets::ClassroomEnergyBonus},
    {"INSTALLATION_SPEED", &Buckets::InstallationBonus},
    {"CONSTRUCTION_SPEED", &Buckets::ConstructionBonus},
    {"STUDENT_VELOCITY", &Buckets::StudentSpeedBonus},
    {"ACADEMIC_YEARS", &Buckets::AcademicYearsBonus},
    {"GYM_MOTIVATION", &Buckets::GymMotivationBonus},
    {"EXTRACURRICULAR_ALL", &Buckets::ExtracurricularBonus},
};

constexpr std::pair<std::string_view, const char*> staffTypes[] = {
    {"TEACHER_MAX_CAPACITY", "Teacher"},
    {"CHEF_MAX_CAPACITY", "Chef"},
    {"JANITOR_MAX_CAPACITY", "Janitor"},
};

/// The types of teaching are FACULTY or a subject, and one of these endings: FACULTY_EARNING, ARTS_ENERGY.
constexpr struct
{
    const char* ending;
    KeyedBonus<std::string> Buckets::* byFaculty;
    KeyedBonus<eStatType> Buckets::* bySubject;
} teachingTypes[] = {
    {"_EARNING", &Buckets::FacultyEarningBonus, &Buckets::StatEarningBonus},
    {"_LEARNING", &Buckets::FacultyLearningBonus, &Buckets::StatLearningBonus},
    {"_LEARNING_CAPACITY", &Buckets::FacultyLearningCapacity, &Buckets::StatLearningCapacity},
    {"_ENERGY", &Buckets::FacultyClassroomEnergyBonus, &Buckets::StatClassroomEnergyBonus},
};

// Compares whole names, case included, so "_LEARNING" can't catch a "_LEARNING_CAPACITY" type.
// Keyed buckets are made on first use, and the pointer stays valid as more keys arrive because
// std::map doesn't move its nodes.
AccumulatedBonus* FindBucket(Buckets& buckets, const TavrinBonusStaticModel& row)
{
    for (const auto& [type, bucket] : campusTypes)
        if (row.type == type)
            return &(buckets.*bucket);
    for (const auto& [type, worker] : staffTypes)
        if (row.type == type)
            return &buckets.WorkersMaxCapacityBonus[worker];
    for (const auto& [ending, byFaculty, bySubject] : teachingTypes)
    {
        if (row.type == std::string("FACULTY") + ending)
            return &(buckets.*byFaculty)[row.facultyId];
        for (const eStatType subject : GetAcademicStats())
            if (row.type == ToUpper(NameOf(subject)) + ending)
                return &(buckets.*bySubject)[subject];
    }
    // An empty type is legal and gets no bucket in silence; only an unknown name is reported.
    if (!row.type.empty())
        LogError("No correct type found named: " + row.type);
    return nullptr;
}

// The list must not be empty, or the upper bound would be -1. Both callers check this first.
float NearestEntry(const std::vector<float>& values, int index)
{
    return values[static_cast<size_t>(std::clamp(index, 0, static_cast<int>(values.size()) - 1))];
}
} // namespace

void TavrinBonusStaticModel::Describe(Fields& fields)
{
    fields("id", id)("maxLevel", maxLevel)("bonus", bonus)("type", type);
    fields("valueType", valueType)("facultyId", facultyId);
}

// The list starts at level 1, so the level itself is the index of the next value. With three
// values and maxLevel 3, level 1 reads the second and level 3 is held at the third.
float BonusModel::CurrentBonus() const
{
    return Template.bonus.empty() ? -1 : NearestEntry(Template.bonus, std::min(CurrentLevel(), Template.maxLevel));
}

// One entry before CurrentBonus: levels 0 and 1 read the first value, level 3 the third, and level
// 9 of three values still the third.
float BonusModel::AppliedBonus() const
{
    return Template.bonus.empty() ? 0 : NearestEntry(Template.bonus, std::max(CurrentLevel(), 1) - 1);
}

// The bucket is written before the event, so listeners read the new total. A bonus without a
// bucket raises the event too.
void BonusController::Apply()
{
    if (_bucket)
        _bucket->AddBonus(_model.Template.id, _model.AppliedBonus());
    _system.onBonusApplied(*this);
}

void BonusController::Remove()
{
    if (_bucket)
        _bucket->RemoveBonus(_model.Template.id);
}

void BonusSystem::Inject(Container& container)
{
    container.Fill(_staticModel, _runtimeModel);
}

BonusController* BonusSystem::Create(const std::string& staticId, const IBonusLevelProvider& levelProvider)
{
    const auto* row = _staticModel->Find<TavrinBonusStaticModel>(staticId);
    if (!row)
        return nullptr;
    // The model keeps references, so the row and the level provider must outlive the controller.
    const BonusModel model{*row, levelProvider};
    return _bonuses.emplace_back(std::make_unique<BonusController>(model, FindBucket(*_runtimeModel, *row), *this))
        .get();
}

void BonusSystem::Remove(const std::function<bool(const BonusController&)>& matches)
{
    std::erase_if(_bonuses, [&](const std::unique_ptr<BonusController>& bonus) {
        const bool goes = matches(*bonus);
        // The value is withdrawn while the controller still exists; erase_if destroys it
        // afterwards.
        if (goes)
            bonus->Remove();
        return goes;
    });
}

// Goes through Remove instead of clearing the list, so that the runtime model is emptied of these
// bonuses too.
void BonusSystem::Dispose()
{
    Remove([](const BonusController&) { return true; });
}

void InstallBonuses(Container& container)
{
    container.Bind<BonusRuntimeModel>();
    container.Bind<BonusSystem>();
}
} // namespace Quendel
