#pragma once

#include "../TestGame.h"

namespace Quendel
{
class ClassRoomController;
class CompetitionController;
class DraftCandidateController;
class InvestigationController;
class TeacherController;

/// Ways through the screens, one for each thing that a player gets up for. Each begins on the campus and ends there. A
/// button that isn't there, or does nothing, throws.
class Errands
{
public:
    explicit Errands(TestGame& game) : _game(game) {}

    bool Sees(std::string_view name) const { return _game.player.Find(name) != nullptr; }
    void ReturnToCampus();

    void ClaimTasks();
    void TakeGift();
    void WatchForBooster();

    /// Builds the zone, or raises it by a level.
    void Build(TavrinZoneController& zone);
    void FinishForGems(TavrinZoneController& zone);
    void BuyEnergy();
    void Research(InvestigationController& research);

    /// Offers a wage that the candidate is certain to take. False if others have come meanwhile, as they do every hour.
    bool Hire(DraftCandidateController& candidate);
    /// False if no video is left today.
    bool AskForOtherCandidates();
    void Assign(TeacherController& teacher, ClassRoomController& room);
    void Dismiss(TeacherController& teacher);
    /// "Chef" or "Janitor".
    void HireWorker(const std::string& job);

    /// False if it isn't free yet.
    bool OpenFreePack();
    void OpenPackForTokens();

    /// With the best graduate for each of its subjects.
    void Enter(CompetitionController& contest);
    void CollectPrizes();

    /// The highest mark at which enough apply.
    void SetAdmissionMark(int wantedApplicants);

private:
    void Open(TavrinZoneController& zone);
    void OpenContest(CompetitionController& contest);
    void TapTeacher(TeacherController& teacher);
    void AcceptTeacher();
    /// Turns a carousel until the card is in the middle.
    void TurnTo(const UIComponent& card);

    TestGame& _game;
};
} // namespace Quendel
