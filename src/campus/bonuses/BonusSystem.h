#pragma once

#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

#include <string>
#include <vector>

namespace Quendel
{
class AccumulatedBonus;
class BonusRuntimeModel;
class BonusSystem;
class Fields;
class GameStaticModel;

/// A row of the static data's "bonuses".
struct TavrinBonusStaticModel
{
    std::string id;
    int maxLevel = 0;
    std::vector<float> bonus; // from level 1 on
    std::string type; // picks the bucket; empty for a research that only unlocks something
    std::string valueType; // "percentage" is shown times 100, with its sign
    std::string facultyId; // for the types that begin with FACULTY_

    void Describe(Fields& fields);
};

/// A research or a card. It removes its bonus before it goes.
class IBonusLevelProvider
{
public:
    virtual ~IBonusLevelProvider() = default;
    virtual int GetCurrentLevel() const = 0;
};

struct BonusModel
{
    const TavrinBonusStaticModel& Template;
    const IBonusLevelProvider& levelProvider;

    int CurrentLevel() const { return levelProvider.GetCurrentLevel(); }
    /// What the next level gives, or the last. -1 for a row without values.
    float CurrentBonus() const;
    /// What the current level gives. Level 0 counts as 1.
    float AppliedBonus() const;
};

/// One bonus. Its owner applies it whenever its level has changed and is above 0.
class BonusController : public Referable
{
public:
    BonusController(BonusModel model, AccumulatedBonus* bucket, BonusSystem& system)
        : _model(model), _bucket(bucket), _system(system)
    {}

    const BonusModel& Model() const { return _model; }
    void Apply();
    /// Tells nobody.
    void Remove();

private:
    BonusModel _model;
    AccumulatedBonus* _bucket; // none if the type names none
    BonusSystem& _system;
};

class BonusSystem : public Service
{
public:
    Event<BonusController> onBonusApplied;

    const std::vector<std::unique_ptr<BonusController>>& Bonuses() const { return _bonuses; }
    /// Applies nothing yet. None if there is no such row.
    BonusController* Create(const std::string& staticId, const IBonusLevelProvider& levelProvider);
    /// Withdraws and destroys those that match.
    void Remove(const std::function<bool(const BonusController&)>& matches);
    void Dispose();

private:
    void Inject(Container& container) override;

    GameStaticModel* _staticModel = nullptr;
    BonusRuntimeModel* _runtimeModel = nullptr;
    std::vector<std::unique_ptr<BonusController>> _bonuses;
};

void InstallBonuses(Container& container);
} // namespace Quendel
