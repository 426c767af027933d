#pragma once

#include "app/Options.h"
#include "engine/objects/Ref.h"

namespace Quendel
{
struct Engine;
class GameSystem;

/// The whole game on an engine, whoever drives it: the window, a run without one, or a test.
class Application : public Referable
{
public:
    /// Loads the first scene, and quits the engine's frames when the options say so.
    Application(Engine& engine, Options options);

    /// Until it is quit. Without a window it plays at least until the campus is playable, and throws if that never
    /// comes, or if the game hours that it waits for stop passing. It also throws, at the end, if a save has failed.
    void Run();

    /// The campus is there, its time runs, and the start-up has nothing left to do.
    bool IsPlayable();
    /// Plays until then. Throws if the start-up stands still.
    void PlayUntilPlayable();
    /// None until the game's scene is loaded. Its object knows all services.
    GameSystem* Game();

    /// One line of JSON.
    std::string Summary(double secondsTaken);

private:
    void StopIfDone(float seconds);
    bool AwaitsCampus() const { return _options.headless && _options.scene.empty() && !_wasPlayable; }
    bool IsStuck() const;
    [[noreturn]] void FailToStart() const;

    Engine& _engine;
    Options _options;
    Ref<GameSystem> _game;
    bool _wasPlayable = false;
    std::string _unwrittenSave; // its path
    std::optional<double> _campusSecondsWanted;
    double _campusSeconds = 0; // for which its clock has run
    double _stillSeconds = 0; // since it last ran
};
} // namespace Quendel
