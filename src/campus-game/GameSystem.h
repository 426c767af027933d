#pragma once

#include "campus-game/Wiring.h"
#include "engine/objects/Component.h"

namespace Quendel
{
/// The main loop of the campus: it starts and ticks every system in a fixed order, and saves when the player
/// leaves. It has no rules of its own. A new system gets a line in each step that it needs.
class GameSystem : public Wiring<Component>
{
public:
    /// The systems that hold what a save restores: before the city loads.
    void InitializeForLoading();
    /// All others: after it.
    void Initialize();
    void StartGame();
    /// Nothing moves on until Resume. What the player has done is saved all the same.
    void Pause() { _isPlaying = false; }
    void Resume() { _isPlaying = true; }
    /// Takes the whole scene away, with every service that GameSceneInstaller binds. A restart makes new ones.
    void Dispose();
    /// Saves, if the game has started.
    void OnLoseFocus();

    bool IsInitialized() const { return _phase >= Phase::Initialized; }
    /// It may be paused.
    bool HasStarted() const { return _phase == Phase::Started; }
    bool IsPlaying() const { return _isPlaying; }

private:
    enum class Phase
    {
        New,
        Loading,
        Initialized,
        Started,
    };

    void Install(Container& container) override;
    void Awake() override;
    void Update(float seconds) override;

    Phase _phase = Phase::New;
    bool _isPlaying = false;
};
} // namespace Quendel
