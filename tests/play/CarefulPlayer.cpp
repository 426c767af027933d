// Keeps a reserve, wants every room staffed, builds what pays back soonest, and watches the vault and the energy.
// What it asks the game's services is what their menus show.

#include "Errands.h"
#include "Player.h"
#include "Playthrough.h"

#include "../TestNewcomer.h"

#include "campus/accounting/Accounting.h"
#include "campus/builders/Builders.h"
#include "campus/calendar/Calendar.h"
#include "campus/competitions/CompetitionSystem.h"
#include "campus/draft/DraftCandidate.h"
#include "campus/draft/DraftSystem.h"
#include "campus/energy/Energy.h"
#include "campus/graduates/GraduateSystem.h"
#include "campus/money/TimeToGems.h"
#include "campus/people/TavrinPeopleModel.h"
#include "campus/prestige/Prestige.h"
#include "campus/research/InvestigationSystem.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/WorkersSystem.h"
#include "campus/zones/ClassRoomController.h"
#include "campus/zones/ZoneRequirements.h"
#include "campus/zones/ZoneStats.h"
#include "core-runtime/time/TimeService.h"
#include "engine/data/LeastOf.h"

namespace Quendel
{
namespace
{
constexpr double secondsToRead = 4; // what the dean says at once

// Each Act is one turn: it follows the current lesson, runs one errand or waits. Little is
// remembered between turns, only when to try the next free pack and whether this year's applicants
// are chosen. Everything else is read from the game anew, so a purchase or a delay needs no
// bookkeeping here.
class CarefulPlayer : public Player
{
public:
    void Act(Playthrough& play) override
    {
        _play = &play;
        Newcomer pupil(Game());
        // A lesson goes before every habit, as it decides what can be tapped.
        if (!pupil.Place().empty())
        {
            if (Game().player.Find("DialogBackgroundButton"))
                Game().Wait(secondsToRead);
            return pupil.Act();
        }
        // A lesson can begin in the middle of an errand and block its taps, which makes the errand
        // throw. The error is dropped then, and the next turn takes up the lesson. With no lesson
        // in sight the error is real and is passed on.
        try
        {
            FollowHabits();
        }
        catch (const std::exception&)
        {
            if (pupil.Place().empty()) // else a lesson has begun on the way
                throw;
        }
    }

private:
    void FollowHabits()
    {
        Errands errands(Game());
        // Several habits look for buttons of the HUD, so the campus has to be in view before they
        // are asked.
        errands.ReturnToCampus();
        // The order is the priority, and the first habit that does something ends the turn. Rooms
        // are staffed before teachers are hired, for instance, and both come before building, so
        // new rooms don't run ahead of the staff.
        for (const auto habit :
            {&CarefulPlayer::ClaimTasks, &CarefulPlayer::CollectPrizes, &CarefulPlayer::GreetVisitor,
                &CarefulPlayer::StaffRooms, &CarefulPlayer::Boost, &CarefulPlayer::HireTeacher,
                &CarefulPlayer::HireWorkers, &CarefulPlayer::CoverEnergy, &CarefulPlayer::Compete,
                &CarefulPlayer::OpenPacks, &CarefulPlayer::RenewTeachers, &CarefulPlayer::Study, &CarefulPlayer::Build,
                &CarefulPlayer::HurryWithGems, &CarefulPlayer::ChooseApplicants})
            if ((this->*habit)(errands))
                return;
        // Nothing was due, so time has to pass before it makes sense to ask again.
        Game().Wait(3);
    }

    // ------------------------------------------------------------ habits: each says whether it has done something

    bool ClaimTasks(Errands& errands)
    {
        const bool isDue = errands.Sees("QuestsButton/Notification");
        if (isDue)
            errands.ClaimTasks();
        return isDue;
    }

    bool CollectPrizes(Errands& errands)
    {
        const bool isDue =
            std::ranges::any_of(Get<CompetitionSystem>().Competitions(), &CompetitionController::HasFinished);
        if (isDue)
            errands.CollectPrizes();
        return isDue;
    }

    bool GreetVisitor(Errands& errands)
    {
        const bool isDue = errands.Sees("VipButton");
        if (isDue)
            errands.TakeGift();
        return isDue;
    }

    bool Boost(Errands& errands)
    {
        // Not in the first ten minutes, and not while the banner shows that a booster is running.
        const bool isDue = Minutes() > 10 && !errands.Sees("BoosterButton/ActiveBannerGroup");
        if (isDue)
            errands.WatchForBooster();
        return isDue;
    }

    /// Each free room gets the one who knows most of its subject.
    bool StaffRooms(Errands& errands)
    {
        // VacantRooms includes rooms that are still being built. They are passed over here, and
        // their teacher waits among the spare ones until they are finished. One room is staffed
        // each turn.
        for (ClassRoomController* room : VacantRooms())
            if (TeacherController* teacher = room->IsBuilding() ? nullptr : Best(SpareTeachers(), *room))
                return errands.Assign(*teacher, *room), true;
        return false;
    }

