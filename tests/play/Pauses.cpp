/*
 * Checks that leaving the game and coming back gives nearly the same result as playing on.
 * FaultsOfAPause makes a random save from a seed, starts two lives from it and lets a Meddler do
 * the same deeds in both. One life then goes away in one of several ways while the other is played
 * through the same time. FactsOf turns each into a flat map of names and values, and Differences
 * lists the facts that are further apart than Tolerances allows. The two must be equal before the
 * pause, or the comparison afterwards would mean nothing.
 */
#include "Pauses.h"

#include "../TestGame.h"
#include "campus/accounting/Accounting.h"
#include "campus/admission/Admission.h"
#include "campus/builders/Builders.h"
#include "campus/builders/Construction.h"
#include "campus/competitions/CompetitionSystem.h"
#include "campus/draft/DraftSystem.h"
#include "campus/energy/Energy.h"
#include "campus/graduates/GraduateSystem.h"
#include "campus/managers/Managers.h"
#include "campus/money/VideoProfits.h"
#include "campus/people/TavrinPeopleModel.h"
#include "campus/prestige/Prestige.h"
#include "campus/profile/PlayerInfo.h"
#include "campus/quests/QuestSystem.h"
#include "campus/research/InvestigationSystem.h"
#include "campus/schedule/Schedule.h"
#include "campus/schedule/ScheduleSources.h"
#include "campus/spins/TeacherSpins.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/TeachingManagement.h"
#include "campus/workers/WorkersSystem.h"
#include "campus/zones/ClassRoomController.h"
#include "core-runtime/time/TimeService.h"
#include "game-data/GameStaticModel.h"
#include "game-data/currency/GemsController.h"

#include <cmath>

namespace Quendel
{
namespace
{
/// One start of the game after the other, on a profile of its own.
class Life
{
public:
    // The save is imported on this first start alone. Later starts find what the game itself has
    // left in the profile.
    explicit Life(const GamePersistentModel& save) { Start(FastClock().unixTime, &save); }

    TestGame& Game() { return *_game; }
    template <class T>
    T& Get()
    {
        return _game->Get<T>();
    }
    double Now() { return _game->clock.unixTime; }

    // Taking the focus away makes the game save, and giving it back lets it go on.
    void Save()
    {
        _game->frames.SetFocused(false);
        _game->frames.SetFocused(true);
    }
    void Quit() { _game->Quit(); }
    /// Whether it was quit or killed.
    void ReturnAfter(double seconds)
    {
        // The clock belongs to the game, so the time is read before the game is destroyed. The
        // reset comes before Start because the old game must have let go of the profile when the
        // new one opens it.
        const double now = Now();
        _game.reset();
        Start(now + seconds);
    }

private:
    void Start(double unixTime, const GamePersistentModel* save = nullptr)
    {
        _game = std::make_unique<TestGame>(_profile, Options{.headless = true});
        // The clock and the import come before the game's own Start, so that it starts at the
        // right time and with the given save.
        _game->clock.unixTime = unixTime;
        _game->clock.frame = 0.1;
        if (save)
            ImportSave(_game->services, *save);
        _game->Start();
    }

    // Declared before the game, so that it is destroyed after it: the game uses the folder as long
    // as it lives.
    TestFolder _profile;
    std::unique_ptr<TestGame> _game;
};

/// Does what the menus do, with whatever it finds.
class Meddler
{
public:
    // Two Meddlers with the same seed make the same choices as long as their games offer the same
    // things in the same order.
    Meddler(Life& life, int seed) : _life(life), _random(static_cast<uint64_t>(seed)) {}

