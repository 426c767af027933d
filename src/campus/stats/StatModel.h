#pragma once

#include "engine/data/OrderedMap.h"
#include "engine/objects/Service.h"

#include <optional>
#include <string>
#include <string_view>

namespace Quendel
{
class Fields;
class GameStaticModel;

/// What a stat's value needs to know of its kind.
struct StatStaticModel
{
    std::string id;
    int maxValue = 0;
    float deltaPerHour = 0; // of the game, while awake
    float deltaRegenerationPerHour = 0; // while asleep
    int alertThreshold = 0;

    void Describe(Fields& fields);
};

/// A row of the static data's "stats".
struct TavrinStatStaticModel : StatStaticModel
{
    std::vector<std::string> holders; // who gets a rolled value: "student", "teacher"
    std::string generatorType;
    std::string icon;
    std::string iconLimit;
    std::string nameKey; // the stem of its texts: UI_SCIENCE_STAT

    bool IsHeldBy(std::string_view holder) const;
    void Describe(Fields& fields);
};

struct StatModel
{
    const StatStaticModel* staticModel = nullptr;
    int value = 0;
    /// What a teacher's class in this subject gives. Only the stats made by TeacherStatModel have it.
    std::optional<int> deltaPoints = std::nullopt;
};

inline StatModel TeacherStatModel(const StatStaticModel& staticModel, int value, int deltaPoints)
{
    return {&staticModel, value, deltaPoints};
}

/// By stat id.
using StatModels = OrderedMap<std::string, StatModel>;

struct TeacherStatPersistentModel
{
    int value = 0;
    int deltaValue = 0; // its deltaPoints

    void Describe(Fields& fields);
};

class TavrinStatStaticModelsService : public Service
{
public:
    static constexpr auto STAT_STUDENT_HOLDER = "student", STAT_TEACHER_HOLDER = "teacher";
    static constexpr auto STAT_MOTIVATION_ID = "motivation", STAT_PRESTIGE_ID = "prestige", STAT_CACHE_ID = "cache",
                          STAT_SALARY_ID = "salary", STAT_RARITY_ID = "rarity";

    /// These two are in the order of the table.
    std::vector<const TavrinStatStaticModel*> Stats() const;
    std::vector<std::string> GetStaticModelIds() const;
    /// None if the id is absent.
    const TavrinStatStaticModel* FindStatStaticModel(std::string_view id) const;

private:
    void Inject(Container& container) override;

    const GameStaticModel* _staticModel = nullptr;
};
} // namespace Quendel
