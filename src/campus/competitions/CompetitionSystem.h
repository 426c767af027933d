#pragma once

#include "campus/competitions/CompetitionController.h"
#include "engine/objects/Event.h"

namespace Quendel
{
class CompetitionFactory;
class CurrencyService;
class GraduateSystem;
class SaveService;
class TavrinStatisticsFacade;

/// All competitions, by type. It owns them: others remember one through a Ref.
class CompetitionSystem : public Service
{
public:
    /// Not for those that come from the save.
    Event<CompetitionController&> onCompetitionCreated;
    Event<CompetitionController&> onCompetitionStarted;
    /// Again with each RefreshCompetitions, until it is removed.
    Event<CompetitionController&> onCompetitionFinished;
    Event<CompetitionController&, GraduateController&> onCompetitorAdded;
    Event<CompetitionController&, GraduateController&> onCompetitorLeaves;
    Event<CompetitionController&, GraduateController&, double /*prize*/> onPrizeClaimed;
    /// One is gone, collected or never entered.
    Event<> onCompetitionRemoved;

    /// Type after type, and those of a type in the order in which they came.
    std::vector<CompetitionController*> Competitions() const;
    std::vector<CompetitionController*> CompetitionsByType(eCompetitionType type) const;
    std::vector<eCompetitionType> ClientGeneratedCompetitionTypes() const;
    int GetCompetitionsCapForType(eCompetitionType type) const;

    /// For somebody new to it: a local one that they can enter now, if possible of medium difficulty at most, and the
    /// shortest of those. None if all are very hard.
    CompetitionController* FindFirstContest() const;

    /// The first that a type ever has is taken whatever its cap.
    bool CanAddCompetition(eCompetitionType type) const;
    /// One that is refused lets its competitors go.
    bool AddCompetition(std::unique_ptr<CompetitionController> competition);
    /// A short, a middling or a long one, whichever the type lacks. None if there is no room, or no faculty.
    CompetitionController* CreateCompetition(eCompetitionType type);
    /// It lets its competitors go. False if it isn't there.
    bool RemoveCompetition(eCompetitionType type, CompetitionController& competition);

    /// Pays the player's prize, removes the competition, and saves. It counts as won also without a prize. False, and
    /// nothing happens, before its end.
    [[nodiscard]] bool Collect(CompetitionController& competition);

    void RefreshCompetitions();
    /// Those that are open, and not protected.
    void TryRemoveUnusedLocalCompetitions();

private:
    void Inject(Container& container) override;
    void Awake() override;

    CompetitionFactory* _factory = nullptr;
    CurrencyService* _purse = nullptr;
    GraduateSystem* _graduates = nullptr;
    Random* _random = nullptr;
    SaveService* _save = nullptr;
    TavrinStatisticsFacade* _statistics = nullptr;

    OrderedMap<eCompetitionType, std::vector<std::unique_ptr<CompetitionController>>> _competitions;
};
} // namespace Quendel
