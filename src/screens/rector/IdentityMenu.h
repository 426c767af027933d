#pragma once

#include "engine/platform/Input.h"
#include "ui/UIAnimations.h"
#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
/// What the rector's and the banner's menus share: their parts `fadingGroups` appear once the menu has opened, and
/// Enter presses their `acceptButton`.
template <class ControllerType>
class IdentityMenu : public MenuView<ControllerType>
{
protected:
    /// Who overrides it calls it too.
    void Describe(Fields& fields) override
    {
        TavrinMenu::Describe(fields);
        fields("fadingGroups", _fadingGroups)("acceptButton", _acceptButton);
    }

    Ref<Button> _acceptButton;

private:
    /// Their cards need their places first.
    virtual void RefreshPickers() = 0;

    void TickInternal(float) final
    {
        if (this->object.Services().template Get<Input>().WasPressed(Key::Enter))
            _acceptButton->OnPointerClick({});
    }

    void PreShow() final
    {
        for (CanvasGroup* group : _fadingGroups)
            group->alpha = 0;
    }

    void PostShow() final
    {
        for (CanvasGroup* group : _fadingGroups)
            UIAnimations::FadeIn(*group);
        RefreshPickers();
    }

    std::vector<Ref<CanvasGroup>> _fadingGroups;
};
} // namespace Quendel
