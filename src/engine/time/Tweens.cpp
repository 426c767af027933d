#include "engine/time/Tweens.h"

#include "engine/data/Log.h"
#include "engine/objects/GameObject.h"
#include "engine/time/Frames.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
struct TweenState
{
    struct Part
    {
        double at;
        std::shared_ptr<TweenState> tween;
    };

    Ref<Referable> owner;
    double duration = 0; // of one round
    double delay = 0;
    int rounds = 1;
    bool yoyo = false;
    std::function<float(float)> curve = [](float time) { return Eased(Ease::OutQuad, time); };
    std::function<std::function<void(float)>()> begin;
    std::function<void(float)> show;
    Tween::Callback onUpdate;
    Tween::Callback onComplete;

    std::vector<Part> parts; // by their start
    double lastAppended = 0;
    bool isPart = false;

    double elapsed = 0;
    int round = 0;
    bool started = false;
    bool finished = false; // a part may be wound back and run again
    bool ending = false; // its last callbacks are running
    bool killed = false;
    bool paused = false;

    bool IsOver() const { return finished || killed || !owner; }
    double Length() const { return delay + duration * std::max(rounds, 1); }

    /// Goes forward to so many seconds after its start.
    void Advance(double time, bool withCallbacks)
    {
        if (IsOver() || time < delay)
            return;
        const bool ends = rounds != Tween::endless && time >= Length() - 1e-6;
        ending = ends;
        const int wanted = ends ? std::max(rounds, 1) - 1 : static_cast<int>((time - delay) / std::max(duration, 1e-3));
        while (round < wanted && !IsOver())
        {
            ShowRound(duration, withCallbacks);
            ++round;
            if (!yoyo && !IsOver())
                WindBack(0);
        }
        ShowRound(ends ? duration : std::clamp(time - delay - round * duration, 0., duration), withCallbacks);
        if (withCallbacks)
            Call(onUpdate);
        if (!ends || IsOver())
            return;
        finished = true;
        if (withCallbacks && onComplete)
            Tween::Callback{onComplete}();
    }

    void ShowRound(double time, bool withCallbacks)
    {
        if (IsOver())
            return;
        started = true;
        if (yoyo && round % 2 == 1)
            return WindBack(duration - time);
        ShowValue(time);
        for (size_t i = 0; i < parts.size() && !IsOver(); ++i)
            if (const Part part = parts[i]; time >= part.at - 1e-6)
                part.tween->Advance(std::max(time - part.at, 0.), withCallbacks);
    }

    void WindBack(double time)
    {
        ShowValue(time);
        for (size_t i = parts.size(); i-- > 0;)
        {
            TweenState& part = *parts[i].tween;
            const double inPart = time - parts[i].at - part.delay;
            if (!part.started || part.killed || !part.owner || (time > 0 && inPart >= part.duration))
                continue;
            part.finished = part.ending = false;
            part.round = 0;
            part.WindBack(std::max(inPart, 0.));
        }
    }

    void ShowValue(double time)
    {
        if (begin && !show)
            show = begin();
        if (show)
            show(curve(time >= duration ? 1 : static_cast<float>(time / duration)));
    }

    /// A copy, since a callback may replace itself.
    void Call(Tween::Callback callback) const
    {
        if (callback && !IsOver())
            callback();
    }
};

float Eased(Ease ease, float time, float amount)
{
    const auto mirrored = [&](Ease in) { return 1 - Eased(in, 1 - time, amount); };
    const auto flash = [&] { return 1 - std::abs(std::fmod(time * std::round(amount), 2.f) - 1); };
    switch (ease)
    {
    case Ease::Linear: return time;
    case Ease::InQuad: return time * time;
    case Ease::OutQuad: return mirrored(Ease::InQuad);
    case Ease::InOutQuad: return time < 0.5f ? 2 * time * time : 1 - 2 * (1 - time) * (1 - time);
    case Ease::InOutCubic: return time < 0.5f ? 4 * time * time * time : 1 - 4 * (1 - time) * (1 - time) * (1 - time);
    case Ease::InBack: return time * time * (time + amount * (time - 1));
    case Ease::OutBack: return mirrored(Ease::InBack);
    case Ease::Flash: return flash();
    case Ease::OutFlash: return Eased(Ease::OutQuad, flash());
    }
    return time;
}

template <class Change>
Tween Tween::With(Change change) const
{
    if (const auto state = _state.lock(); state && !state->IsOver())
        change(*state);
    return *this;
}

Tween Tween::SetEase(Ease ease, float amount) const
{
    return SetEase([ease, amount](float time) { return Eased(ease, time, amount); });
}

Tween Tween::SetEase(std::function<float(float)> curve) const
{
    return With([&](TweenState& state) { state.curve = std::move(curve); });
}

Tween Tween::SetDelay(float seconds) const
{
    return With([&](TweenState& state) { state.delay = seconds; });
}

Tween Tween::SetLoops(int rounds, bool yoyo) const
{
    return With([&](TweenState& state) {
        state.rounds = rounds;
        state.yoyo = yoyo;
    });
}

