/*
 * Once a second, on the server clock's event, finished competitions are reported and, when the
 * interval since the last round has passed, open local ones make way for new ones. The time of
 * that round is the only state kept here; the competitions themselves live in CompetitionSystem.
 * Inject has to run before SubscribeToEvents, which uses the bus.
 */
#include "campus/competitions/CompetitionService.h"

#include "campus/city/TavrinConfiguration.h"
#include "campus/competitions/CompetitionFactory.h"
#include "campus/competitions/CompetitionPersistence.h"
#include "campus/competitions/CompetitionSystem.h"
#include "core-runtime/bus/MessageBus.h"
#include "engine/objects/Container.h"
#include "server-client/ServerTimeController.h"

namespace Quendel
{
using SecondElapsedEvent = ServerTimeController::SecondElapsedEvent;

void CompetitionService::Inject(Container& container)
{
    container.Fill(_system, _staticModel, _bus, _clock);
}

void CompetitionService::SubscribeToEvents()
{
    _bus->Subscribe<SecondElapsedEvent>(this, [this](const auto&) { OnSecondElapsed(); });
}

int64_t CompetitionService::NextGenerationTimestamp() const
{
    const auto& config = _staticModel->Require<TavrinConfigurationStaticModel>("config");
    return int64_t{LastGenerationTimestamp} + config.tryGenerateCompetitionsEvery;
}

int CompetitionService::TimeRemainingForNextGeneration() const
{
    return static_cast<int>(NextGenerationTimestamp() - _clock->Time());
}

void CompetitionService::OnSecondElapsed()
{
    _system->RefreshCompetitions();
    // Waits for a negative remainder: after a round at 1000 with an interval of 60, second 1060
    // gives 0 and returns, while 1061 gives -1 and goes on.
    if (TimeRemainingForNextGeneration() >= 0)
        return;
    // Removal comes first, so that the places and lengths it frees can be filled below.
    _system->TryRemoveUnusedLocalCompetitions();
    for (const eCompetitionType type : _system->ClientGeneratedCompetitionTypes())
        for (int i = 0; i < _system->GetCompetitionsCapForType(type); ++i)
            _system->CreateCompetition(type);
    LastGenerationTimestamp = _clock->Time();
}

void InstallCompetitions(Container& container)
{
    container.Bind<CompetitionService>();
    container.Bind<CompetitionSystem>();
    container.Bind<CompetitionFactory>();
    container.Bind<CompetitionPersistentGeneratorService>();
}
} // namespace Quendel