    std::string DoSomething()
    {
        static const std::vector<std::pair<const char*, void (Meddler::*)()>> deeds{
            {"build", &Meddler::Build},
            {"research", &Meddler::Research},
            {"compete", &Meddler::Compete},
            {"boost", &Meddler::Boost},
            {"change the staff", &Meddler::ChangeStaff},
            {"hire a teacher", &Meddler::HireTeacher},
            {"fire a teacher", &Meddler::FireTeacher},
            {"move a teacher", &Meddler::MoveTeacher},
            {"buy energy", &Meddler::BuyEnergy},
            {"set the rules", &Meddler::SetRules},
            {"plan the day", &Meddler::PlanDay},
            {"claim a task", &Meddler::ClaimTask},
            {"hire a manager", &Meddler::HireManager},
            {"finish for gems", &Meddler::FinishForGems},
            {"open a free pack", &Meddler::OpenFreePack},
        };
        // The name is returned even if the deed found nothing to do, so the story tells what was
        // tried, not what worked.
        const auto& [name, act] = _random.Pick(deeds);
        (this->*act)();
        return name;
    }

private:
    /// The first in a random order that it works with.
    template <class List>
    void Try(List list, auto act)
    {
        // The list is a copy, so shuffling it leaves the game's own order alone. The search stops
        // at the first item for which act returns true; that none does is no fault, hence the
        // ignored result.
        _random.Shuffle(list);
        std::ignore = std::ranges::find_if(list, act);
    }
    template <class T>
    T& Get()
    {
        return _life.Get<T>();
    }

    void Build()
    {
        Try(Get<ZonesSystem>().Find<TavrinZoneController>(),
            [this](auto* zone) { return Get<ConstructionService>().BuyLevel(*zone); });
    }
    void Research()
    {
        Try(Get<InvestigationSystem>().Investigations(), [](auto* research) { return research->BuyLevel(); });
    }
    void Compete()
    {
        std::vector<GraduatePtr> team;
        for (const auto& [id, graduate] : Get<GraduateSystem>().Graduates())
            if (!graduate->Model().competition)
                team.push_back(graduate);
        _random.Shuffle(team);
        // Contests with more places than there are free graduates are passed over, and that test
        // comes first so that the range stays inside the team. With five free graduates and three
        // places, the first three of the shuffled team enter.
        Try(Get<CompetitionSystem>().Competitions(), [&](CompetitionController* contest) {
            const size_t places = contest->Model().mainStats.size();
            return places <= team.size() && contest->Enter({team.begin(), team.begin() + static_cast<long>(places)});
        });
    }
    void Boost() { Get<VideoProfitsService>().OnProfitVideoWatched(); }
    void ChangeStaff()
    {
        const eWorkerType type = _random.Integer(0, 2) ? eWorkerType::Chef : eWorkerType::Janitor;
        // On a draw of 0 it goes straight to firing. Otherwise it tries to buy, and fires someone
        // if the purchase fails.
        if (!_random.Integer(0, 2) || !Get<WorkersSystem>().Buy(type))
            if (Get<WorkersSystem>().CanFire(type))
                Get<WorkersSystem>().Fire(type);
    }
    void HireTeacher()
    {
        // The offer is three times the candidate's Cache stat: 300 for a stat of 100. Candidates
        // who refuse are passed over until one accepts.
        Try(Get<DraftSystem>().GetCandidates(eTavrinPeopleType::Teacher),
            [](auto* candidate) { return candidate->MakeOffer(3 * candidate->GetStat(eStatType::Cache)); });
    }
    void FireTeacher() { Get<WorkersSystem>().FireTeacher(AnyTeacher()); }
    void MoveTeacher()
    {
        auto rooms = Get<ZonesSystem>().Find<ClassRoomController>(&ZoneController::IsBuilt);
        // A draw of 0 takes the teacher's room away, and any other gives a random built one, which
        // may be the room the teacher has already.
        if (_random.Integer(0, 3))
            AnyTeacher().Teaching().AssignClassroom(_random.Pick(rooms)->Id());
        else
            AnyTeacher().Teaching().UnassignClassroom();
    }
    TeacherController& AnyTeacher()
    {
        auto teachers = Get<WorkersSystem>().Teachers();
        return *_random.Pick(teachers);
    }
    void BuyEnergy() { std::ignore = Get<EnergyService>().BuyLevel(); }
    void SetRules()
    {
        Get<StudentAdmissionService>().SetCutOff(_random.Integer(1, 300));
        Get<TeachingManagementService>().SetBalance(static_cast<float>(_random.Number()));
    }
    /// Lessons begin an hour or two earlier.
    void PlanDay()
    {
        // Times are hours times 100, and the four events must fill the day without a gap or
        // overlap. With 600, sleep takes 0 to 600 and 2200 to 2400, study 600 to 1200 and 1400 to
        // 1700, eating 1200 to 1400, and free time 1700 to 2200.
        const int start = 100 * _random.Integer(6, 8);
        Get<UserDefinedScheduleModelsService>().SetScheduleModification(
            {{"study", {"", "study", {start, 1200, 1400, 1700}}}, {"sleep", {"", "sleep", {0, start, 2200, 2400}}},
                {"free", {"", "free", {1700, 2200}}}, {"eat", {"", "eat", {1200, 1400}}}});
    }
    void ClaimTask()
    {
        for (const auto& group : Get<TavrinQuestSystem>().ActiveQuestsGroup())
            for (const auto& [id, quest] : group.controller->Quests())
                if (quest->IsCompleted())
                    return Get<TavrinQuestSystem>().ClaimQuest(id, {});
    }
    void HireManager()
    {
        auto ids = Get<GameStaticModel>().All<ManagerStaticModel>().Ids();
        Get<ManagersService>().HireManager(_random.Pick(ids));
    }
    void FinishForGems()
    {
        Try(Get<ZonesSystem>().Find<TavrinZoneController>(), [this](auto* zone) {
            // A zone that isn't being built costs no gem, and its false sends Try on to the next
            // one.
            if (zone->Build().IsBuilding())
                Get<GemsController>().SpendPremiumCurrency(1, JobOf(*zone).id);
            return zone->Build().IsBuilding();
        });
    }
    /// The server draws its teacher when it is asked, and after a pause that may be later.
    void OpenFreePack()
    {
        Get<TavrinGachaSpinSystem>().LauchSpinForFree("TEACHER_GACHA_SPIN_PREMIUM_LOW", {}, {});
        _life.Game().Wait(1);
    }

