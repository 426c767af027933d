#pragma once

#include "campus/people/PeopleVisuals.h"

#include <map>

namespace Quendel
{
class Figure;
class InteriorMaterialChanger;
class StatPopupPools;

enum class PeopleWalkType
{
    Normal,
    Run,
    Foodtray,
};

inline std::vector<std::string_view> Names(PeopleWalkType)
{
    return {"Normal", "Run", "Foodtray"};
}

struct PeopleWalkModel
{
    PeopleWalkType type = PeopleWalkType::Normal;
    float speed = 1; // metres a second
    float rotationSpeed = 450; // degrees a second

    void Describe(Fields& fields);
};

struct PeoplePoolSettings
{
    struct PoolSetup
    {
        eTavrinPeopleType peopleType = eTavrinPeopleType::Unknown;
        std::string prefab; // a template with a TavrinPeopleView
        int initialAmount = 0; // views made in advance

        void Describe(Fields& fields);
    };

    std::vector<PoolSetup> poolsSetup;
    std::vector<PeopleWalkModel> walkModels;

    /// None if the type has none.
    const PoolSetup* FindSetup(eTavrinPeopleType type) const;
    void Describe(Fields& fields);
};

/// The body of somebody on the campus. Its part `figure` is what one sees; content/templates/campus/people.xml has one
/// for each type of people.
class TavrinPeopleView : public PeopleView
{
public:
    eTavrinPeopleType type = eTavrinPeopleType::Unknown;

    void Initialize(UnitWalkSystem& walkSystem) override;
    void Dispose() override;
    /// These two switch only the figure: the person goes on walking and thinking.
    void Show() override;
    void Hide() override;
    void DrawAside(vec3 offset) override;
    /// Where its figure is seen: in a crowd a little off its Position.
    vec3 DrawnPosition() const;

    /// Above its head, where popups rise.
    GameObject& ContextWidgetPivot() const { return *_contextWidgetPivot; }

    /// Picks the set of looks that ShowVisual takes from.
    void InitializePrefabLoader(eRarityType rarity, eStatType mainStat);
    /// "07" is the seventh of that set. Without a set or such a look, nothing is seen.
    void ShowVisual(std::string_view suffix);
    void SetWalkType(PeopleWalkType walkType);

    float Speed() const override { return CurrentWalk().speed; }
    /// That of the present walk type, until the view goes to somebody else.
    void SetSpeed(float speed) override;
    float RotationSpeed() const override { return CurrentWalk().rotationSpeed; }

private:
    void Describe(Fields& fields) override;
    void Inject(Container& container) override;
    PeopleWalkModel CurrentWalk() const;

    const PeoplePoolSettings* _settings = nullptr;
    TavrinPeopleVisualPrefabsService* _visuals = nullptr;
    const TavrinVisualSettings::PeopleVisuals* _looks = nullptr;
    Ref<Figure> _figure;
    Ref<GameObject> _contextWidgetPivot;
    Ref<InteriorMaterialChanger> _interior; // from ShowVisual to Dispose
    std::vector<PeopleWalkModel> _walkModels;
    PeopleWalkType _currentWalkType = PeopleWalkType::Normal;
};

/// One pool for each type of people, as PeoplePoolSettings has them.
class TavrinPeopleViewsPoolService : public Service, public IPeopleViewsPoolService
{
public:
    void Initialize(GameObject& container) override;
    PeopleView* Spawn(const std::string& peopleType) override;
    void Despawn(PeopleView& view) override;

private:
    void Inject(Container& container) override;

    const PeoplePoolSettings* _settings = nullptr;
    StatPopupPools* _popups = nullptr;
    std::map<eTavrinPeopleType, Pool<TavrinPeopleView>> _pools;
    int _spawned = 0; // so that no two move in step
};
} // namespace Quendel
