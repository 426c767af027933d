#pragma once

#include "campus/stats/StatType.h"
#include "engine/objects/Pool.h"
#include "engine/time/Tweens.h"

namespace Quendel
{
class Image;
class SliderWidget;
class Text;

/// Pops up over somebody, rises, follows them for a while and shrinks away. The latest lies on top.
class StatPopupView : public Component
{
public:
    /// One that still shows ends first.
    void Show(GameObject& reference, Tween::Callback onViewHide);
    /// At once, and without telling.
    void Stop() { _sequence.Kill(); }

protected:
    void Describe(Fields& fields) override;
    void Inject(Container& container) override;

private:
    void Follow();

    Tweens* _tweens = nullptr;
    Ref<GameObject> _body, _reference;
    float _height = 0;
    Tween _sequence;
};

class TavrinStatDeltaView : public StatPopupView
{
public:
    /// Of energy it shows only the sign of the change, and how much is left: from 0 to 1.
    void Initialize(eStatType type, int delta, float energy);

private:
    void Describe(Fields& fields) override;

    Ref<GameObject> _statsPart, _energyPart;
    Ref<Text> _amountText, _plusText;
    Ref<Image> _statIcon, _energyIcon;
    Ref<SliderWidget> _slider;
};

/// Motivation or energy has run low.
class TavrinStatLowView : public StatPopupView
{
public:
    void Initialize(eStatType type);

private:
    void Describe(Fields& fields) override;

    Ref<GameObject> _motivationIcon, _energyIcon;
};

class StatPopupPools : public Service
{
public:
    Pool<TavrinStatDeltaView> deltas;
    Pool<TavrinStatLowView> lows;

    void Initialize(GameObject& container);

private:
    Ref<GameObject> _holder;
};

/// The popups of one person: one change and one warning show at a time, and the others wait.
class StatPopups
{
public:
    explicit StatPopups(StatPopupPools& pools) : _pools(&pools) {}
    StatPopups(const StatPopups&) = delete;
    ~StatPopups() { Clear(); }

    void ShowDelta(eStatType type, int delta, float energy, GameObject& pivot);
    void ShowLow(eStatType type, GameObject& pivot);
    void Clear();

private:
    template <class View>
    struct Line
    {
        struct Entry
        {
            std::function<void(View&)> fill;
            Ref<GameObject> pivot;
        };
        std::vector<Entry> waiting;
        Ref<View> current;
    };

    template <class View>
    void ShowNext(Line<View>& line, Pool<View>& pool);

    Ref<StatPopupPools> _pools;
    Line<TavrinStatDeltaView> _deltas;
    Line<TavrinStatLowView> _lows;
};
} // namespace Quendel
