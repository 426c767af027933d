#include "campus/people/CampusPopulation.h"
#include "campus/people/PeopleControllerAction.h"
#include "campus/people/RestingSpot.h"

// The steps by which a person spends time outside the zones: on the paths, on a bench, at the kiosk.
namespace Quendel
{
namespace
{
class OutdoorStep : public PeopleControllerAction
{
protected:
    CampusPopulation* _population = nullptr;

private:
    void Inject(Container& container) override { container.Fill(_population); }
};

/// To some point of the campus's paths, or only of those that are `minWidth` metres wide. Never finishes.
class GoForAStroll : public OutdoorStep
{
    void Describe(Fields& fields) override { fields("minWidth", _minWidth); }
    void OnEnter() override { Person().Navigation().MoveTo(_population->RandomPointOnPaths(_minWidth)); }

    float _minWidth = 0;
};
const RegisteredStep<GoForAStroll> goForAStroll;

/// Takes a free spot and walks there, or sends `errorEvent`. Never finishes.
class GoToRestingSpot : public OutdoorStep
{
    void Describe(Fields& fields) override { fields("errorEvent", _errorEvent); }

    void OnEnter() override
    {
        RestingSpot* spot = _population->FindRestingSpot(nullptr);
        if (!spot)
            return Send(_errorEvent);
        spot->guest = &Person();
        Person().Navigation().MoveTo(spot->transform.WorldPosition());
    }

    std::string _errorEvent;
};
const RegisteredStep<GoToRestingSpot> goToRestingSpot;

/// Puts the person exactly into its spot, doing what one does there.
class UseRestingSpot : public OutdoorStep
{
    void OnEnter() override
    {
        if (const RestingSpot* spot = _population->FindRestingSpot(&Person()))
        {
            Person().Navigation().Teleport(spot->transform.WorldPosition(), spot->transform.WorldRotation());
            Person().Animation().PlayAnimation(spot->animation);
        }
        Finish();
    }
};
const RegisteredStep<UseRestingSpot> useRestingSpot;

class FreeRestingSpot : public OutdoorStep
{
    void OnEnter() override
    {
        if (RestingSpot* spot = _population->FindRestingSpot(&Person()))
            spot->guest = nullptr;
        Finish();
    }
};
const RegisteredStep<FreeRestingSpot> freeRestingSpot;
} // namespace
} // namespace Quendel
