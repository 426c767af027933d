#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/data/Color.h"
#include "engine/objects/Event.h"

namespace Quendel
{
class Bar;
class BuyButton;
class Image;
class TavrinZoneController;
class Text;

/// How long a zone's next level takes, or how much of its construction is left.
class ZoneBuildProgressBar : public UIComponent
{
public:
    void SetZone(TavrinZoneController& zone);
    void RefreshState();
    /// While the construction runs.
    void Tick();

private:
    void Describe(Fields& fields) override;
    void ShowTime(float seconds);

    Ref<Bar> _slider;
    Ref<Text> _timeLabel;
    Ref<Image> _background;
    Ref<Image> _clockIcon;
    Color _labelInactiveColor;
    Color _labelActiveColor;
    Color _backgroundInactiveColor;
    Color _backgroundActiveColor;

    Ref<TavrinZoneController> _zone;
    float _shownSeconds = -1;
};

/// The foot of a zone's menu: the time, and the one button that builds the zone, raises it or finishes it for gems.
/// The button is lit while the player may press it.
class ZoneOfferWidget : public UIComponent
{
public:
    /// For the first level, and for any other.
    Event<TavrinZoneController&> onBuildClicked;
    Event<TavrinZoneController&> onCompleteClicked;

    void SetZone(TavrinZoneController& zone);
    void Refresh();
    void Tick();

private:
    void Describe(Fields& fields) override;
    void Awake() override;
    BuyButton& CurrentButton() const;
    void ShowShortfall(double amount);

    Ref<ZoneBuildProgressBar> _zoneBuildProgressBar;
    Ref<CanvasGroup> _buttons;
    Ref<BuyButton> _buildButton;
    Ref<BuyButton> _upgradeButton;
    Ref<BuyButton> _completeButton;
    Ref<Text> _shortfallLabel;

    Ref<TavrinZoneController> _zone;
    BuyButton* _shownButton = nullptr; // for this zone
    double _shownShortfall = -1;
};
} // namespace Quendel
