/*
 * Joins the walk, the graph and the animator of one pooled object into the body that a person
 * borrows. Initialize prepares it for a new holder, and Dispose ends the walk and the graph. Walk
 * events pass through the view to its one navigation listener, and ends of animations go out
 * through onAnimationFinished. The default pool at the end hands out such views from a single
 * template.
 */
#include "world/people/PeopleView.h"

#include "engine/look/Animator.h"
#include "world/graphs/Fsm.h"

namespace Quendel
{
const Registered<PeopleView> peopleView;

void PeopleView::Describe(Fields& fields)
{
    fields("movementSpeed", _movementSpeed)("rotationSpeed", _rotationSpeed);
}

void PeopleView::Inject(Container& container)
{
    container.Fill(_pathfinder);
}

void PeopleView::Initialize(UnitWalkSystem& walkSystem)
{
    // Made once, since it refers to this view and its pathfinder, and merely initialized again for
    // later people. Inject must have run before.
    if (!_walk)
        _walk.emplace(*_pathfinder, *this, *this, false);
    _walk->Initialize(walkSystem);
    _fsm = &object.Get<Fsm>();
    _fsm->Initialize();
    _fsm->ResetVariables(); // they are those of whoever had the view before
    FindAnimator();
}

void PeopleView::Dispose()
{
    _walk->Dispose();
    _fsm->Dispose();
}

void PeopleView::Show()
{
    object.SetActive(true);
}

void PeopleView::Hide()
{
    object.SetActive(false);
}

void PeopleView::FindAnimator()
{
    _animator = object.FindBelow<Animator>(Which::All);
    if (_animator)
        _animator->finished.Call(this, [this](const std::string&) { onAnimationFinished(); });
}

Animator* PeopleView::GetAnimator() const
{
    return _animator;
}

void PeopleView::SetMoving(bool isMoving)
{
    // Kept here as well, so IsMoving is right for a view without an animator.
    _isMoving = isMoving;
    if (_animator)
        _animator->SetBool("isMoving", isMoving);
}

void PeopleView::OnNavigationCompleted()
{
    if (_navigationListener)
        _navigationListener->OnNavigationCompleted();
}

void PeopleView::OnNavigationSegmentCompleted(vec3 directionNextPoint)
{
    if (_navigationListener)
        _navigationListener->OnNavigationSegmentCompleted(directionNextPoint);
}

void PeopleView::OnNavigationError(const std::string& errorMessage)
{
    if (_navigationListener)
        _navigationListener->OnNavigationError(errorMessage);
}

void PeopleViewsPoolDefaultService::Initialize(GameObject& container)
{
    constexpr size_t madeInAdvance = 10;
    // A second call keeps the first pool, whose views may be in use.
    if (_views)
        return;
    _views = &container.AddChild("PeopleDefaultViews");
    _pool = Pool<PeopleView>(*_views, "PeopleDefaultView");
    _pool.Reserve(madeInAdvance);
}

} // namespace Quendel
