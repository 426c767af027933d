#pragma once

#include "services/spins/GachaSpinSystem.h"

namespace Quendel
{
class NotedCalls;
class StatsGeneratorService;
class TavrinUserModel;
class TeachersHiringSubsystem;
class WorkersSystem;

enum class eGachaRarity
{
    COMMON,
    RARE,
    EPIC,
    TOKENS,
};

inline std::vector<std::string_view> Names(eGachaRarity)
{
    return {"COMMON", "RARE", "EPIC", "TOKENS"};
}

/// A row of "spins".
struct TavrinGachaSpinStaticModel : GachaSpinStaticModel
{
    int rarity = 0;
    bool freeLaunch = false;
    int freeLaunchInterval = 0; // seconds

    /// The nearest that there is.
    eGachaRarity Rarity() const;
    void Describe(Fields& fields);
};

/// Its `json` is the type of the generators that roll the teacher.
struct TeacherGachaPrizeModel : GachaPrizesModel
{
    std::string exchangeId; // the server's id of the teacher; without one nobody was won

    void Describe(Fields& fields);
};

/// The spins whose prizes are teachers. A launch is a noted call, so a teacher who was paid for is never lost.
class TavrinGachaSpinSystem : public GachaSpinSystem
{
public:
    using Prizes = std::vector<TeacherGachaPrizeModel>;
    using OnTeacherSpinSuccess = OwnedCallback<const Prizes&>;

    /// Before the noted calls are repeated.
    void Initialize();

    bool CanBeLaunchedForFree(const std::string& spinId) const;
    /// Seconds; the largest int for a spin that is never free.
    int RemainingTimeToFreeLaunch(const std::string& spinId) const;

    /// As LaunchSpin. With `handleResponse` the teachers are hired and the game is saved before `onSuccess`.
    void LaunchTeacherSpin(
        const std::string& spinId, OnTeacherSpinSuccess onSuccess, OnSpinError onError, bool handleResponse = true);
    /// Whether its time has come is for the server to say.
    void LauchSpinForFree(
        const std::string& spinId, OnTeacherSpinSuccess onSuccess, OnSpinError onError, bool handleResponse = true);
    /// The last launch failed without a reply. Launching it again or the next start brings its teacher, paid once.
    bool IsUnanswered() const { return _isUnanswered; }

private:
    void Inject(Container& container) override;
    template <class Call>
    void Launch(const std::string& spinId, OnTeacherSpinSuccess onSuccess, OnSpinError onError, bool handleResponse);
    void OnTeacherSpinLaunched(const Prizes& prizes);
    void Hire(const TeacherGachaPrizeModel& prize);

    TavrinUserModel* _user = nullptr;
    StatsGeneratorService* _statsGenerator = nullptr;
    TeachersHiringSubsystem* _hiring = nullptr;
    WorkersSystem* _workers = nullptr;
    NotedCalls* _notedCalls = nullptr;
    bool _isUnanswered = false;
};

void InstallSpins(Container& container);
} // namespace Quendel
