#include "campus/builders/Builders.h"

#include "campus/zones/TavrinSlotView.h"
#include "engine/look/Animator.h"
#include "engine/objects/GameObject.h"
#include "server-client/UserModel.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
/// A team. Its figures are the parts called "worker".
class BuilderView : public Component
{
public:
    /// A figure without a place stays unseen.
    void AnimateOnSlots(const std::vector<SlotController*>& slots)
    {
        for (size_t i = 0; i < std::min(_workers.size(), slots.size()); ++i)
        {
            const BaseSlotView& place = *slots[i]->View();
            _workers[i]->object.SetActive(true);
            _workers[i]->transform.SetWorldPosition(place.Position());
            _workers[i]->transform.SetWorldRotation(place.Rotation());
            _workers[i]->Play(place.animationName);
        }
    }

    void Hide()
    {
        for (Animator* worker : _workers)
            worker->object.SetActive(false);
    }

private:
    void Describe(Fields& fields) override { fields("worker", _workers); }

    std::vector<Ref<Animator>> _workers;
};

namespace
{
const Registered<BuilderView> builderView;

const std::string resourceName = "builder";

/// From the south, where the camera is: a scaffold has places on every side.
std::vector<SlotController*> FreeBuilderSlots(ZoneController& zone)
{
    zone.Slots().RefreshSlots();
    std::vector<SlotController*> slots = zone.Slots().FindSlots(FreeSlotOf(eSlotType::Builder));
    std::ranges::stable_sort(slots, std::greater(), [](SlotController* slot) { return slot->View()->Position().z; });
    return slots;
}
} // namespace

BuilderController::BuilderController(BuilderView* view) : _view(view)
{
    Rest();
}

BuilderView* BuilderController::View() const
{
    return _view;
}

ZoneController* BuilderController::WorkingZone() const
{
    return _workingZone;
}

bool BuilderController::GoWork(ZoneController& zone)
{
    if (IsBusy())
        return false;
    _workingZone = &zone;
    if (_view)
        _view->AnimateOnSlots(FreeBuilderSlots(zone));
    return true;
}

bool BuilderController::Rest()
{
    if (_view)
        _view->Hide();
    return std::exchange(_workingZone, nullptr) != nullptr;
}

void BuildersService::Inject(Container& container)
{
    container.Fill(_user, _zones);
}

void BuildersService::Initialize(GameObject& container)
{
    Dispose();
    _teams = &container.AddChild("Builders");
    _user->resources[resourceName].Watch(this, &BuildersService::OnBuilderAmountChanged);
    for (ZoneController* zone : _zones->Find([](auto& each) { return each.Build().IsBuilding(); }))
        PutToWork(AnyIdle(), *zone);
}

void BuildersService::Dispose()
{
    if (const auto watched = _user->resources.find(resourceName); watched != _user->resources.end())
        watched->second.changed.Forget(this);
    _builders.clear();
    if (_teams)
        _teams->Destroy();
}

void BuildersService::OnBuilderAmountChanged(int amount)
{
    while (std::ssize(_builders) < amount && !HasMaxBuilders())
        CreateBuilder();
}

void BuildersService::CreateBuilder()
{
    const std::string team = "BuildersTeam" + std::string(Names(eTavrinBuilderType()).at(_builders.size()));
    onBuilderCreated(_builders.emplace_back(_teams ? &_teams->Make<BuilderView>(team) : nullptr));
}

std::vector<const BuilderController*> BuildersService::Those(bool busy) const
{
    std::vector<const BuilderController*> found;
    for (const BuilderController& builder : _builders)
        if (builder.IsBusy() == busy)
            found.push_back(&builder);
    return found;
}

BuilderController* BuildersService::AnyIdle()
{
    const auto idle = std::ranges::find(_builders, false, &BuilderController::IsBusy);
    return idle == _builders.end() ? nullptr : &*idle;
}

bool BuildersService::AreEnoughBuildersIdle(int count) const
{
    return std::ranges::count(_builders, false, &BuilderController::IsBusy) >= count;
}

bool BuildersService::PutToWork(BuilderController* builder, ZoneController& zone)
{
    if (!builder || !builder->GoWork(zone))
        return false;
    onBuilderGoToWork(*builder);
    return true;
}

bool BuildersService::Release(BuilderController& builder)
{
    if (!builder.Rest())
        return false;
    onBuilderGoToRest(builder);
    return true;
}

bool BuildersService::Release(const ZoneController& zone)
{
    const auto working = std::ranges::find(_builders, &zone, &BuilderController::WorkingZone);
    return working != _builders.end() && Release(*working);
}
} // namespace Quendel
