/*
 * Keeps the player's building teams in step with a user resource and sends them to construction
 * sites. The resource amount decides how many controllers exist, and a controller is busy exactly
 * while it holds a zone. Its view, if it has one, places the figures on the site's free slots and
 * hides them with the interior. The service raises its events only after a controller has really
 * changed state, so callers can repeat a request without a second event.
 */
#include "campus/builders/Builders.h"

#include "base-game/scene-behaviours/InteriorMaterialChanger.h"
#include "campus/zones/TavrinSlotView.h"
#include "campus/zones/TavrinZoneController.h"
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
    void AnimateOnSlots(ZoneController& site, const std::vector<SlotController*>& slots)
    {
        // Null for a zone of another kind; Update then leaves the figures as they are.
        _site = dynamic_cast<TavrinZoneController*>(&site);
        _poses.clear();
        // Pose i belongs to worker i. With three figures and two slots only two poses are stored,
        // and SetShown keeps the third inactive.
        for (size_t i = 0; i < std::min(_workers.size(), slots.size()); ++i)
        {
            const BaseSlotView& place = *slots[i]->View();
            _workers[i]->transform.SetWorldPosition(place.Position());
            _workers[i]->transform.SetWorldRotation(place.Rotation());
            _poses.push_back(place.animationName);
        }
        // Needs the finished list of poses, which decides who is shown and how.
        SetShown(true);
        for (InteriorMaterialChanger* changer : object.FindAll<InteriorMaterialChanger>(Which::All))
        {
            changer->Initialize();
            changer->ForceOverlap();
        }
    }

    void Hide()
    {
        // Cleared so that Update can't show the figures again after they were hidden.
        _site = nullptr;
        SetShown(false);
    }

private:
    void Describe(Fields& fields) override { fields("worker", _workers); }

    /// A scaffold indoors may reach through the walls, so the roof alone doesn't hide those on it.
    void Update(float) override
    {
        // Acts only on a change, as SetShown plays the poses anew and would otherwise do so at
        // every update.
        if (_site && _site->IsParentInteriorVisible() != _isShown)
            SetShown(!_isShown);
    }

    void SetShown(bool shown)
    {
        _isShown = shown;
        for (size_t i = 0; i < _workers.size(); ++i)
        {
            const bool works = shown && i < _poses.size();
            _workers[i]->object.SetActive(works);
            if (works)
                _workers[i]->Play(_poses[i]);
        }
    }

    std::vector<Ref<Animator>> _workers;
    std::vector<std::string> _poses; // of those who have a place
    Ref<TavrinZoneController> _site;
    bool _isShown = false;
};

namespace
{
const Registered<BuilderView> builderView;

const std::string resourceName = "builder";

/// From the south, where the camera is: a scaffold has places on every side.
std::vector<SlotController*> FreeBuilderSlots(ZoneController& zone)
{
    // Refreshed first so that the search below works on current slots.
    zone.Slots().RefreshSlots();
    std::vector<SlotController*> slots = zone.Slots().FindSlots(FreeSlotOf(eSlotType::Builder));
    // Largest z first: 1, 4 and 2 become 4, 2, 1. Figures take slots from the front, so when
    // places outnumber them the southern ones are filled.
    std::ranges::stable_sort(slots, std::greater(), [](SlotController* slot) { return slot->View()->Position().z; });
    return slots;
}
} // namespace

// Resting at once hides the figures of a new team. The view may be null, and the controller then
// works without figures.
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

// A busy team refuses and keeps its zone. A site without free slots still occupies the team, only
// with no figure to be seen.
bool BuilderController::GoWork(ZoneController& zone)
{
    if (IsBusy())
        return false;
    _workingZone = &zone;
    if (_view)
        _view->AnimateOnSlots(zone, FreeBuilderSlots(zone));
    return true;
}

bool BuilderController::Rest()
{
    if (_view)
        _view->Hide();
    // True only if there was a zone to leave, which is how Release knows whether to raise its
    // event.
    return std::exchange(_workingZone, nullptr) != nullptr;
}

void BuildersService::Inject(Container& container)
{
    container.Fill(_user, _zones);
}

// Starts with Dispose, so a second call doesn't add to the old teams. The parent object is set
// before the resource is watched, because CreateBuilder hangs the views under it.
void BuildersService::Initialize(GameObject& container)
{
    Dispose();
    _teams = &container.AddChild("Builders");
    _user->resources[resourceName].Watch(this, &BuildersService::OnBuilderAmountChanged);
    // Sites already under construction get one team each while any is idle. With two teams and
    // three sites the third gets null, which PutToWork turns down.
    for (ZoneController* zone : _zones->Find([](auto& each) { return each.Build().IsBuilding(); }))
        PutToWork(AnyIdle(), *zone);
}

void BuildersService::Dispose()
{
    // Looked up with find so that disposing doesn't create the resource.
    if (const auto watched = _user->resources.find(resourceName); watched != _user->resources.end())
        watched->second.changed.Forget(this);
    _builders.clear();
    if (_teams)
        _teams->Destroy();
}

void BuildersService::OnBuilderAmountChanged(int amount)
{
    // Only adds: from one team, an amount of 3 makes two more, while a smaller amount leaves the
    // existing teams alone.
    while (std::ssize(_builders) < amount && !HasMaxBuilders())
        CreateBuilder();
}

void BuildersService::CreateBuilder()
{
    // The count before the insertion is the index of the new team's name, so this must precede
    // emplace_back.
    const std::string team = "BuildersTeam" + std::string(Names(eTavrinBuilderType()).at(_builders.size()));
    // The team is already in the list when listeners hear of it.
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

bool BuildersService::HaveEnoughBuilders(const TavrinZoneController& zone) const
{
    return AreEnoughBuildersIdle(zone.Model().GetBuildersNeeded());
}

// Accepts null, so the result of AnyIdle can be passed straight in.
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

// Finds the team by the address of its zone; false if nobody works there.
bool BuildersService::Release(const ZoneController& zone)
{
    const auto working = std::ranges::find(_builders, &zone, &BuilderController::WorkingZone);
    return working != _builders.end() && Release(*working);
}
} // namespace Quendel
