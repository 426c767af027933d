/*
 * Draws a person's body and lends such bodies from one pool per people type. Spawn marks a view
 * with its type, InitializePrefabLoader uses that to choose a set of looks, ShowVisual puts one of
 * them on, and Despawn uses the type again to find the right pool. Views are reused, so whatever
 * belongs to one owner is reset or replaced before the next one shows.
 */
#include "campus/people/TavrinPeopleView.h"

#include "base-game/scene-behaviours/InteriorMaterialChanger.h"
#include "campus/people/StatPopups.h"
#include "campus/people/TavrinPeopleController.h"
#include "engine/data/Log.h"
#include "engine/look/Animator.h"
#include "engine/look/Figure.h"
#include "engine/platform/Settings.h"

#include <algorithm>

namespace Quendel
{
const Registered<TavrinPeopleView> tavrinPeopleView;

void PeopleWalkModel::Describe(Fields& fields)
{
    fields("type", type)("speed", speed)("rotationSpeed", rotationSpeed);
}

void PeoplePoolSettings::PoolSetup::Describe(Fields& fields)
{
    fields("peopleType", peopleType)("prefab", prefab)("initialAmount", initialAmount);
}

const PeoplePoolSettings::PoolSetup* PeoplePoolSettings::FindSetup(eTavrinPeopleType type) const
{
    // The first setup of a type wins. The pointer leads into the settings' own list and holds as
    // long as that list is unchanged.
    const auto found = std::ranges::find(poolsSetup, type, &PoolSetup::peopleType);
    return found == poolsSetup.end() ? nullptr : &*found;
}

void PeoplePoolSettings::Describe(Fields& fields)
{
    fields("poolsSetup", poolsSetup)("walkModels", walkModels);
}

void TavrinPeopleView::Describe(Fields& fields)
{
    fields("figure", _figure)("contextWidgetPivot", _contextWidgetPivot);
}

void TavrinPeopleView::Inject(Container& container)
{
    PeopleView::Inject(container);
    container.Fill(_visuals);
    _settings = &container.Get<Settings>().Get<PeoplePoolSettings>();
}

void TavrinPeopleView::Initialize(UnitWalkSystem& walkSystem)
{
    PeopleView::Initialize(walkSystem);
    // A copy for each view, so SetSpeed alters one person and not the shared settings;
    // initializing again restores them.
    _walkModels = _settings->walkModels;
    _currentWalkType = PeopleWalkType::Normal;
}

void TavrinPeopleView::Dispose()
{
    if (_interior)
        _interior->Dispose();
    // Cleared so that ShowVisual takes the next owner for a newcomer and doesn't force an overlap
    // at the old place.
    _interior = nullptr;
    PeopleView::Dispose();
}

void TavrinPeopleView::Show()
{
    // A figure without a look stays off, so a failed load shows nobody.
    _figure->object.SetActive(_figure->look.has_value());
    SetWalkType(_currentWalkType); // an animator forgets it while it is off
}

void TavrinPeopleView::Hide()
{
    _figure->object.SetActive(false);
}

void TavrinPeopleView::DrawAside(vec3 offset)
{
    // Turns the world offset into the view's own axes, so the figure shifts the same way wherever
    // the person faces. For a view turned 90 degrees about y, (1, 0, 0) becomes (0, 0, 1). It
    // replaces an earlier offset, and zero puts the figure back.
    _figure->transform.SetPosition(glm::conjugate(Rotation()) * offset);
}

vec3 TavrinPeopleView::DrawnPosition() const
{
    return _figure->transform.WorldPosition();
}

void TavrinPeopleView::InitializePrefabLoader(eRarityType rarity, eStatType mainStat)
{
    // Relies on the type that Spawn has set.
    _looks = _visuals->FindSetToLoad(type, rarity, mainStat);
}

void TavrinPeopleView::ShowVisual(std::string_view suffix)
{
    _figure->look = _looks ? _visuals->Load(*_looks, suffix) : std::nullopt;
    Show();
    if (Animator* animator = GetAnimator())
        animator->Rebind();

    // Has to be read before _interior is replaced. It is true when someone already on show changes
    // looks, and the new materials must then catch up with the interior around them.
    const bool wasThere = _interior; // a newcomer still stands where the last owner of this view did
    _interior = object.FindBelow<InteriorMaterialChanger>(Which::All);
    if (_interior)
        _interior->Initialize();
    if (_interior && wasThere)
        _interior->ForceOverlap();
}

void TavrinPeopleView::SetWalkType(PeopleWalkType walkType)
{
    _currentWalkType = walkType;
    if (Animator* animator = GetAnimator())
        animator->SetInteger(PeopleConstants::WALK_ATTRIBUTE, static_cast<int>(walkType));
}

PeopleWalkModel TavrinPeopleView::CurrentWalk() const
{
    const auto found = std::ranges::find(_walkModels, _currentWalkType, &PeopleWalkModel::type);
    // A walk type without a model gets the default one, not the nearest match.
    return found == _walkModels.end() ? PeopleWalkModel() : *found;
}

void TavrinPeopleView::SetSpeed(float speed)
{
    // Changes the current walk type alone: the new speed is kept when the person switches to
    // another type and back, and the others keep theirs.
    for (PeopleWalkModel& walk : _walkModels)
        if (walk.type == _currentWalkType)
            walk.speed = speed;
}

void TavrinPeopleViewsPoolService::Inject(Container& container)
{
    container.Fill(_popups);
    _settings = &container.Get<Settings>().Get<PeoplePoolSettings>();
}

void TavrinPeopleViewsPoolService::Initialize(GameObject& container)
{
    _popups->Initialize(container);
    for (const std::string_view name : Names(eTavrinPeopleType()))
    {
        const eTavrinPeopleType type = ToPeopleType(name);
        // Pools that exist are kept, so views already lent out still have one to return to.
        if (type == eTavrinPeopleType::Unknown || _pools.contains(type))
            continue;
        const PeoplePoolSettings::PoolSetup* setup = _settings->FindSetup(type);
        if (!setup)
        {
            LogError("No setup provided for pool of people type " + std::string(name));
            // The other types still get their pools; for this one Spawn returns null.
            continue;
        }
        GameObject& object = container.AddChild(std::string(name) + "_Pool");
        Pool<TavrinPeopleView>& pool = _pools[type] = Pool<TavrinPeopleView>(object, setup->prefab);
        // A negative amount counts as 0, since -1 cast to size_t would ask for an enormous number
        // of views.
        pool.Reserve(static_cast<size_t>(std::max(setup->initialAmount, 0)));
    }
}

PeopleView* TavrinPeopleViewsPoolService::Spawn(const std::string& peopleType)
{
    const auto pool = _pools.find(ToPeopleType(peopleType));
    if (pool == _pools.end())
        return nullptr;
    TavrinPeopleView& view = pool->second.Take();
    view.type = pool->first;
    // Each spawn gets a new seed, even when the view is reused. The prefab must contain a Figure.
    view.object.FindBelow<Figure>(Which::All)->seed = ++_spawned;
    return &view;
}

void TavrinPeopleViewsPoolService::Despawn(PeopleView& view)
{
    // Views of another class or without a pool are ignored. The check with contains matters,
    // because the brackets below would otherwise create an empty pool.
    if (auto* campusView = dynamic_cast<TavrinPeopleView*>(&view); campusView && _pools.contains(campusView->type))
        _pools[campusView->type].Return(*campusView);
}
} // namespace Quendel