    bool HireTeacher(Errands& errands)
    {
        const auto rooms = VacantRooms();
        // Spare teachers are set against all vacant rooms, including those under construction, so
        // hiring starts early: two rooms and one spare teacher call for another, two spare
        // teachers don't. With no vacant room the test reads 0 >= 0 and returns, so rooms.front()
        // below always exists.
        if (SpareTeachers().size() >= rooms.size() || !HasDesk())
            return false;
        const auto candidates = OpenCandidates();
        if (candidates.empty())
            return errands.AskForOtherCandidates();
        const eStatType subject = rooms.front()->MainStat();
        // The Cache stat counts against the candidate: 30 in the subject with 12 there gives 18,
        // and loses to 25 with 5, which gives 20.
        errands.Hire(*std::ranges::max(candidates, {},
            [&](auto* candidate) { return candidate->GetStat(subject) - candidate->GetStat(eStatType::Cache); }));
        return true;
    }

    bool HireWorkers(Errands& errands)
    {
        const WorkersSystem& staff = Get<WorkersSystem>();
        // The division is between whole numbers, so one more chef is wanted for every full 25
        // students: 60 students call for 1 + 2 = 3.
        const int chefs = staff.GetWorkersHiredCount(eWorkerType::Chef);
        const bool isDue = Zone("T_CANTEEN").IsBuilt() && !staff.IsWorkersCountAtMax(eWorkerType::Chef) &&
            chefs < 1 + Students() / 25 && staff.RowOf(eWorkerType::Chef).initialMoney <= Money();
        if (isDue)
            errands.HireWorker("Chef");
        return isDue;
    }

    bool CoverEnergy(Errands& errands)
    {
        const EnergyService& energy = Get<EnergyService>();
        // Waits until energy costs the campus money, then buys a level as soon as the price is in
        // hand.
        const bool isDue = energy.EnergyCurrencyCost() > 0 && !energy.Model().IsMaxLevel() &&
            energy.Model().GetLevelUpCost() <= Money();
        if (isDue)
            errands.BuyEnergy();
        return isDue;
    }

    bool Compete(Errands& errands)
    {
        // A contest may take up to 70% of the money: with 1000 in hand, one for 700 is entered and
        // one for 701 isn't. The reserve that Spendable keeps isn't considered here.
        for (CompetitionController* contest : Get<CompetitionSystem>().Competitions())
            if (!contest->HasStarted() && contest->Model().cost <= 0.7 * Money() && LooksWinnable(*contest))
                return errands.Enter(*contest), true;
        return false;
    }

    bool OpenPacks(Errands& errands)
    {
        if (!HasDesk())
            return false;
        const bool canPay = Get<CurrencyService>().TeacherTokenAmount() >= 10;
        if (canPay)
            errands.OpenPackForTokens();
        else if (Minutes() > 15 && Minutes() >= _nextFreePack && !VacantRooms().empty())
        {
            // An opened pack sets the next attempt a day of play later, a failed one half an hour
            // later. Without the pause after a failure this habit would use up every turn, and
            // those behind it would never run.
            _nextFreePack = Minutes() + (errands.OpenFreePack() ? 24 * 60 : 30);
            return true;
        }
        return canPay;
    }

    /// A better teacher takes a room over when the old one has nothing left to teach there.
    bool RenewTeachers(Errands& errands)
    {
        // With no room vacant, a teacher who has no next classroom and no current association is
        // let go, one each turn. A teacher replaced further down can leave this way on a later
        // turn, which frees the desk again.
        for (TeacherController* teacher : SpareTeachers())
            if (VacantRooms().empty() && !teacher->Teaching().IsAssociated())
                return errands.Dismiss(*teacher), true;
        for (ClassRoomController* room : Rooms())
        {
            const TeacherController* old = room->NextTeacher();
            // A room keeps its teacher as long as their knowledge is at least the faculty's total
            // extra stat. A room without a teacher is left to StaffRooms and HireTeacher.
            if (!old || room->IsBuilding() ||
                Knowledge(*old, *room) >= room->Faculty()->Stats().TotalExtraStatWithBonus())
                continue;
            const auto candidates = OpenCandidates();
            // The candidates are the same for every room, so there is no point in going on. The
            // maximum below also needs at least one.
            if (candidates.empty())
                return false;
            DraftCandidateController* best =
                std::ranges::max(candidates, {}, [&](auto* candidate) { return candidate->GetStat(room->MainStat()); });
            // A small gain isn't worth the change: against a teacher with 50, the candidate needs
            // 65.
            if (best->GetStat(room->MainStat()) < 1.3 * Knowledge(*old, *room))
                continue;
            if (!HasDesk())
                return false;
            // The errand can fail, and then nobody is assigned. After a success the new teacher is
            // taken to be the last in the list. The turn is used up either way.
            if (errands.Hire(*best))
                errands.Assign(*Get<WorkersSystem>().Teachers().back(), *room);
            return true;
        }
        return false;
    }

