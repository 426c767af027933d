/*
 * Builds the campus's list of reminders from waits in real seconds, for competitions,
 * construction, the vault, the draft, research and the free spin. The waits all pass through one
 * filter with a threshold, so a helper can return 0 for "nothing to remind of". The texts are
 * looked up by the reminder's key. The list is computed afresh on each call and stays empty until
 * the game is initialized.
 */
#include "campus-game/GameSystem.h"
#include "campus/accounting/Accounting.h"
#include "campus/competitions/CompetitionSystem.h"
#include "campus/draft/DraftService.h"
#include "campus/money/CurrencyService.h"
#include "campus/people/TavrinPeopleModel.h"
#include "campus/research/InvestigationSystem.h"
#include "campus/spins/TeacherSpins.h"
#include "campus/zones/TavrinZoneModel.h"
#include "core-runtime/time/TimeService.h"
#include "engine/platform/Localization.h"
#include "engine/platform/Settings.h"
#include "services/reminders/LocalPushNotificationApi.h"
#include "world/zones/ZonesSystem.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
namespace
{
/// What the campus reminds the player of, when it is put away. All times are real seconds from now.
class TavrinLocalNotificationGenerator : public Wiring<LocalPushNotificationGenerator>
{
    /// What is less than a minute away isn't worth a reminder, unless the player has started it.
    static constexpr double shortestWait = 60;
    static constexpr auto freeSpin = "TEACHER_GACHA_SPIN_PREMIUM_LOW";

    std::vector<PendingNotification> GenerateNotifications() override
    {
        if (!Get<GameSystem>().IsInitialized())
            return {};
        std::vector<PendingNotification> all;
        // The comparison is strict: a wait of exactly 60 fails against shortestWait, and a
        // helper's 0 fails against 0.
        const auto add = [&](const std::string& key, double seconds, double moreThan) {
            if (seconds > moreThan)
                all.push_back(CreateNotification(key, seconds));
        };
        // Several running competitions each add a reminder under the same key. One whose start
        // still lies ahead on the real clock is left out, even if it says that it has started.
        for (const auto* competition : Get<CompetitionSystem>().CompetitionsByType(eCompetitionType::local))
            if (competition->HasStarted() && competition->Model().startTimestamp <= Get<TimeService>().RealTime())
                add("COMPETITION_END", competition->SecondsLeft(), 0);
        add("ZONE_BUILDING_ENDED", UntilNextConstruction(), 0);
        add("VAULT_FILLED", UntilVaultIsFull(), shortestWait);
        add("DRAFT_NEXT_ROLL", Get<TavrinDraftService>().SecondsLeftForNextAutoReroll(eTavrinPeopleType::Teacher),
            shortestWait);
        add("INVESTIGATION_LEVEL_UP", UntilNextResearch(), 0);
        if (const auto& spins = Get<TavrinGachaSpinSystem>(); spins.CanBeLaunchedForFree(freeSpin))
            add("GACHA_AVAILABLE", spins.RemainingTimeToFreeLaunch(freeSpin), shortestWait);
        return all;
    }

    PendingNotification CreateNotification(const std::string& key, double seconds) const
    {
        // For the key VAULT_FILLED this looks up VAULT_FILLED_TITLE and VAULT_FILLED_TICKER.
        const auto text = [&](const char* ending) {
            return Get<Localization>().Get(key + ending, LocalPushNotificationApi::TEXT_SHEET);
        };
        return LocalPushSystem().CreateFakeNotification(text("_TITLE"), text("_TICKER"), "", key, seconds);
    }

    /// The least that is above 0, or else 0.
    static double Soonest(const auto& things, auto secondsLeft)
    {
        // 0 also stands for "none found yet". Waits of 0, 30 and 12 give 12: the 0 is skipped, 30
        // is taken as the first, and 12 beats it.
        double soonest = 0;
        for (const auto* thing : things)
            if (const double seconds = secondsLeft(*thing); seconds > 0 && (soonest == 0 || seconds < soonest))
                soonest = seconds;
        return soonest;
    }

    double UntilNextConstruction() const
    {
        return Soonest(Get<ZonesSystem>().All(), [](const auto& zone) { return zone.Build().RemainingTime(); });
    }

    double UntilNextResearch() const
    {
        // Research that isn't leveling yields 0, which Soonest skips.
        return Soonest(Get<InvestigationSystem>().Investigations(),
            [](const auto& research) { return research.Model().IsLeveling ? research.TimeProgress() : 0; });
    }

    double UntilVaultIsFull() const
    {
        const CurrencyService& purse = Get<CurrencyService>();
        const double seconds = UntilPurseHolds(purse.MaxCurrency());
        const ZoneController* rectorate = Get<ZonesSystem>().Find(TavrinZonesConstants::RECTORATE_ID);
        // If the rectorate is finished before the purse is full, the wait is measured to the next
        // maximum instead. With 500 seconds to fill, 200 seconds of building left switch to it and
        // 600 don't.
        const bool growsFirst =
            rectorate && rectorate->Build().IsBuilding() && rectorate->Build().RemainingTime() < seconds;
        return growsFirst ? UntilPurseHolds(purse.NextMaxCurrency()) : seconds;
    }

    double UntilPurseHolds(double amount) const
    {
        const double balance = Get<AccountingService>().Report().Balance();
        const double missing = amount - Get<CurrencyService>().MoneyAmount();
        const int hour = Get<Settings>().Get<TimeSettings>().realSecondsForGameHour;
        // Counts whole game hours: with 1000 missing, a balance of 300 and 60 real seconds an
        // hour, 3.33 is cut to 3 and gives 180. A balance of 0 or less never fills the purse; the
        // check also keeps it out of the division. A purse that is already full gives 0 or less,
        // which the filter drops.
        return balance > 0 ? hour * std::trunc(missing / balance) : 0;
    }
};

const Registered<TavrinLocalNotificationGenerator> tavrinLocalNotificationGenerator;
} // namespace
} // namespace Quendel
