#pragma once

#include "engine/canvas/Button.h"
#include "ui/buttons/ClickRepeater.h"

namespace Quendel
{
class Image;
class Particles;
class ScrollView;
class Text;

/// The button of the campus's screens: a Button that sounds, and tells of the start and the end of a press.
class TavrinButton : public Button
{
public:
    Event<> onClickDown;
    /// Once for each onClickDown, however the press ends.
    Event<> onClickUp;
    /// Empty: the usual click.
    std::string customSoundName;

    void OnPointerDown(const PointerData& pointer) override;
    void OnPointerUp(const PointerData& pointer) override;
    void OnPointerClick(const PointerData& pointer) override;

protected:
    // Who overrides these calls them too.
    void Describe(Fields& fields) override;
    void OnDisable() override;
    void OnStateChanged(State state) override;
    virtual void PlayEffect();
    virtual void OnClickDown() { onClickDown(); }
    virtual void OnClickUp() { onClickUp(); }

    /// Letting go is then no click.
    void CancelPress();

private:
    Ref<Particles> _onClickedFx;
    bool _changeTextColor = false; // of all texts below it
    Color _enabledTextColor;
    Color _disabledTextColor;
    bool _isHeld = false;
    bool _isPressCancelled = false;
};

/// Clicks again and again while it is held, without a sound. Its scroll view stands still meanwhile.
class TavrinButtonRepeatable : public TavrinButton
{
public:
    bool IsPressedDown() const { return _isPressedDown; }
    int ClicksCount() const { return _repeater.ClicksCount(); }

private:
    void Describe(Fields& fields) override;
    void Update(float seconds) override;
    void OnClickDown() override;
    void OnClickUp() override;

    ClickRepeater _repeater;
    bool _isPressedDown = false;
    double _timeLastClick = 0;
    Ref<ScrollView> _parentScroll;
};

/// Counts on a badge, its part `notification`, and changes its look while that shows.
class TavrinNotificationButton : public TavrinButton
{
public:
    void ResetNotifications();
    void IncreaseNotifications();
    /// The count may fall below 0.
    void DecreaseNotifications();

private:
    struct Look
    {
        std::string sprite;
        Color buttonColor;
        Color iconColor;
    };

    void Describe(Fields& fields) override;
    void ShowBadge(bool shown);

    Ref<GameObject> _notification;
    Ref<Text> _notificationText;
    Ref<Image> _buttonIcon;
    Look _withNotification;
    Look _withoutNotifications;
    int _totalNotifications = 0;
};
} // namespace Quendel
