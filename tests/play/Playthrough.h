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
    /// In the folder is a profile, which goes on where it was left, or nothing: then a new game begins.
    /// `startTime` is the time of day, in seconds since 1970.
    Playthrough(std::string folder, int seed, double startTime);
    ~Playthrough();

    TestGame& Game() { return *_game; }
    /// How long the person has played. Time away and the splash screen don't count.
    double Seconds() const { return _seconds; }

    /// Closes the window, and starts the game again after so long.
    void QuitAndReturn(double secondsAway);

    /// Lets the player act for so long, and closes the window. Every ten minutes `tell` gets a line of JSON. Throws
    /// after a logged error, and at the end if the player can't get back to the campus.
    void Play(Player& player, double seconds, std::function<void(const std::string&)> tell);

private:
    void Start(double unixTime);
    void Watch(float seconds);
    std::string DescribeCampus();
    void ReturnToCampus();

    std::string _folder;
    int _seed;
    std::unique_ptr<TestGame> _game;
    double _seconds = 0;
    std::function<void(const std::string&)> _tell;
    std::deque<double> _profits; // of the last game day's hours
};
} // namespace Quendel
