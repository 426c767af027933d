/*
 * Shows stat changes and low-stat warnings as popups above a person. A request joins one of two
 * lines, and ShowNext takes a view from the shared pool, fills it and starts its animation; when
 * that ends, the view goes back and the next request follows. Changes and warnings don't wait for
 * each other. The pools must have been initialized before the first request.
 */
#include "campus/people/StatPopups.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "ui/widgets/SliderWidget.h"

namespace Quendel
{
namespace
{
const Registered<TavrinStatDeltaView> tavrinStatDeltaView;
const Registered<TavrinStatLowView> tavrinStatLowView;

// A stat missing from the table gets the default color. Energy is such a one, but its popup takes
// the color from the slider instead.
Color ColorOf(eStatType type)
{
    using enum eStatType;
    constexpr std::pair<eStatType, std::string_view> colors[] = {{Science, "#26D0FF"}, {Techs, "#26FFD4"},
        {Letters, "#2DFF78"}, {Socials, "#FF2668"}, {Arts, "#D75DFF"}, {Sports, "#FF8C26"}, {Motivation, "#26FFD4"}};
    for (const auto& [stat, color] : colors)
        if (stat == type)
            return *Color::Parse(color);
    return {};
}

template <class View>
void PutBack(Ref<View>& current, Pool<View>& pool)
{
    // The line is emptied before the view is stopped and returned, so a second call finds nothing
    // and can't return the same view twice.
    if (View* view = std::exchange(current, nullptr))
    {
        view->Stop();
        pool.Return(*view);
    }
}
} // namespace

void StatPopupView::Describe(Fields& fields)
{
    fields("body", _body);
}

void StatPopupView::Inject(Container& container)
{
    container.Fill(_tweens);
}

// The popup takes 0.2 + 1 + 1 + 0.2 = 2.4 seconds. The height is read from the reference once: one
// that starts at 2 rises to 3.5, even if the person moves up or down meanwhile.
void StatPopupView::Show(GameObject& reference, Tween::Callback onViewHide)
{
    constexpr float popSeconds = 0.2f, riseSeconds = 1, holdSeconds = 1, rise = 1.5f, overshoot = 1.7f;
    // Must come before the fields below are set, since the end of the old run can still call back.
    _sequence.Complete();
    _reference = &reference;
    _height = reference.transform.WorldPosition().y;
    _body->transform.SetScale(vec3(0));
    // Places the popup at once; otherwise it would start where its last use ended.
    Follow();
    _sequence =
        _tweens->Sequence(this)
            .Append(_tweens->Scale(*_body, vec3(1), popSeconds).SetEase(Ease::OutBack, overshoot))
            .Append(_tweens->Between(this, _height, _height + rise, riseSeconds, [this](float y) { _height = y; }))
            .AppendInterval(holdSeconds)
            .Append(_tweens->Scale(*_body, vec3(0), popSeconds).SetEase(Ease::InBack, overshoot))
            .OnUpdate([this] { Follow(); })
            .OnComplete(std::move(onViewHide));
}

void StatPopupView::Follow()
{
    // If the reference is gone, the popup stays at its own x and z and plays to the end.
    const vec3 at = (_reference ? _reference->transform : transform).WorldPosition();
    transform.SetWorldPosition({at.x, _height, at.z});
}

void TavrinStatDeltaView::Describe(Fields& fields)
{
    StatPopupView::Describe(fields);
    fields("statsPart", _statsPart)("amountText", _amountText)("statIcon", _statIcon);
    fields("energyPart", _energyPart)("plusText", _plusText)("energyIcon", _energyIcon)("slider", _slider);
}

void TavrinStatDeltaView::Initialize(eStatType type, int delta, float energy)
{
    const bool isEnergy = type == eStatType::Energy;
    // Both parts are switched every time because a pooled view still shows what its last use left.
    _energyPart->SetActive(isEnergy);
    _statsPart->SetActive(!isEnergy);
    if (isEnergy)
    {
        _slider->SetData(energy);
        _energyIcon->SetColor(_slider->GetColor(energy));
        _plusText->SetColor(_slider->GetColor(energy));
        _plusText->SetText(delta >= 0 ? "+" : "-");
        return;
    }
    _statIcon->SetSprite((IsAcademic(type) ? "icon_knowledge_" : "icon_") + ToStringLower(type));
    // A negative number brings its own sign: 3 gives "+3", 0 gives "+0" and -5 gives "-5".
    _amountText->SetText((delta >= 0 ? "+" : "") + std::to_string(delta));
    _amountText->SetColor(ColorOf(type));
}

void TavrinStatLowView::Describe(Fields& fields)
{
    StatPopupView::Describe(fields);
    fields("motivationIcon", _motivationIcon)("energyIcon", _energyIcon);
}

void TavrinStatLowView::Initialize(eStatType type)
{
    // Any type but energy shows the motivation icon.
    _energyIcon->SetActive(type == eStatType::Energy);
    _motivationIcon->SetActive(type != eStatType::Energy);
}

void StatPopupPools::Initialize(GameObject& container)
{
    constexpr size_t madeInAdvance = 5;
    // A repeated call must not replace the pools, as views taken from them may still be showing.
    if (_holder)
        return;
    _holder = &container.AddChild("StatPopups");
    deltas = Pool<TavrinStatDeltaView>(*_holder);
    lows = Pool<TavrinStatLowView>(*_holder);
    deltas.Reserve(madeInAdvance);
    lows.Reserve(madeInAdvance);
}

void StatPopups::ShowDelta(eStatType type, int delta, float energy, GameObject& pivot)
{
    // The values are copied into the function, as it may run long after this call, when the popups
    // ahead are done.
    _deltas.waiting.push_back({[=](TavrinStatDeltaView& view) { view.Initialize(type, delta, energy); }, &pivot});
    ShowNext(_deltas, _pools->deltas);
}

void StatPopups::ShowLow(eStatType type, GameObject& pivot)
{
    _lows.waiting.push_back({[=](TavrinStatLowView& view) { view.Initialize(type); }, &pivot});
    ShowNext(_lows, _pools->lows);
}

template <class View>
void StatPopups::ShowNext(Line<View>& line, Pool<View>& pool)
{
    // Requests whose person has left or been hidden are dropped here, so a popup never starts over
    // an inactive pivot. This also runs while another popup shows. Of two requests made together,
    // the first shows at once and the second starts from the first one's callback.
    std::erase_if(line.waiting, [](const auto& entry) { return !entry.pivot || !entry.pivot->IsActive(); });
    if (line.current || line.waiting.empty())
        return;
    const auto entry = std::move(line.waiting.front());
    line.waiting.erase(line.waiting.begin());
    line.current = &pool.Take();
    entry.fill(*line.current);
    line.current->Show(*entry.pivot, [this, &line, &pool] { // Clear stops it, so it never comes too late
        PutBack(line.current, pool);
        ShowNext(line, pool);
    });
}

void StatPopups::Clear()
{
    // The lines are emptied even if the pools are already gone, which can happen when the
    // destructor calls this late.
    _deltas.waiting.clear();
    _lows.waiting.clear();
    if (!_pools)
        return;
    PutBack(_deltas.current, _pools->deltas);
    PutBack(_lows.current, _pools->lows);
}
} // namespace Quendel
