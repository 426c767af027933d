#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/ScrollView.h"
#include "engine/objects/Pool.h"
#include "engine/time/Tweens.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
class IPaginationScrollHandler
{
public:
    virtual ~IPaginationScrollHandler() = default;
    /// While the player drags.
    virtual void OnScroll() {}
    /// When the snap begins.
    virtual void OnSelect(int index) = 0;
};

/// A card of a carousel.
class IPaginationScrollElementHandler
{
public:
    virtual ~IPaginationScrollElementHandler() = default;
    virtual void OnScroll() {}
    /// It has become the selected one.
    virtual void OnSelect() {}
};

/// The dots under a carousel. They are its children.
class PaginationDotsWidget : public UIComponent
{
public:
    void SetNumDots(int num);
    void SelectDot(int index);

private:
    void Describe(Fields& fields) override;

    std::string _dotPrefab;
    std::string _selectedSprite;
    std::string _unSelectedSprite;
    float _selectedWidth = 44;
    float _unSelectedWidth = 16;
    std::vector<Ref<Image>> _dots;
};

/// Makes the scroll view of its object a carousel that snaps to one card after every drag; the template `Carousel` is
/// one. It keeps no selection itself, but tells the card, its dots and its handler.
class PaginationScroll : public UIComponent, public IClickHandler, public IDragHandler, public IWheelHandler
{
public:
    /// Refresh selects the middle card, whichever it is asked for.
    bool refreshCentered = false;

    /// Call it when the cards have changed. It fades them in, with that one selected.
    void Refresh(int selected = 0);
    void Select(int index);
    void SetHandler(Ref<IPaginationScrollHandler> handler) { _handler = handler; }

    int NumElements() const { return static_cast<int>(_elements.size()); }
    /// Where the cards go.
    GameObject& Content() const { return _content->object; }

    /// A card beside the middle comes there.
    void OnPointerClick(const PointerData& pointer) override;
    void OnBeginDrag(const PointerData&) override { _snap.Kill(); }
    void OnDrag(const PointerData&) override { TellOfScrolling(); }
    void OnEndDrag(const PointerData&) override;
    void OnWheel(float notches) override;

private:
    void Describe(Fields& fields) override;
    void TellOfScrolling();
    void SelectElement(int index);
    /// The scroll view's position with this card in the middle.
    float PositionOf(int index) const;
    /// The card nearest to that place; of two that are equally near, the lower.
    static int Nearest(float place) { return static_cast<int>(std::ceil(place - 0.5f)); }
    int Clamped(int index) const { return std::clamp(index, 0, std::max(NumElements() - 1, 0)); }
    /// How many cards it has scrolled, with the fraction.
    float Place() { return _scrollRect.HorizontalPosition() * static_cast<float>(NumElements() - 1); }

    ScrollView& _scrollRect = object.Need<ScrollView>();
    Ref<CanvasGroup> _content;
    Ref<PaginationDotsWidget> _paginationDotsWidget;
    Ref<IPaginationScrollHandler> _handler;
    std::vector<Ref<IPaginationScrollElementHandler>> _elements;
    Tween _sequence;
    Tween _snap;
};

/// A card that is just an icon.
class PaginationScrollElement : public UIComponent, public IPaginationScrollElementHandler
{
public:
    void SetData(std::string sprite) { _iconImage->SetSprite(std::move(sprite)); }

private:
    void Describe(Fields& fields) override { fields("iconImage", _iconImage); }

    Ref<Image> _iconImage;
};

/// Lets the player pick one of a row of numbered icons; the template `IconCarousel` is one.
class PaginationScrollSelectionWidget : public BaseWidget, public IPaginationScrollHandler
{
public:
    /// With the index, which counts from 0.
    Event<int> onSelected;

    /// "icon_crest_" stands for icon_crest_1, icon_crest_2 and so on. Refresh follows it.
    void SetData(int numElements, const std::string& iconName);
    /// The pick stays.
    void Refresh() { _paginationScroll->Refresh(_selectedIndex); }
    int SelectedIndex() const { return _selectedIndex; }

    void OnSelect(int index) override;

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void DisposeInternal() override;

    Ref<PaginationScroll> _paginationScroll;
    std::string _elementPrefab;
    Pool<PaginationScrollElement> _elementsPool;
    int _selectedIndex = 0;
};
} // namespace Quendel