    bool Study(Errands& errands)
    {
        const InvestigationSystem& system = Get<InvestigationSystem>();
        // Spendable holds back four hours of losses and another 100. With 2000 in hand and a
        // balance of -200 an hour, 2000 - 800 - 100 = 1100 is left; with a positive balance it is
        // 1900.
        const auto options = system.FindAll([&](auto& research) { return research.CanBeInvestigated(Spendable()); });
        if (options.empty() || system.IsAnyInvestigationLeveling())
            return false;
        // One piece of research runs at a time, and the cheapest goes first.
        errands.Research(
            *std::ranges::min(options, {}, [](const auto* research) { return research->Model().LevelUpCost(); }));
        return true;
    }

    bool Build(Errands& errands)
    {
        const auto& requirements = Get<ZoneRequirementsService>();
        const auto& builders = Get<BuildersService>();
        // Price, requirements and builders are checked before anything is compared, so the best
        // zone is one that can be started now. A better one that is still too dear doesn't hold
        // the others up.
        const auto options = Get<ZonesSystem>().Find<TavrinZoneController>([&](auto& zone) {
            return !zone.IsBuilding() && requirements.CanLevelUp(zone) && builders.HaveEnoughBuilders(zone) &&
                PriceOf(zone) <= Spendable();
        });
        if (options.empty())
            return false;
        errands.Build(*std::ranges::max(options, {}, [&](auto* zone) { return Worth(*zone); }));
        return true;
    }

    /// When the next builder to be free isn't free for a while.
    bool HurryWithGems(Errands& errands)
    {
        const auto sites =
            Get<ZonesSystem>().Find<TavrinZoneController>([](const auto& zone) { return zone.Build().IsBuilding(); });
        // Gems are used only when every builder is busy, since an idle one can take the next job
        // anyway.
        if (sites.empty() || Get<BuildersService>().ThereIsAnyIdle())
            return false;
        TavrinZoneController& next =
            *std::ranges::min(sites, {}, [](const auto* zone) { return zone->Build().RemainingTime(); });
        const float seconds = next.Build().RemainingTime();
        // Up to 15 s it is simpler to wait, and from ten minutes on the habit leaves the gems
        // alone.
        const bool isDue = seconds > 15 && seconds < 600 &&
            Get<TimeToGemsService>().GetGemsCost(seconds) <= Get<CurrencyService>().GemsAmount();
        if (isDue)
            errands.FinishForGems(next);
        return isDue;
    }

    /// On the evening before the new year: the highest mark that still fills the campus.
    bool ChooseApplicants(Errands& errands)
    {
        // Days count from 0, so the last of 10 days is day 9. The evening begins when GameTime
        // reaches 2000: 1959 is too early.
        const CalendarModel& calendar = Get<CalendarService>().Model();
        const bool isEve = calendar.currentDayOfAcademicYear == calendar.DaysPerAcademicYearWithBonus() - 1 &&
            Get<TimeService>().GameTime() / 100 >= 20;
        const bool isDue = isEve && !_hasChosenApplicants;
        // The evening lasts for many turns, but the mark is set only in the first of them. The
        // flag falls back to false as soon as the evening is over, which makes the habit ready for
        // the next year.
        _hasChosenApplicants = isEve;
        if (!isDue)
            return false;
        // With a career of 4 years, last is 3: students with 0, 1 or 2 completed years stay, and
        // those with 3 leave at the end of this one.
        const int last = calendar.CareerDurationInYearsWithBonus() - 1;
        const auto stay = std::ranges::count_if(Get<StudentSystem>().Students(),
            [&](const StudentController* student) { return student->Model().CompletedAcademicYears < last; });
        // The errand gets the number of newcomers wanted, with 4 to spare. With room for 144 and
        // 100 staying, that is 48.
        errands.SetAdmissionMark(StudentCap(Get<ZonesSystem>()) - static_cast<int>(stay) + 4);
        return true;
    }

    // ------------------------------------------------------------ judgement