    Life& _life;
    Random _random;
};

using Facts = std::map<std::string, JsonValue>;

// Each leaf becomes a fact named by its path: {"a": {"b": [5, 6]}} gives "/a/b/0" as 5 and
// "/a/b/1" as 6. Empty objects and lists leave no fact at all.
void Flatten(const JsonValue& json, const std::string& path, Facts& facts)
{
    if (const auto* members = json.If<JsonValue::Members>())
        for (const auto& [key, value] : *members)
            Flatten(value, path + "/" + key, facts);
    else if (const auto* list = json.If<JsonValue::List>())
        for (size_t i = 0; i < list->size(); ++i)
            Flatten(list->at(i), path + "/" + std::to_string(i), facts);
    else
        facts[path] = json;
}

/// All that the save and the server's account hold. A name tells how it may differ: see Tolerances.
Facts FactsOf(Life& life)
{
    // Saves first, so that the JSON and the services read below tell of the same moment.
    life.Save();
    JsonValue save = life.Game().Saved();
    Facts facts;
    const auto add = [&](const std::string& name, JsonValue value) { facts[name] = std::move(value); };

    // These end at a time, on one clock or the other.
    const auto addWork = [&](const std::string& name, int level, bool isRising, double secondsLeft) {
        // Work under way counts as the level it leads to: a zone at level 2 that is being raised
        // gives 3, the same as one that has just finished. The seconds are then the one thing that
        // may differ slightly.
        add(name + " level", level + isRising); // once it is done
        add(name + " seconds", isRising ? secondsLeft : 0);
    };
    for (const TavrinZoneController* zone : life.Get<ZonesSystem>().Find<TavrinZoneController>())
        addWork(zone->Id(), zone->Level(), zone->Build().IsBuilding(), zone->Build().RemainingTime());
    // TimeProgress serves as the seconds left, as it does in IsAboutToFinish.
    for (const InvestigationController* research : life.Get<InvestigationSystem>().Investigations())
        addWork(
            research->Model().Id(), research->Model().Level, research->Model().IsLeveling, research->TimeProgress());
    add("booster seconds", life.Get<VideoProfitsService>().GetProfitsRemainingTime());

    // What follows from the rest.
    add("idle builders", static_cast<int>(life.Get<BuildersService>().IdleBuilders().size()));
    add("vault", life.Get<CurrencyService>().MaxCurrency());
    add("energy used", life.Get<EnergyService>().EnergyConsumed());
    add("energy bill", life.Get<EnergyService>().EnergyCurrencyCost());
    add("prestige", life.Get<PrestigeProvider>().GetCurrentPrestige());
    add("seats", StudentCap(life.Get<ZonesSystem>()));
    add("desks", life.Get<WorkersSystem>().GetMaxWorkersCount(eWorkerType::Teacher));
    // Numbered by their order among the started contests, not by id, so that contests of the two
    // games are compared by position.
    int contests = 0;
    for (const CompetitionController* contest : life.Get<CompetitionSystem>().Competitions())
        if (contest->HasStarted())
        {
            const std::string name = "contest " + std::to_string(contests++) + " ";
            add(name + "seconds", contest->SecondsLeft());
            add(name + "place", contest->OwnPosition());
            add(name + "prize", contest->OwnPrize());
            add(name + "team", static_cast<int>(contest->OwnCompetitors().size()));
        }

    std::vector<StudentController*> students = life.Get<StudentSystem>().Students();
    std::erase_if(students, [](const StudentController* student) { return !student->IsEnrolled(); });
    add("students", static_cast<int>(students.size()));
    std::map<std::string, double> sums;
    for (StudentController* student : students)
    {
        // Adding up shares gives the mean: four students with an energy of 80, 60, 40 and 20 each
        // add a quarter, which makes 50. With no students the loop doesn't run, so nothing is
        // divided by zero and the means are absent.
        const double share = 1. / static_cast<double>(students.size());
        ++sums["students in year " + std::to_string(student->Model().CompletedAcademicYears)];
        sums["energy"] += student->Stats().GetStat(eStatType::Energy) * share;
        sums["motivation"] += student->Stats().GetStat(eStatType::Motivation) * share;
        sums["knowledge"] += student->Stats().GetAcademicMedian() * share;
    }
    for (const auto& [name, sum] : sums)
        add(name, sum);

    const TavrinUserModel& user = life.Get<TavrinUserModel>();
    for (const auto& [id, amount] : user.resources)
        add("account " + id, amount.Get());
    for (const auto& [id, time] : user.freeSpins)
        add("account " + id, time);
    for (const auto& group : life.Get<TavrinQuestSystem>().ActiveQuestsGroup())
        for (const auto& [id, quest] : group.controller->Quests())
            add("task " + quest->GetStaticModel().id, quest->IsCompleted());

    const auto* calls = save["notedCalls"].If<JsonValue::List>(); // each has a key that no other game has
    add("unanswered calls", static_cast<int>(calls ? calls->size() : 0));

    // Each as one fact.
    add("timetable", save["cities"]["1"]["schedulePersistentModel"].Dump());
    add("applicants", save["draft"]["candidates"].Dump());
    add("graduates", save["graduates"].Dump());

    // These parts are either told above in a form that can be compared, or are bound to differ,
    // like timestamps. They are emptied after the dumps above have read them and before Flatten.
    // Each leaves a null in both games, which is no difference.
    for (const char* told :
        {"draft", "graduates", "competitions", "gameTime", "videoProfits", "notedCalls", "timestamp"})
        save[told] = JsonValue();
    for (const char* told : {"zones", "investigations", "schedulePersistentModel", "timestamp"})
        save["cities"]["1"][told] = JsonValue();
    // Students are compared by their numbers and means above, not one by one.
    save["cities"]["1"]["peoplePersistentModel"]["studentPersistentModels"] = JsonValue();
    Flatten(save, "", facts);
    return facts;
}

// The slashes make it match members inside a currency object. Derived sums such as "vault" and
// "energy bill" don't match, so they must be exactly equal.
bool IsMoney(const std::string& name)
{
    return name.find("MONEY") != std::string::npos || name.find("/currency/") != std::string::npos;
}

// Whole names, so that "energy used" and "energy bill" get no tolerance.
bool IsStat(const std::string& name)
{
    return name == "energy" || name == "motivation" || name == "knowledge";
}

// A year is two days, and a day is 360 seconds at four game minutes a second: 2160 seconds in all.
constexpr double career = 3 * 2 * 360; // seconds of three years

/// How far a fact may be from what it would be without the pause.
struct Tolerances
{
    // Both are references, so the facts must outlive the tolerances.
    const Facts& before;
    const Facts& lived;
    int starts = 1;
    double money = 0;
    int wonPoints = 16; // of a student's stat
    int lostPoints = 8;
    bool wasSimulated = false; // a formula has computed the students' days, and nobody has lived them
    bool wasCareerSkipped = false; // those who came in it are as many as those who were there before