Tween Tween::OnUpdate(Callback callback) const
{
    return With([&](TweenState& state) { state.onUpdate = std::move(callback); });
}

Tween Tween::OnComplete(Callback callback) const
{
    return With([&](TweenState& state) { state.onComplete = std::move(callback); });
}

Tween Tween::Append(Tween part) const
{
    return With([&](TweenState& state) { state.lastAppended = state.duration; }).Join(part);
}

Tween Tween::Join(Tween part) const
{
    return With([&](TweenState& state) { Insert(static_cast<float>(state.lastAppended), part); });
}

Tween Tween::Insert(float at, Tween part) const
{
    return With([&](TweenState& state) {
        part.With([&](TweenState& added) {
            added.isPart = true;
            const auto place = std::ranges::upper_bound(state.parts, double(at), {}, &TweenState::Part::at);
            state.parts.insert(place, {at, part._state.lock()});
            state.duration = std::max(state.duration, at + added.Length());
        });
    });
}

Tween Tween::AppendInterval(float seconds) const
{
    return With([&](TweenState& state) {
        state.lastAppended = state.duration;
        state.duration += seconds;
    });
}

Tween Tween::AppendCallback(Callback callback) const
{
    return AppendInterval(0).InsertCallback(Duration(), std::move(callback));
}

Tween Tween::InsertCallback(float at, Callback callback) const
{
    return With([&](TweenState& state) {
        const auto moment = std::make_shared<TweenState>();
        moment->owner = state.owner;
        moment->onComplete = std::move(callback);
        Insert(at, Tween(moment));
    });
}

Tween::operator bool() const
{
    const auto state = _state.lock();
    return state && !state->IsOver();
}

float Tween::Duration() const
{
    const auto state = _state.lock();
    return state ? static_cast<float>(state->duration) : 0;
}

void Tween::Pause() const
{
    With([](TweenState& state) { state.paused = true; });
}

void Tween::Resume() const
{
    With([](TweenState& state) { state.paused = false; });
}

void Tween::Complete(bool withCallbacks) const
{
    With([&](TweenState& state) {
        if (state.ending)
            return;
        if (state.rounds == endless)
            state.rounds = state.round + 1;
        state.Advance(state.Length(), withCallbacks);
    });
}

void Tween::Kill() const
{
    With([](TweenState& state) { state.killed = true; });
}

void Tweens::Inject(Container& container)
{
    container.Get<Frames>().On(Frames::Tweens, this, [this](float seconds) { Update(seconds); });
}

Tween Tweens::Add(Referable* owner, float seconds, Begin begin)
{
    const auto& state = _running.emplace_back(std::make_shared<TweenState>());
    state->owner = owner;
    state->duration = std::max(seconds, 0.f);
    state->begin = std::move(begin);
    return Tween(state);
}

Tween Tweens::Move(GameObject& object, vec3 position, float seconds)
{
    Transform* place = &object.transform;
    return To(
        &object, [place] { return place->Position(); }, [place](vec3 at) { place->SetPosition(at); }, position,
        seconds);
}

Tween Tweens::Scale(GameObject& object, vec3 scale, float seconds)
{
    Transform* place = &object.transform;
    return To(
        &object, [place] { return place->Scale(); }, [place](vec3 size) { place->SetScale(size); }, scale, seconds);
}

Tween Tweens::Rotate(GameObject& object, quat rotation, float seconds)
{
    return Add(&object, seconds, [place = &object.transform, rotation] {
        return [place, start = place->Rotation(), rotation](
                   float part) { place->SetRotation(part == 1 ? rotation : glm::slerp(start, rotation, part)); };
    });
}

Tween Tweens::Sequence(Referable* owner)
{
    return Add(owner, 0, nullptr);
}

Tween Tweens::After(Referable* owner, float seconds, Tween::Callback callback)
{
    return Add(owner, seconds, nullptr).OnComplete(std::move(callback));
}

void Tweens::Update(float seconds)
{
    for (size_t i = 0, count = _running.size(); i < count; ++i) // what callbacks add starts in the next frame
    {
        TweenState& tween = *_running[i];
        if (tween.isPart || tween.paused)
            continue;
        try
        {
            tween.Advance(tween.elapsed += seconds, true);
        }
        catch (...)
        {
            tween.killed = true;
            LogException("running a tween");
        }
    }
    std::erase_if(_running, [](const auto& tween) { return tween->isPart || tween->IsOver(); });
}

std::vector<Tween> Tweens::Find(const Referable* owner) const
{
    std::vector<Tween> found;
    for (const auto& tween : _running)
        if (!tween->isPart && !tween->IsOver() && tween->owner == owner)
            found.push_back(Tween(tween));
    return found;
}

bool Tweens::IsAnimating(const Referable* owner) const
{
    return !Find(owner).empty();
}

void Tweens::Kill(const Referable* owner)
{
    for (const Tween& found : Find(owner))
        found.Kill();
}

void Tweens::Complete(const Referable* owner)
{
    for (const Tween& found : Find(owner))
        found.Complete();
}
} // namespace Quendel