    /// What the next level brings an hour, for each coin of its price.
    double Worth(const TavrinZoneController& zone)
    {
        // Adds up rough hourly gains: extra income for each student, and 2 for each point of extra
        // stat. A new building also counts 60 and the fees of those it has room for, with 12 more
        // places for a faculty. The rectorate counts for its larger vault, where 12,000 more room
        // adds 100. Dividing by the price puts cheap and dear zones on one scale.
        const TavrinZoneModel& model = zone.Model();
        const int level = model.level, next = level + 1;
        const CurrencyService& purse = Get<CurrencyService>();
        double worth = Students() * (model.GetExtraIncome(next) - model.GetExtraIncome(level)) +
            2 * (model.GetExtraStat(next) - model.GetExtraStat(level));
        if (level == 0)
            worth += 60 +
                FeeOfOneStudent() * (model.GetCapacity() + (dynamic_cast<const FacultyController*>(&zone) ? 12 : 0));
        if (zone.Id() == "T_RECTORATE")
            worth += (purse.NextMaxCurrency() - purse.MaxCurrency()) / 120;
        return worth / PriceOf(zone);
    }

    /// The rival knows about half as much as the campus is renowned.
    bool LooksWinnable(const CompetitionController& contest)
    {
        const auto subjects = contest.Model().mainStats;
        // With a prestige of 100 and a difficulty of 1 the rival is put at 48 + 15 = 63, and the
        // best free graduate needs at least 0.8 * 63 = 50.4 points.
        const double rival = 0.48 * Get<PrestigeProvider>().GetCurrentPrestige() * contest.Model().difficulty + 15;
        size_t free = 0;
        int best = 0;
        // Graduates who are already in a competition can't be sent, so they count neither for the
        // number nor for the best score.
        for (const auto& [id, graduate] : Get<GraduateSystem>().Graduates())
            if (!graduate->Model().competition)
            {
                ++free;
                best = std::max(best, contest.CalculatePoints(graduate.get()));
            }
        return free >= subjects.size() && best >= 0.8 * rival;
    }

    static double PriceOf(const TavrinZoneController& zone) { return zone.Model().GetBuildMoneyCost(zone.Level() + 1); }
    static int Knowledge(const TeacherController& teacher, const ClassRoomController& room)
    {
        return teacher.Stats().GetStat(room.MainStat());
    }
    static TeacherController* Best(const std::vector<TeacherController*>& teachers, const ClassRoomController& room)
    {
        // LeastOf looks for the smallest value, so the knowledge is negated to find the largest.
        // StaffRooms takes a null result to mean that nobody is spare.
        return LeastOf(teachers, [&](auto* teacher) { return -Knowledge(*teacher, room); });
    }

    // ------------------------------------------------------------ what the screens say

    double Money() { return Game().Money(); }
    /// What isn't kept for hours that cost more than they bring.
    double Spendable() { return Money() - std::max(0., -4 * Get<AccountingService>().Report().Balance()) - 100; }
    int Students() { return Get<StudentSystem>().EnrolledStudents(); }
    double FeeOfOneStudent()
    {
        // Before the first student there is nothing to divide by, and 10 stands in for the fee, so
        // that Worth still gives capacity some value.
        return Students() > 0 ? Get<AccountingService>().Report().Enrollments / Students() : 10;
    }

    std::vector<ClassRoomController*> Rooms() { return Get<ZonesSystem>().Find<ClassRoomController>(); }
    /// Also those that are still being built.
    std::vector<ClassRoomController*> VacantRooms()
    {
        // HireTeacher relies on unfinished rooms being included, so that a teacher is ready when
        // the room is. The building around the room has to be finished, though.
        return Get<ZonesSystem>().Find<ClassRoomController>([](const auto& room) {
            return room.Parent()->IsBuilt() && (room.IsBuilt() || room.IsBuilding()) && !room.NextTeacher();
        });
    }
    std::vector<TeacherController*> SpareTeachers()
    {
        // A copy, so the teachers taken out here stay on the staff.
        auto teachers = Get<WorkersSystem>().Teachers();
        std::erase_if(teachers, [](const auto* teacher) { return teacher->Teaching().HasNextClassroom(); });
        return teachers;
    }
    std::vector<DraftCandidateController*> OpenCandidates()
    {
        auto candidates = Get<DraftSystem>().GetCandidates(eTavrinPeopleType::Teacher);
        std::erase_if(candidates, &DraftCandidateController::offerReceived);
        return candidates;
    }
    bool HasDesk() { return !Get<WorkersSystem>().IsWorkersCountAtMax(eWorkerType::Teacher); }

    double Minutes() const { return _play->Seconds() / 60; }
    TestGame& Game() const { return _play->Game(); }
    TavrinZoneController& Zone(std::string_view id) const { return Game().Zone(id); }
    template <class T>
    T& Get() const
    {
        return Game().Get<T>();
    }

    // Set at the start of every Act. Game() and everything that goes through it depend on that, so
    // no helper may run earlier.
    Playthrough* _play = nullptr;
    double _nextFreePack = 0; // in minutes
    bool _hasChosenApplicants = false;
};
} // namespace

// The class itself is local to this file, so callers get it only as a Player, which they own.
std::unique_ptr<Player> CreateCarefulPlayer()
{
    return std::make_unique<CarefulPlayer>();
}
} // namespace Quendel
