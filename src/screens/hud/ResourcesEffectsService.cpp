/*
 * Plays the effects for rewards and flies coins and gems to their counters in the header. Flying
 * money carries a payment that is made on arrival, or earlier when more money sets off or a save
 * is due. Gems are the player's already, so their flight ends in an event that lets the header
 * show them. There is one money flight and one gem flight at a time; a new one replaces the old.
 */
#include "screens/hud/ResourcesEffectsService.h"

#include "campus/money/CurrencyService.h"
#include "core-runtime/audio/Sounds.h"
#include "engine/look/Camera.h"
#include "engine/look/Effects.h"
#include "engine/look/Stage.h"
#include "screens/hud/TavrinHeader.h"
#include "ui/TavrinSounds.h"
#include "ui/UITools.h"
#include "ui/effects/FlyingIcons.h"

#include <utility>

namespace Quendel
{
namespace
{
const Registered<ResourcesEffectsService> resourcesEffectsService;

constexpr float flightSeconds = 1;
} // namespace

void ResourcesEffectsService::Describe(Fields& fields)
{
    // The optional effects are tested before use; the others are used without a test.
    fields.Optional("moneyExplosion", _moneyExplosion).Optional("moneyTrail", _moneyTrail);
    fields.Optional("gemsExplosion", _gemsExplosion).Optional("gemsTrail", _gemsTrail);
    fields("moneyTarget", _moneyTarget)("gemsTarget", _gemsTarget)("buildExplosion", _buildExplosion);
    fields("caps", _caps)("confetti", _confetti);
}

void ResourcesEffectsService::AddMoneyAnimated(double amount, vec3 worldPoint, std::string itemType)
{
    AddMoneyAnimated(amount, WorldToCanvasPoint(worldPoint), std::move(itemType));
}

void ResourcesEffectsService::AddMoneyAnimated(double amount, vec2 canvasPoint, std::string itemType)
{
    // The lambda holds its own copies, as it may run long after this call has returned.
    FlyMoney(canvasPoint, [this, amount, itemType = std::move(itemType)] {
        object.Services().Get<CurrencyService>().AddMoney(amount, itemType, eCurrencyConcept::Unknown);
    });
}

void ResourcesEffectsService::RefreshMoneyAnimated(vec2 canvasPoint)
{
    FlyMoney(canvasPoint, nullptr);
    // Sent after FlyMoney, which may first pay out older money and so restart the header's count;
    // the delay has to reach the newest tweens.
    if (_moneyTrail)
        onPaidMoneyFlies(flightSeconds);
}

void ResourcesEffectsService::FlyMoney(vec2 canvasPoint, std::function<void()> pay)
{
    while (_payFlyingMoney) // who hears of that money may send more
        CreditFlyingMoney();
    // The older money has been paid by now, so stopping its flight loses nothing. If 50 is flying
    // and 20 follows after 0.4 seconds, the purse gets the 50 at once and the 20 a second later.
    _moneySequence.Kill();
    _payFlyingMoney = std::move(pay);
    // Without a trail there is no arrival to wait for, so the money is paid right away.
    if (!_moneyTrail)
        return CreditFlyingMoney();
    RectTransform& counter = object.Services().Get<TavrinHeader>().MoneyIcon();
    _moneySequence = Fly(*_moneyTrail, canvasPoint, counter, *_moneyTarget).OnComplete([this] { CreditFlyingMoney(); });
}

void ResourcesEffectsService::CreditFlyingMoney()
{
    // The payment is taken out before it is made. If it leads back here, or the coins land after a
    // save, nothing is paid twice.
    if (const auto pay = std::exchange(_payFlyingMoney, nullptr))
        pay();
}

void ResourcesEffectsService::RefreshGemsAnimated(vec3 worldPoint)
{
    RefreshGemsAnimated(WorldToCanvasPoint(worldPoint));
}

void ResourcesEffectsService::RefreshGemsAnimated(vec2 canvasPoint)
{
    if (!_gemsTrail)
        return onGemsArrived();
    // The event of the stopped flight isn't needed: the one at the end of the new flight makes the
    // header read the whole amount.
    _gemsSequence.Kill();
    RectTransform& counter = object.Services().Get<TavrinHeader>().GemsIcon();
    _gemsSequence = Fly(*_gemsTrail, canvasPoint, counter, *_gemsTarget).OnComplete([this] { onGemsArrived(); });
}

Tween ResourcesEffectsService::Fly(TrailUIEffect& trail, vec2 from, RectTransform& counter, BurstUIEffect& arrival)
{
    // The goal is a function, not a point, so the arrival effect is placed where the counter is
    // when the trail lands. Without a counter it is the middle of the screen.
    const auto goal = [this, counter = Ref<RectTransform>(&counter)] {
        return counter ? CanvasPointOf(*counter) : vec2(0);
    };
    return UI::Sequence(*this).Append(trail.Fly(from, goal, flightSeconds)).AppendCallback([this, goal, &arrival] {
        arrival.rect.SetAnchoredPosition(goal());
        arrival.Play();
        UI::PlaySound(*this, Sounds::MoneyUpdate);
    });
}

void ResourcesEffectsService::ShowMoneyExplosion()
{
    UI::PlaySound(*this, Sounds::MoneyExplosion);
    if (_moneyExplosion)
        _moneyExplosion->Play();
}

void ResourcesEffectsService::ShowGemsExplosion()
{
    UI::PlaySound(*this, Sounds::GemsExplosion);
    if (_gemsExplosion)
        _gemsExplosion->Play();
}

void ResourcesEffectsService::ShowBuildExplosion(vec3 worldPoint)
{
    // Placed before it plays, so the burst starts at the right spot.
    _buildExplosion->transform.SetWorldPosition(worldPoint);
    _buildExplosion->object.SetActive(true);
    _buildExplosion->Play();
}

void ResourcesEffectsService::ShowConfetti(std::string_view fanfare)
{
    constexpr float secondsBetween = 0.25f;
    UI::PlaySound(*this, fanfare);
    // Bursts of an earlier call that are still due are dropped. The new ones start a quarter of a
    // second apart, the third after 0.5 seconds.
    _confettiSequence.Kill();
    _confettiSequence = UI::Sequence(*this);
    for (size_t i = 0; i < _confetti.size(); ++i)
        _confettiSequence.InsertCallback(secondsBetween * static_cast<float>(i), [this, i] { _confetti[i]->Play(); });
}

void ResourcesEffectsService::ThrowCaps()
{
    ShowConfetti(TavrinSounds::PRESTIGE_UP);
    _caps->Play();
}

vec2 ResourcesEffectsService::WorldToCanvasPoint(vec3 point)
{
    const Camera* camera = object.Services().Get<Stage>().MainCamera();
    // The viewport runs from 0 to 1, so taking off a half puts the origin in the middle: 0.75
    // across a width of 1000 becomes 250.
    return camera ? (vec2(camera->WorldToViewportPoint(point)) - 0.5f) * rect.Size() : vec2(0);
}

vec2 ResourcesEffectsService::CanvasPointOf(RectTransform& other)
{
    // Half the size is taken off to move the origin to the middle, as canvas points need.
    return rect.ToLocal(other.WorldPosition()) - rect.Size() / 2.0f;
}
} // namespace Quendel
