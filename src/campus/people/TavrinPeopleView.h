#pragma once

#include "campus/people/TavrinPeopleModel.h"

#include <map>

namespace Quendel
{
class Figure;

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
        int prefabsCount = 1; // how many different looks such people have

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
    /// These two switch only the figure: the person goes on walking and thinking.
    void Show() override;
    void Hide() override;
    void DrawAside(vec3 offset) override;
    /// Where its figure is seen: in a crowd a little off its Position.
    vec3 DrawnPosition() const;

    /// The same number gives the same look.
    void ShowVisual(int visualId);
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
    Ref<Figure> _figure;
    std::vector<PeopleWalkModel> _walkModels;
    PeopleWalkType _currentWalkType = PeopleWalkType::Normal;
};

/// One pool for each type of people, as PeoplePoolSettings has them.
class TavrinPeopleViewsPoolService : public Service, public IPeopleViewsPoolService
{
public:
    void Initialize(GameObject& container) override;
    void Dispose() override;
    PeopleView* Spawn(const std::string& peopleType) override;
    void Despawn(PeopleView& view) override;

private:
    struct TypePool
    {
        Ref<GameObject> object;
        Pool<TavrinPeopleView> views;
    };

    void Inject(Container& container) override;

    const PeoplePoolSettings* _settings = nullptr;
    std::map<eTavrinPeopleType, TypePool> _pools;
};
} // namespace Quendel
