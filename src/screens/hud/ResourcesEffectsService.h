#pragma once

#include "engine/canvas/RectTransform.h"
#include "engine/objects/Event.h"
#include "engine/time/Tweens.h"

#include <functional>

namespace Quendel
{
class BurstUIEffect;
class Particles;
class TrailUIEffect;

/// Lets rewards burst, and fly to the header. A canvas point is in units from the middle of the screen.
class ResourcesEffectsService : public UIComponent
{
public:
    /// The header may now show the gems that were flying.
    Event<> onGemsArrived;
    /// What the purse has just got reaches the header in so many seconds.
    Event<float> onPaidMoneyFlies;

    /// The purse gets the money when it arrives, a second later, or sooner if it could be lost otherwise.
    void AddMoneyAnimated(double amount, vec2 canvasPoint, std::string itemType);
    void AddMoneyAnimated(double amount, vec3 worldPoint, std::string itemType);
    /// The same for money that its owner pays.
    void FlyMoney(vec2 canvasPoint, std::function<void()> pay);
    /// For money that had to be saved at once: call it in the frame in which the purse has got it.
    void RefreshMoneyAnimated(vec2 canvasPoint);
    /// The player has the gems already.
    void RefreshGemsAnimated(vec2 canvasPoint);
    void RefreshGemsAnimated(vec3 worldPoint);
    bool AreGemsFlying() const { return static_cast<bool>(_gemsSequence); }

    void ShowMoneyExplosion();
    void ShowGemsExplosion();
    void ShowBuildExplosion(vec3 worldPoint);

    /// For what happens rarely.
    void ShowConfetti(std::string_view fanfare);
    /// The same for graduates.
    void ThrowCaps();

    /// Before each save. The coins fly on.
    void CreditFlyingMoney();

private:
    void Describe(Fields& fields) override;
    void Install(Container& container) override { container.BindInstance(*this); }

    Tween Fly(TrailUIEffect& trail, vec2 from, RectTransform& counter, BurstUIEffect& arrival);
    vec2 WorldToCanvasPoint(vec3 point);
    vec2 CanvasPointOf(RectTransform& other);

    Ref<BurstUIEffect> _moneyExplosion;
    Ref<TrailUIEffect> _moneyTrail;
    Ref<BurstUIEffect> _moneyTarget;
    Ref<BurstUIEffect> _gemsExplosion;
    Ref<TrailUIEffect> _gemsTrail;
    Ref<BurstUIEffect> _gemsTarget;
    Ref<Particles> _buildExplosion;
    Ref<BurstUIEffect> _caps;
    std::vector<Ref<BurstUIEffect>> _confetti;

    std::function<void()> _payFlyingMoney; // none if the purse has it
    Tween _moneySequence;
    Tween _gemsSequence;
    Tween _confettiSequence;
};
} // namespace Quendel
