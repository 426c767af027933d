#include "Playthrough.h"

#include "../TestNewcomer.h"
#include "Player.h"
#include "campus/accounting/Accounting.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "campus/workers/WorkersSystem.h"
#include "campus/zones/ZoneStats.h"

#include <numeric>

namespace Quendel
{
namespace
{
constexpr double hourOfPlay = 15, dayOfPlay = 24 * hourOfPlay, reportEvery = 600; // seconds

bool HasPassed(double every, double seconds, double frame)
{
    return std::floor(seconds / every) > std::floor((seconds - frame) / every);
}

JsonValue Whole(double number)
{
    return static_cast<int64_t>(std::llround(number));
}

/// 0 if there is none.
double TimeOfSave(Container& engineServices)
{
    GamePersistentModelBase save;
    if (const std::optional<std::string> text = engineServices.Create<LocalSave>()->Read())
        FromJson(*text, save);
    return save.timestamp;
}
} // namespace

Playthrough::Playthrough(const TestFolder& profile, int seed, double startTime, const GamePersistentModel* save)
    : _profile(profile), _seed(seed)
{
    Start(startTime, save);
}

Playthrough::~Playthrough() = default;

void Playthrough::Start(double unixTime, const GamePersistentModel* save)
{
    _game = std::make_unique<TestGame>(_profile, Options{.headless = true, .seed = _seed});
    _game->clock.unixTime = std::max(unixTime, TimeOfSave(_game->services));
    _game->clock.frame = 0.1;
    _game->frames.On(Frames::End, this, [this](float seconds) { Watch(seconds); });
    _game->TeachLessons();
    if (save)
        ImportSave(_game->services, *save);
    _game->Start();
}

void Playthrough::QuitAndReturn(double secondsAway)
{
    _game->Quit();
    const double now = _game->clock.unixTime;
    _game.reset();
    Start(now + secondsAway);
}

void Playthrough::Play(Player& player, double seconds, std::function<void(const std::string&)> tell)
{
    _tell = std::move(tell);
    const auto stopAtErrors = [] {
        if (testing::Test::HasFailure())
            throw std::runtime_error("the game logged an error");
    };
    for (const double end = _seconds + seconds; _seconds < end; stopAtErrors())
        player.Act(*this);
    ReturnToCampus();
    _game->Quit();
    stopAtErrors();
}

void Playthrough::Watch(float seconds)
{
    if (!_game->application.IsPlayable())
        return;
    _seconds += seconds;
    EXPECT_TRUE(_game->Money() >= 0 && _game->Money() < INT32_MAX) << _game->Money() << " in the purse";
    if (HasPassed(hourOfPlay, _seconds, seconds))
    {
        const AccountingReport report = _game->Get<AccountingService>().Report();
        _profits.push_back(report.BaseIncome() - report.BaseExpense());
        if (_profits.size() > dayOfPlay / hourOfPlay)
            _profits.pop_front();
    }
    if (_tell && HasPassed(reportEvery, _seconds, seconds))
        _tell(DescribeCampus());
}

std::string Playthrough::DescribeCampus()
{
    const std::vector<StudentController*> students = _game->Get<StudentSystem>().GetStudentsSortedByAcademicAverage();
    const double profits = std::accumulate(_profits.begin(), _profits.end(), 0.);

    JsonValue line;
    line["minute"] = Whole(_seconds / 60);
    line["money"] = Whole(_game->Money());
    line["profit"] = Whole(profits / static_cast<double>(_profits.size()));
    line["students"] = _game->Get<StudentSystem>().EnrolledStudents();
    line["seats"] = StudentCap(_game->Get<ZonesSystem>());
    line["teachers"] = static_cast<int>(_game->Get<WorkersSystem>().Teachers().size());
    line["knowledge"] = students.empty() ? Whole(0) : Whole(students.back()->Stats().GetAcademicMedian());
    line["vault"] = Whole(_game->Get<CurrencyService>().MaxCurrency());
    return line.Dump();
}

void Playthrough::ReturnToCampus()
{
    _game->Start(); // it may be restarting
    for (int attempt = 0; attempt < 10; ++attempt) // a lesson may begin whenever a menu closes
    {
        FollowLesson();
        LeaveMenus();
        _game->LookAt("T_RECTORATE");
        _game->TapBuilding("T_RECTORATE");
        const bool hasOpened = _game->player.Find("BuildMenu");
        _game->Back();
        if (hasOpened)
            return;
    }
    throw std::runtime_error("a tapped building doesn't open");
}

void Playthrough::FollowLesson()
{
    Newcomer pupil(*_game);
    for (int act = 1; act < 400 && !pupil.Place().empty(); ++act)
    {
        pupil.Act();
        if (act % 20 == 0)
            _game->Back(); // the way may lead through a menu that the player has opened meanwhile
    }
    if (const std::string lesson = pupil.Place(); !lesson.empty())
        throw std::runtime_error("the player is stuck in the lesson " + lesson);
}

/// On the campus itself, the back key asks whether to leave.
void Playthrough::LeaveMenus()
{
    for (int key = 0; key < 20; ++key)
    {
        _game->Back();
        if (_game->player.Sees("Leave the campus?"))
            return _game->Back();
        if (_game->player.Find("BinaryChoicePopup")) // it asks whether to give up what was begun
            _game->Tap("ConfirmButton");
        if (!Newcomer(*_game).Place().empty())
            return;
    }
    throw std::runtime_error("the player can't get back to the campus from " + _game->OpenMenus());
}
} // namespace Quendel