    // Asked about facts that differ. The first rule whose name fits decides, and a name that fits
    // none must be equal, so a new fact is strict until it gets a rule here.
    bool Allow(const std::string& name, const JsonValue& with, const JsonValue& without) const
    {
        const double difference = std::abs(NumberOf(with) - NumberOf(without));
        // One start allows 3 seconds, ten allow 12.
        if (name.ends_with(" seconds"))
            return difference <= 2 + starts; // each counts whole ones
        if (IsMoney(name))
            return difference <= money;
        // The limit depends on the direction. With the defaults, 70 after the pause against 58
        // without it is a gain of 12 and passes, while 58 against 70 is a loss of 12 and doesn't.
        if (IsStat(name)) // a start brings everybody where the hour wants them
            return wasSimulated || difference < (NumberOf(with) > NumberOf(without) ? wonPoints : lostPoints);
        if (name.starts_with("students") || name.ends_with("/enrollments") || name.ends_with("STUDENTS_LAST_YEAR"))
            return wasCareerSkipped;
        if (name.ends_with("GRADUATED_STUDENTS")) // of skipped careers: as many as are admitted now, at most a thousand
            return wasCareerSkipped &&
                (difference < NumberOf(without) / 4 || (NumberOf(with) > 800 && NumberOf(with) < NumberOf(without)));
        if (name.ends_with("THIS_YEAR") || name.ends_with("associatedZoneId"))
            return true; // counts from the last start, and is where somebody goes just now
        // The excuse holds if the life that played on has changed them too. If its list is still
        // the old one, the paused life must have kept it as well.
        if (name == "applicants" || name == "graduates")
            return before.at(name) != lived.at(name); // others have been drawn meanwhile
        return false;
    }

