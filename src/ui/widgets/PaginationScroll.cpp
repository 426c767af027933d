/*
 * Turns a scroll view into a carousel that comes to rest on one card, and builds an icon picker on
 * top of it. Drags, taps and the wheel all end in Select, which clamps the index, starts the snap
 * and reports through SelectElement to the card, the dots and the handler, in that order. The
 * picker is such a handler: it fills the content with pooled cards and remembers the index. Cards
 * are known to the carousel only after Refresh, so that has to follow each change of them.
 */
#include "ui/widgets/PaginationScroll.h"

#include "engine/canvas/CanvasTweens.h"
#include "ui/UIAnimations.h"
#include "ui/UITools.h"

namespace Quendel
{
namespace
{
const Registered<PaginationDotsWidget> paginationDotsWidget;
const Registered<PaginationScroll> paginationScroll;
const Registered<PaginationScrollElement> paginationScrollElement;
const Registered<PaginationScrollSelectionWidget> paginationScrollSelectionWidget;

constexpr float refreshDelay = 0.1f;
constexpr float snapSeconds = 0.3f;
constexpr size_t premadeElements = 3;
} // namespace

void PaginationDotsWidget::Describe(Fields& fields)
{
    fields("dotPrefab", _dotPrefab)("selectedSprite", _selectedSprite)("unSelectedSprite", _unSelectedSprite);
    fields("selectedWidth", _selectedWidth)("unSelectedWidth", _unSelectedWidth);
}

void PaginationDotsWidget::SetNumDots(int num)
{
    // Dots are only added, never removed; spare ones are hidden below. Going from 5 to 3 leaves
    // the last two children inactive and out of _dots, whose size serves as the running count.
    while (std::ssize(object.Children()) < num)
        object.Make(_dotPrefab);
    _dots.clear();
    for (GameObject* dot : object.Children())
    {
        dot->SetActive(std::ssize(_dots) < num);
        if (dot->IsSetActive())
            _dots.emplace_back(&dot->Get<Image>());
    }
}

void PaginationDotsWidget::SelectDot(int index)
{
    for (int i = 0; Image * dot : _dots)
    {
        const bool isSelected = i++ == index;
        dot->SetSprite(isSelected ? _selectedSprite : _unSelectedSprite);
        dot->rect.SetWidth(isSelected ? _selectedWidth : _unSelectedWidth);
    }
}

void PaginationScroll::Describe(Fields& fields)
{
    fields("content", _content).Optional("dots", _paginationDotsWidget)("refreshCentered", refreshCentered);
}

void PaginationScroll::Refresh(int selected)
{
    // An earlier refresh may still be waiting to select its own card, and a running snap would
    // pull against the new position.
    _sequence.Kill();
    _snap.Kill();
    _content->alpha = 0;
    const auto found = Content().FindAll<IPaginationScrollElementHandler>();
    _elements.assign(found.begin(), found.end());
    if (_paginationDotsWidget)
        _paginationDotsWidget->SetNumDots(NumElements());

    // The jump to the selected card happens while the content is still transparent; the fade
    // follows it. The index is clamped when the callback runs, against the cards of that moment.
    _sequence = UI::Sequence(*this).AppendInterval(refreshDelay).AppendCallback([this, selected] {
        if (refreshCentered)
            return;
        _scrollRect.SetHorizontalPosition(PositionOf(Clamped(selected)));
        SelectElement(Clamped(selected));
    });
    _sequence.Append(TweenAlpha(*_content, 1, UIAnimations::usualDuration));
    if (refreshCentered)
        Select(NumElements() / 2);
}

void PaginationScroll::Select(int index)
{
    if (!_scrollRect.enabled)
        return;
    index = Clamped(index);
    _snap.Kill();
    _snap = TweenHorizontalPosition(_scrollRect, PositionOf(index), snapSeconds).SetEase(Ease::OutBack);
    // Reported at once, while the snap is still under way.
    SelectElement(index);
}

float PaginationScroll::PositionOf(int index) const
{
    // The first card lies at 0 and the last at 1, so card 2 of 5 is at 2 / 4 = 0.5. The max avoids
    // a division by zero when there is one card or none.
    return static_cast<float>(index) / static_cast<float>(std::max(NumElements() - 1, 1));
}

void PaginationScroll::SelectElement(int index)
{
    // Without cards, Clamped still yields 0, which would be out of range here.
    if (_elements.empty())
        return;
    if (IPaginationScrollElementHandler* element = _elements[static_cast<size_t>(index)])
        element->OnSelect();
    if (_paginationDotsWidget)
        _paginationDotsWidget->SelectDot(index);
    if (_handler)
        _handler->OnSelect(index);
}

void PaginationScroll::TellOfScrolling()
{
    if (!_scrollRect.enabled)
        return;
    if (_handler)
        _handler->OnScroll();
    // Walks over a copy, so a card that causes a Refresh from OnScroll doesn't invalidate the
    // loop.
    for (IPaginationScrollElementHandler* element : std::vector(_elements))
        if (element)
            element->OnScroll();
}

void PaginationScroll::OnPointerClick(const PointerData& pointer)
{
    const float cardWidth = _scrollRect.Range() / static_cast<float>(std::max(NumElements() - 1, 1));
    const float fromMiddle = rect.ToLocal(pointer.position).x - rect.Size().x / 2;
    // With cards 348 wide and card 1 in the middle, a tap 300 to the right gives 1 + 0.86 = 1.86,
    // so card 2. The result may lie beyond either end, which Select clamps. If nothing can scroll,
    // the width is 0 and the division is skipped.
    const int tapped = cardWidth > 0 ? Nearest(Place() + fromMiddle / cardWidth) : 0;
    // A click that ends a drag is left to OnEndDrag, and a tap on the middle card selects nothing
    // anew.
    if (!pointer.dragging && tapped != Nearest(Place()))
        Select(tapped);
}

void PaginationScroll::OnEndDrag(const PointerData&)
{
    Select(Nearest(Place()));
}

/// The scroll view has just moved a little that way.
void PaginationScroll::OnWheel(float notches)
{
    TellOfScrolling();
    // Rounds onwards in the direction of the wheel, so that a small move is enough for a whole
    // card: from 3, a little back to 2.9 gives 2, where the nearest card would be 3 again.
    Select(static_cast<int>(notches < 0 ? std::ceil(Place()) : std::floor(Place())));
}

void PaginationScrollSelectionWidget::Describe(Fields& fields)
{
    fields("paginationScroll", _paginationScroll)("elementPrefab", _elementPrefab);
}

void PaginationScrollSelectionWidget::InitializeInternal()
{
    _paginationScroll->SetHandler(this);
    _elementsPool = Pool<PaginationScrollElement>(_paginationScroll->Content(), _elementPrefab);
    _elementsPool.Reserve(premadeElements);
}

void PaginationScrollSelectionWidget::DisposeInternal()
{
    _paginationScroll->SetHandler(nullptr);
    onSelected.ForgetAll();
    _elementsPool.Dispose();
    // The next Initialize then starts from the first icon.
    _selectedIndex = 0;
}

void PaginationScrollSelectionWidget::SetData(int numElements, const std::string& iconName)
{
    _elementsPool.ReturnAll();
    // Icon names count from 1 but indices from 0: index 0 is icon_crest_1.
    for (int number = 1; number <= numElements; ++number)
        _elementsPool.Take().SetData(iconName + std::to_string(number));
}

void PaginationScrollSelectionWidget::OnSelect(int index)
{
    _selectedIndex = index;
    onSelected(index);
}
} // namespace Quendel
