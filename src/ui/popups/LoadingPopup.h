#pragma once

#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class LoadingPopupController;
class Text;

/// Keeps the player waiting while the server is asked. It only shows up when that takes a while. Only whoever opened it
/// can close it.
class LoadingPopup : public MenuView<LoadingPopupController>
{
public:
    /// An empty text becomes the usual one.
    void SetData(const std::string& title, const std::string& description);

private:
    void Describe(Fields& fields) override;
    Tween ShowInternal() override;
    Tween HideInternal() override;
    void TickInternal(float deltaTime) override;
    void OnCloseButtonClicked() override {}
    void GainFocusInternal() override;

    Ref<Text> _title;
    Ref<Text> _description;
    Tween _appearing;
    float _secondsWaited = 0;
    bool _isSeen = false;
};

///     _loading->Show([this] { call->Call(this, [this] { _loading->Close([this] { ShowReward(); }); }, …); });
class LoadingPopupController : public MenuController<LoadingPopup>
{
public:
    /// `onOpen` runs when it is fully up: that is where the call starts.
    Tween Show(std::function<void()> onOpen, const std::string& title = "", const std::string& description = "");
    /// As HideMenu, but a popup that has opened over it meanwhile is waited for.
    void Close(std::function<void()> onClosed = nullptr);

private:
    friend class LoadingPopup;

    void CloseIfWanted();

    bool _wantsToClose = false;
    std::function<void()> _onClosed;
};
} // namespace Quendel
