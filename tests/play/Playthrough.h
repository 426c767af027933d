#pragma once

#include "../TestGame.h"

#include <deque>

namespace Quendel
{
class Player;

/// Hours in front of the game on one profile, however often it is started in them.
class Playthrough : public Referable
{
public:
    /// A profile goes on where it was left. An empty one begins with this save, or a new game. `startTime` is the time
    /// of day, in seconds since 1970.
    Playthrough(const TestFolder& profile, int seed, double startTime, const GamePersistentModel* save = nullptr);
    ~Playthrough();

    TestGame& Game() { return *_game; }
    /// How long the person has played. Time away and the splash screen don't count.
    double Seconds() const { return _seconds; }

    /// Closes the window, and starts the game again after so long.
    void QuitAndReturn(double secondsAway);
    /// Follows the lesson that runs, if any, and leaves every menu with the back key. Throws if there is no way, or if
    /// no building can be opened from there.
    void ReturnToCampus();

    /// Lets the player act for so long, and closes the window. Every ten minutes `tell` gets a line of JSON. Throws
    /// after a logged error, and at the end if the player can't get back to the campus.
    void Play(Player& player, double seconds, std::function<void(const std::string&)> tell);

private:
    void Start(double unixTime, const GamePersistentModel* save = nullptr);
    void Watch(float seconds);
    std::string DescribeCampus();
    void FollowLesson();
    void LeaveMenus();

    const TestFolder& _profile;
    int _seed;
    std::unique_ptr<TestGame> _game;
    double _seconds = 0;
    std::function<void(const std::string&)> _tell;
    std::deque<double> _profits; // of the last game day's hours
};
} // namespace Quendel
