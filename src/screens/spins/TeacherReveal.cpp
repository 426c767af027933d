/*
 * Plays the reveal of a teacher: the pack shakes and swells, then gives way to the card, its glory
 * and the details. Play turns the rank into `_grandeur`, which sets the length of the shake, the
 * number of rays and bursts, the speed of the turning glory and whether stars shine. The tweens
 * run by themselves, but the glory and the stars move only while the owner calls Tick.
 */
#include "screens/spins/TeacherReveal.h"

#include "engine/canvas/CanvasTweens.h"
#include "screens/spins/SpinInfoPopup.h"
#include "ui/UITools.h"
#include "ui/effects/FlyingIcons.h"
#include "ui/effects/ParticleUIEffects.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Quendel
{
namespace
{
const Registered<TeacherReveal> teacherReveal;

void Turn(GameObject& object, float radians)
{
    object.transform.SetRotation(glm::angleAxis(radians, vec3(0, 0, 1)));
}
} // namespace

void TeacherReveal::Describe(Fields& fields)
{
    fields("pack", _pack)("card", _card)("details", _details);
    fields("glory", _glory)("rays", _rays)("bursts", _bursts)("stars", _stars);
}

void TeacherReveal::Play(eGachaRarity pack, eRarityType rank)
{
    // A run still under way must end first, or its callbacks would hide the new pack.
    Stop();
    // A rank of value 3 gives 2, so 4 swings in 0.72 seconds; values of 1 and below give 0.
    _grandeur = std::max(static_cast<int>(rank) - 1, 0);
    _pack->SetData(pack);
    _pack->object.SetActive(true);
    _card->alpha = _glory->alpha = _details->alpha = 0;
    _details->blocksRaycasts = false;
    for (size_t i = 0; i < _rays.size(); ++i)
        _rays[i]->SetActive(i < _grandeur);
    _playing = UI::Sequence(*this).Append(Shake(2 + static_cast<int>(_grandeur))).Append(Open());
}

/// Ever wilder, while it swells.
Tween TeacherReveal::Shake(int times)
{
    // The sine makes `times` whole swings and ends at 0, so the pack is upright again when it
    // opens, at 1.3 times its size.
    const auto show = [this, times](float part) {
        Turn(_pack->object, 0.2f * part * std::sin(part * times * 2 * std::numbers::pi_v<float>));
        _pack->transform.SetScale(vec3(1 + 0.3f * part));
    };
    show(0);
    return UI::TweensOf(*this).Between(this, 0.f, 1.f, 0.18f * times, show).SetEase(Ease::Linear);
}

Tween TeacherReveal::Open()
{
    const auto grow = [this](float size) { _card->transform.SetScale(vec3(size)); };
    const Tween opening = UI::Sequence(*this).AppendCallback([this] {
        _pack->object.SetActive(false);
        _hasStars = _grandeur >= 2;
        _stars->Play();
        _details->blocksRaycasts = true;
    });
    opening.Insert(0, UI::TweensOf(*this).Between(this, 0.4f, 1.f, 0.35f, grow).SetEase(Ease::OutBack));
    opening.Insert(0, TweenAlpha(*_card, 1, 0.12f)).Insert(0, TweenAlpha(*_glory, 1, 0.5f));
    opening.Insert(0.1f, TweenAlpha(*_details, 1, 0.3f));
    // With a grandeur of 2, bursts start at 0, 0.22 and 0.44 seconds, if the list has that many.
    for (size_t i = 0; i <= _grandeur && i < _bursts.size(); ++i)
        opening.InsertCallback(0.22f * i, [this, i] { _bursts[i]->Play(); });
    return opening;
}

void TeacherReveal::Stop()
{
    _playing.Kill();
    _stars->Stop();
    _hasStars = false;
}

void TeacherReveal::Tick(float deltaTime)
{
    if (_grandeur > 0)
        Turn(_glory->object, _turn -= 0.06f * _grandeur * deltaTime);
    if (_hasStars)
        _stars->Tick(deltaTime);
}
} // namespace Quendel
