#pragma once

#include "engine/TestEngine.h"
#include "engine/data/Json.h"
#include "game-data/GameStaticModel.h"
#include "world/graphs/Fsm.h"
#include "world/people/PeopleSystem.h"

namespace Quendel
{
/// A game of plain people, of the row "GUEST", who all run one graph on a square of walkways 40 m wide.
class TestPeople : public TestEngine
{
public:
    /// The graph's states and more variables. It starts in the state "Start".
    explicit TestPeople(const std::string& graph)
        : TestEngine({.templates = R"(<Template id="PeopleDefaultView">
              <PeopleView movementSpeed="2" rotationSpeed="90" with="Fsm" graph="Guest"><Figure with="Animator"/></PeopleView>
            </Template>)"})
    {
        files.Write("graphs/Guest.xml", R"(<Graph start="Start"><Int name="PeopleId"/>)" + graph + "</Graph>");
        services.Bind<GameStaticModel>();
        services.Bind<TimedJobsSystem>();
        InstallPeopleDefaults(services);
        InstallPeople(services);
        FromJson(R"({"people": {"GUEST": {"id": "GUEST", "type": "Guest"}}})", services.Get<GameStaticModel>());
        services.Fill(people, walk, jobs);
        people->Initialize(Load(R"(<Walkway points="0 0  40 0  40 40  0 40  0 0"/>)"));
    }

    /// From now on each frame moves them.
    void Start()
    {
        frames.On(Frames::Components, people, [this](float seconds) {
            walk->Tick(seconds);
            people->Tick(seconds);
            jobs->Tick(seconds);
        });
    }

    PeopleController& Enter()
    {
        PeopleController& person = *people->Spawn(people->GenerateUniqueId(), "GUEST");
        person.SpawnInWorld();
        return person;
    }

    PeopleSystem* people = nullptr;
    UnitWalkSystem* walk = nullptr;
    TimedJobsSystem* jobs = nullptr;
};
} // namespace Quendel
