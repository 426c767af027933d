#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/time/Tweens.h"
#include "ui/Subscriber.h"

namespace Quendel
{
struct UIConstants
{
    static inline const std::string UI_SORT_ORDER_LAYER = "UI";
};

/// A screen or a popup. It fills its parent, and never decides itself when it shows: the UISystem does, or its owner.
/// It listens to its buttons only while it has the focus. Its part `closeButton` is optional.
class Menu : public UIComponent, public Subscriber
{
public:
    /// At the end of an animated show or hide.
    Event<Menu*> onShow;
    Event<Menu*> onHide;
    /// As any hide begins and ends, one in an instant too: its controller's PreHide and PostHide.
    Event<> onPreHide;
    Event<> onPostHide;
    /// It asks to be closed.
    Event<Menu*> onCloseButtonClicked;

    /// Once, until Dispose. It counts as visible if its object is active now.
    virtual void Initialize();
    virtual void Dispose();

    /// Both start with the next tween step, and do nothing but warn while it moves or is there already.
    Tween Show();
    Tween Hide();
    /// These raise neither onShow nor onHide.
    void ShowInstantly();
    void HideInstantly();

    void GainFocus();
    void LoseFocus();
    /// Does nothing while it is hidden.
    void Tick(float deltaTime);
    /// As a click on its close button.
    void OnAndroidBackButtonClicked();

    /// The canvases below it keep their distance.
    void ChangeSortOrder(const std::string& layerName, int order);
    int SortingOrder() const { return _canvas.sortingOrder; }

    bool IsInitialized() const { return _isInitialized; }
    /// From the end of its show to the end of its hide.
    bool IsVisible() const { return _isVisible; }
    bool IsTransitioning() const { return _isTransitioning; }
    bool HasFocus() const { return _hasFocus; }
    float VisibleElapsedTime() const { return _visibleElapsedTime; }
    /// May be none.
    Button* CloseButton() const { return _closeButton; }

protected:
    Menu();

    /// Who overrides it calls it too.
    void Describe(Fields& fields) override;

    /// Override it to ask first, or to stay open.
    virtual void OnCloseButtonClicked() { onCloseButtonClicked(this); }

    virtual void InitializeInternal() {}
    virtual void DisposeInternal() {}
    /// The animations. These are called in Show and Hide, and so before PreShow and PreHide.
    virtual Tween ShowInternal() = 0;
    virtual Tween HideInternal() = 0;
    virtual void ShowInstantlyInternal() {}
    virtual void HideInstantlyInternal() {}
    virtual void PreShow() {}
    virtual void PostShow() {}
    virtual void PreHide() {}
    virtual void PostHide() {}
    virtual void TickInternal(float) {}
    virtual void GainFocusInternal() {}
    virtual void LoseFocusInternal() {}

    void SubscribeToOwnEvents() override;

    Canvas& _canvas;
    CanvasGroup& _canvasGroup;

private:
    Tween Refusal(const std::string& why);
    void StartShowing();
    void FinishShowing();
    void StartHiding();
    void FinishHiding();

    Ref<Button> _closeButton;
    bool _isInitialized = false;
    bool _isVisible = false;
    bool _isTransitioning = false;
    bool _hasFocus = false;
    float _visibleElapsedTime = 0;
};
} // namespace Quendel
