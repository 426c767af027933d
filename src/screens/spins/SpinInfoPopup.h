#pragma once

#include "campus/spins/TeacherSpins.h"
#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class BinaryChoicePopupController;
class BuyButton;
class Image;
class LoadingPopupController;
class Localization;
class SpinInfoPopupController;
class TeacherGachaMenuController;
class Text;
struct Gradient;

/// A spin's pack. Its optional parts `topColor` and `bottomColor` take the two colours of its rarity.
class SpinIconWidget : public UIComponent
{
public:
    void SetData(const TavrinGachaSpinStaticModel& spin) { SetData(spin.Rarity()); }
    void SetData(eGachaRarity rarity);

private:
    void Describe(Fields& fields) override;

    Ref<Image> _icon;
    Ref<Image> _topColor;
    Ref<Image> _bottomColor;
};

/// Says what a spin may bring, and sells it for gems or for tokens.
class SpinInfoPopup : public MenuView<SpinInfoPopupController>
{
public:
    void SetData(const TavrinGachaSpinStaticModel& spin);

private:
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;
    void TickInternal(float deltaTime) override;

    Ref<Text> _nameLabel;
    Ref<Text> _description;
    Ref<SpinIconWidget> _iconWidget;
    Ref<BuyButton> _gemsButton;
    Ref<BuyButton> _tokensButton;
};

class SpinInfoPopupController : public MenuController<SpinInfoPopup>
{
public:
    void ShowMenu(const TavrinGachaSpinStaticModel& spin);
    void OnBuyButtonClick();
    /// After a launch that has failed, here or in the shop.
    void ShowLaunchError();

private:
    void Inject(Container& container) override;
    void OnLaunchOk(const TavrinGachaSpinSystem::Prizes& prizes);

    BinaryChoicePopupController* _errorPopup = nullptr;
    TavrinGachaSpinSystem* _gachaSystem = nullptr;
    LoadingPopupController* _loading = nullptr;
    Localization* _texts = nullptr;
    TeacherGachaMenuController* _reveal = nullptr;
    const TavrinGachaSpinStaticModel* _spin = nullptr;
};

/// "UI_TEACHER_GACHA_MENU_TITLE_EPIC"
std::string SpinTitleKey(eGachaRarity rarity);
Gradient SpinColors(Component& component, eGachaRarity rarity);
} // namespace Quendel
