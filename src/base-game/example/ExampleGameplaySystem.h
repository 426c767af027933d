#pragma once

#include "engine/objects/Component.h"

namespace Quendel
{
class UISystem;

/// The example game's loop, which a new game grows from. It binds itself for its scene, and
/// `<TaskStartExmapleGameplay/>` starts it.
class ExampleGameplaySystem : public Component
{
public:
    /// A second time it first closes what is open.
    void Initialize();
    void Pause() { _isPlaying = false; }
    void Resume() { _isPlaying = true; }

    bool IsInitialized() const { return _isInitialized; }
    bool IsPlaying() const { return _isPlaying; }

private:
    void Install(Container& container) override;
    void Inject(Container& container) override;
    void Update(float seconds) override;

    UISystem* _uiSystem = nullptr;
    bool _isInitialized = false;
    bool _isPlaying = false;
};
} // namespace Quendel
