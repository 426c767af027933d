#pragma once

#include "campus/spins/TeacherSpins.h"
#include "campus/stats/StatType.h"
#include "engine/canvas/Canvas.h"
#include "engine/time/Tweens.h"

namespace Quendel
{
class BurstUIEffect;
class SpinIconWidget;
class StarsParticleUIEffect;

/// A pack shakes, bursts, and leaves its card. Each rank above a draft shakes longer, and adds one of the parts `rays`
/// and one of `bursts`; stars shine on from an eminence up.
class TeacherReveal : public UIComponent
{
public:
    /// The `details` take no taps until they show.
    void Play(eGachaRarity pack, eRarityType rank);
    void Stop();
    void Tick(float deltaTime);

private:
    void Describe(Fields& fields) override;
    Tween Shake(int times);
    Tween Open();

    Ref<SpinIconWidget> _pack;
    Ref<CanvasGroup> _card;
    Ref<CanvasGroup> _details;
    Ref<CanvasGroup> _glory; // turns, with the rays
    std::vector<Ref<GameObject>> _rays;
    std::vector<Ref<BurstUIEffect>> _bursts;
    Ref<StarsParticleUIEffect> _stars;

    size_t _grandeur = 0; // 0 for a draft
    bool _hasStars = false;
    float _turn = 0; // radians
    Tween _playing;
};
} // namespace Quendel
