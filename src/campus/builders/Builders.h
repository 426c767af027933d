#pragma once

#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

#include <deque>
#include <string_view>
#include <vector>

namespace Quendel
{
class BuilderView;
class GameObject;
class TavrinZoneController;
class UserModel;
class ZoneController;
class ZonesSystem;

/// The teams, in the order in which the player gets them. Each has a template: BuildersTeamRed.
enum class eTavrinBuilderType
{
    Red,
    Blue,
    Green,
    Brown,
};

inline std::vector<std::string_view> Names(eTavrinBuilderType)
{
    return {"Red", "Blue", "Green", "Brown"};
}

/// One builder, who shows as a team of figures on the site where it works.
class BuilderController
{
public:
    explicit BuilderController(BuilderView* view);

    /// Each may be none.
    BuilderView* View() const;
    ZoneController* WorkingZone() const;
    bool IsBusy() const { return WorkingZone() != nullptr; }

    /// False if it is busy already.
    bool GoWork(ZoneController& zone);
    /// False if it was idle already.
    bool Rest();

private:
    Ref<BuilderView> _view;
    Ref<ZoneController> _workingZone;
};

/// The campus's builders: as many as the player has of the resource "builder". None is ever taken away.
class BuildersService : public Service
{
public:
    static constexpr int MAX_BUILDERS = 4;

    Event<BuilderController&> onBuilderCreated;
    Event<BuilderController&> onBuilderGoToWork;
    Event<BuilderController&> onBuilderGoToRest;

    /// When the campus has loaded: makes the builders, with their figures below the object, and sends them to the
    /// constructions that go on.
    void Initialize(GameObject& container);
    /// Initialize may follow again.
    void Dispose();

    int MaxBuilders() const { return MAX_BUILDERS; }
    bool HasMaxBuilders() const { return std::ssize(_builders) >= MAX_BUILDERS; }
    const std::deque<BuilderController>& Builders() const { return _builders; }
    std::vector<const BuilderController*> IdleBuilders() const { return Those(false); }
    std::vector<const BuilderController*> BusyBuilders() const { return Those(true); }
    /// The first, or none.
    BuilderController* AnyIdle();
    bool ThereIsAnyIdle() const { return AreEnoughBuildersIdle(1); }
    bool AreEnoughBuildersIdle(int count) const;
    bool HaveEnoughBuilders(const TavrinZoneController& zone) const;

    /// False for none, and for one who is busy.
    bool PutToWork(BuilderController* builder, ZoneController& zone);
    /// False if nobody was at work.
    bool Release(BuilderController& builder);
    bool Release(const ZoneController& zone);

private:
    void Inject(Container& container) override;
    void OnBuilderAmountChanged(int amount);
    void CreateBuilder();
    std::vector<const BuilderController*> Those(bool busy) const;

    UserModel* _user = nullptr;
    ZonesSystem* _zones = nullptr;
    Ref<GameObject> _teams;
    std::deque<BuilderController> _builders;
};
} // namespace Quendel
