#pragma once

#include "core-runtime/kernel/Kernel.h"
#include "ui/menus/Menu.h"

namespace Quendel
{
class Bar;

/// Covers a change of scene and shows on its part `progressBar` how far that is:
/// `kernel.EnterScene(id, loadingScreen)`. It stands outside the menu stack, below the kernel.
class LoadingScreen : public Menu, public ILoadingScreen
{
public:
    /// From 0 to 1.
    float Progress() const;
    void SetProgress(float progress) override;
    void AddProgress(float progressDelta) { SetProgress(Progress() + progressDelta); }

    bool IsCovering() const override { return IsVisible(); }
    void Cover() override;
    void Uncover() override;

protected:
    void Describe(Fields& fields) override;
    Tween ShowInternal() override;
    Tween HideInternal() override;
    void ShowInstantlyInternal() override { _canvasGroup.alpha = 1; }
    void HideInstantlyInternal() override { _canvasGroup.alpha = 0; }
    void PreShow() override { SetProgress(0); }
    void PostShow() override;

private:
    Ref<Bar> _progressBar;
};
} // namespace Quendel