    // Whole and fractional numbers are stored as different types, so both are tried. Anything else
    // counts as 0, a missing fact included.
    static double NumberOf(const JsonValue& value)
    {
        if (const auto* whole = value.If<int64_t>())
            return static_cast<double>(*whole);
        const auto* number = value.If<double>();
        return number ? *number : 0;
    }
};

std::string Differences(const Facts& paused, const Facts& lived, const std::optional<Tolerances>& tolerances = {})
{
    std::string text;
    Facts names = lived;
    // Adds the names that are in the paused facts alone, so that a fact missing on either side is
    // noticed.
    names.insert(paused.begin(), paused.end());
    for (const auto& [name, _] : names)
    {
        // A missing fact reads as null, and so equals one that is there but null.
        const auto in = [&](const Facts& facts) { return facts.contains(name) ? facts.at(name) : JsonValue(); };
        const JsonValue with = in(paused), without = in(lived);
        // Without tolerances any difference is told, which is how the two lives are compared
        // before the pause. Long values are cut to 80 characters.
        if (with != without && !(tolerances && tolerances->Allow(name, with, without)))
            text += "  " + name + ": " + with.Dump().substr(0, 80) + ", not " + without.Dump().substr(0, 80) + "\n";
    }
    return text;
}

/// Each leaves the campus for so long, and comes back to it.
const std::vector<std::pair<std::string, void (*)(Life&, double)>> ways{
    {"closed", [](Life& life, double seconds) { life.Quit(), life.ReturnAfter(seconds); }},
    {"killed", [](Life& life, double seconds) { life.ReturnAfter(seconds); }},
    {"minimised", [](Life& life, double seconds) { life.Game().PutAway(seconds), life.Game().Start(); }},
    {"asleep",
        [](Life& life, double seconds) {
            // The clock leaps with no frame in between, so the next frame meets the whole absence
            // at once.
            life.Game().clock.unixTime += seconds;
            life.Game().frames.RunOne();
            life.Game().Start();
        }},
};

/// By how many game minutes the other is ahead; below 0 if it is behind.
int MinutesBetween(Life& one, Life& other)
{
    const auto minutesOf = [](Life& life) { return TimeService::ToMinutes(life.Get<TimeService>().GameTime()); };
    // The added 1440 keeps the remainder from being negative, and anything beyond half a day is
    // taken the short way round. From 1430 to 10 gives 20, and from 10 to 1430 gives 1420, which
    // becomes -20.
    const int difference = (minutesOf(other) - minutesOf(one) + 1440) % 1440;
    return difference > 720 ? difference - 1440 : difference;
}

bool IsMidnightBetween(Life& one, Life& other)
{
    // The two clocks are close together, so a gap of more than half a day means that one has
    // passed midnight: 2350 against 10 differs by 2340.
    return std::abs(one.Get<TimeService>().GameTime() - other.Get<TimeService>().GameTime()) > 1200;
}

/// What follows from its end would differ, although the end is nearly the same.
bool IsAboutToFinish(Life& life)
{
    // 0 stands for nothing under way, so it isn't soon.
    const auto isSoon = [](double seconds) { return seconds > 0 && seconds < 4; };
    const auto* research = life.Get<InvestigationSystem>().IsAnyInvestigationLeveling();
    // The added second makes a research that is at 0 but still levelling count as soon, instead of
    // looking like none.
    return isSoon(research ? research->TimeProgress() + 1 : 0) ||
        !life.Get<ZonesSystem>()
             .Find<TavrinZoneController>([&](const auto& zone) { return isSoon(zone.Build().RemainingTime()); })
             .empty();
}

void CloseWelcome(TestGame& game)
{
    game.Wait(1);
    // Closes five menus at most and doesn't throw if more are open.
    for (int menus = 0; menus < 5 && !game.OpenMenus().empty(); ++menus)
        game.Back();
}
} // namespace

// Returns an empty text if the pause made no difference beyond the tolerances, and otherwise the
// story and the faults. The choices made here and by the Meddlers come from the seed, so a fault
// can be repeated with it.
std::string FaultsOfAPause(int seed)
{
    Random random(static_cast<uint64_t>(seed));
    TestSave save("grown");
    save.gameTime = 100 * random.Integer(0, 24);
    save.City().calendarPersistentModel.CurrentDay = random.Integer(0, 2);
    save.City().currency.amount = random.Number(1000, 850'000);
    save.statistics.doubleValues["MAX_REACH_MONEY"] = save.City().currency.amount; // or the next income would note it
    for (auto& [id, zone] : save.City().zones)
        if (!id.starts_with("T_CLASSROOM") && !id.starts_with("T_FACULTY")) // the students keep their seats
            zone.level = random.Integer(1, zone.level + 1);

    std::vector<double> waits(static_cast<size_t>(random.Integer(2, 4)));
    // Some waits are 0, so that a deed can follow the one before it at once.
    for (double& wait : waits)
        wait = random.Integer(0, 3) ? random.Number(0, 60) : 0;
    // Drawn evenly on a logarithmic scale from 1 second to 8 hours, so short absences come up as
    // often as long ones. The middle of the range is about 170 seconds.
    const double sinceSave = random.Number(0, 30), away = std::exp(random.Number(0, std::log(8 * 3600.)));
    const auto& [way, leave] = random.Pick(ways);

    std::string story;
    Life paused(save), lived(save);
    for (Life* life : {&paused, &lived})
    {
        // Each life gets a Meddler of its own with the same seed. The story is cleared because
        // both tell the same one, and it should be there once.
        Meddler meddler(*life, seed);
        story.clear();
        for (const double wait : waits)
        {
            story += meddler.DoSomething() + ", ";
            life->Game().Wait(wait);
        }
    }
    const Facts before = FactsOf(paused);
    // If the lives differ already, a later difference couldn't be blamed on the pause, so it stops
    // here.
    if (const std::string chance = Differences(before, FactsOf(lived)); !chance.empty())
        return "the same seed gives two games:\n" + chance;
    // Short absences are repeated so that a small loss in each adds up to one that shows: 5
    // seconds away becomes 10 x 5 s.
    const int times = away < 6 && way != "killed" ? 10 : 1;
    story += std::to_string(times) + " x " + NumberText(std::round(away)) + " s " + way;

    // The time away is paid by whole hours, each as the last report before it.
    const AccountingReport report = lived.Get<AccountingService>().Report();
    double money = 0, mostOfAnHour = std::abs(report.Balance());
    const double vault = lived.Get<CurrencyService>().MaxCurrency();
    // Must be set before the played life goes on. For each hour it adds how far income and expense
    // have moved from the report at the start, which is what the absent life may miss. If income
    // goes from 450 to 500 with a multiplier of 2, and expense from 100 to 120, that hour adds
    // 120.
    lived.Get<AccountingService>().onBalanceCommited.Call(&lived.Game().application, [&](const AccountingReport& hour) {
        money += std::abs(hour.BaseIncome() - report.BaseIncome()) * hour.IncomeMultiplier +
            std::abs(hour.BaseExpense() - report.BaseExpense());
        mostOfAnHour = std::max(mostOfAnHour, std::abs(hour.Balance()));
    });

    // Plays on after the save that FactsOf made, which is the time that a kill loses.
    paused.Game().Wait(sinceSave);
    bool isFreeTime = false; // who eats or rests begins anew with each start
    for (int i = 0; i < times; ++i)
    {
        // Asked before each absence, as one of several may fall into free time or a meal when the
        // others don't.
        for (const eScheduleType type : {eScheduleType::free, eScheduleType::eat})
            isFreeTime |=
                paused.Get<TavrinScheduleService>().IsScheduleEventActive(type, paused.Get<TimeService>().GameTime());
        leave(paused, away);
        CloseWelcome(paused.Game());
    }
    // Catches up with everything that the paused life's clock has counted, including its starts
    // and the closing of menus.
    lived.Game().Wait(paused.Now() - lived.Now());
    // Both wait together, which keeps the distance between their clocks while they get past
    // midnight and past any work about to end.
    while (IsMidnightBetween(paused, lived) || IsAboutToFinish(paused) || IsAboutToFinish(lived))
        for (Life* life : {&paused, &lived})
            life->Game().Wait(1);
    const Facts without = FactsOf(lived);
    Facts with = FactsOf(paused);

    // In less than a minute away the game's clock stands still, and what follows it alone is late by as much.
    const double gap = times * away + (way == "killed" ? sinceSave : 0);
    // Four game minutes pass in a second, so a clock that is 60 minutes behind is 15 seconds late.
    const double late = MinutesBetween(paused, lived) / 4.;
    // Between 55 and 65 seconds the length alone can't tell, so the clock does: with a gap of 58,
    // being late by 1 means that the time was simulated, and by 58 that it wasn't.
    const bool wasSimulated = times == 1 && gap >= 55 && (gap >= 65 || late < 30); // a start takes a while itself
    std::string faults;
    // A simulated absence should leave the clock on time, and any other should leave it late by
    // the whole gap, give or take 3 seconds for each start.
    if (std::abs(late - (wasSimulated ? 0 : gap)) > 3 * times)
        faults += "  the clock is late by " + NumberText(late) + " s\n";
    // Lets the paused life reach the same hour of the day, then takes its money and stats anew,
    // since these follow the game's clock. The other facts stay as they were read at the same real
    // time as those of the played life.
    paused.Game().Wait(std::max(late, 0.));
    for (const auto& [name, value] : FactsOf(paused))
        if (IsMoney(name) || IsStat(name))
            with[name] = value;

    // The first tram, with which those who slept at home lose some energy, may be a few minutes early or late.
    const int time = lived.Get<TimeService>().GameTime();
    const bool isMorning = time >= 600 && time < 800;
    // Who walks home is up to two hours later in bed than after a start, and 16 points an hour behind.
    const bool isNight = lived.Get<TavrinScheduleService>().IsScheduleEventActive(eScheduleType::sleep, time);
    // Allows for two of the largest hours besides, and for what the vault has grown by. With 120
    // from the hours, 300 as the largest and a vault grown from 50000 to 52000, that is 120 + 600
    // + 2000 = 2720.
    money += 2 * mostOfAnHour + lived.Get<CurrencyService>().MaxCurrency() - vault;
    faults += Differences(with, without,
        Tolerances{.before = before,
            .lived = without,
            .starts = times,
            .money = money,
            .wonPoints = isNight ? 32 : 16,
            .lostPoints = isFreeTime || isMorning ? 16 : 8,
            .wasSimulated = wasSimulated,
            .wasCareerSkipped = gap >= career});
    // The story goes in front so that a fault can be read together with the deeds and the absence
    // that led to it.
    return faults.empty() ? "" : story + "\n" + faults;
}
} // namespace Quendel
