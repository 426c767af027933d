#pragma once

#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class Bar;
class BuildMenuController;
class BuyButton;
class CameraService;
class CurrencyService;
class DurationFormat;
class Icon;
class StatisticsSystem;
class Localization;
class NumberFormat;
class SoundService;
class TavrinZoneController;
class Text;
class ZoneRequirementsService;
class ZonesSystem;

/// A building's name and level, and below them one of three: its construction, the offer of the next level, or why
/// there is none.
class BuildMenu : public MenuView<BuildMenuController>
{
public:
    void ShowZone(const TavrinZoneController& zone);
    void ShowConstruction(float progress, const std::string& timeLeft);
    void ShowOffer(bool isBuilt, double price, const std::string& duration);
    /// With the offer: the money that is missing, or nothing.
    void ShowShortfall(const std::string& amount);
    void ShowReason(const std::string& reason);

private:
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;
    void TickInternal(float deltaTime) override;
    void PreHide() override;
    void ShowOnly(const GameObject& tab);

    Ref<Text> _titleLabel;
    Ref<Text> _levelLabel;
    Ref<Text> _descriptionLabel;
    Ref<Icon> _icon;

    Ref<GameObject> _constructionTab;
    Ref<Bar> _progressBar;
    Ref<Text> _timeLabel;

    Ref<GameObject> _offerTab;
    Ref<Text> _durationLabel;
    Ref<Text> _shortfallLabel;
    Ref<BuyButton> _buildButton;
    Ref<BuyButton> _upgradeButton;

    Ref<GameObject> _reasonTab;
    Ref<Text> _reasonLabel;
};

class BuildMenuController : public MenuController<BuildMenu>
{
public:
    /// The camera brings the building into the free part above the menu.
    void ShowMenu(TavrinZoneController& zone);
    void Refresh();
    /// Pays for the next level, and starts its construction.
    void OnBuildButtonClick();
    /// Gives the camera's zoom and the main menu back.
    void OnMenuHiding();

private:
    void Inject(Container& container) override;
    void Offer();
    std::string Readable(float seconds) const;
    /// Empty if nothing but money is in the way.
    std::string WhyNotBuild() const;
    std::string MissingRequirements() const;
    std::string Requirement(const std::string& statistic, int goal) const;

    CameraService* _camera = nullptr;
    CurrencyService* _currency = nullptr;
    DurationFormat* _durations = nullptr;
    Localization* _texts = nullptr;
    StatisticsSystem* _means = nullptr;
    NumberFormat* _numbers = nullptr;
    SoundService* _sounds = nullptr;
    ZoneRequirementsService* _requirements = nullptr;
    ZonesSystem* _zones = nullptr;

    Ref<TavrinZoneController> _zone;
    float _originalZoomFactor = 0; // the player's own
    Tween _zoomingBack;
};
} // namespace Quendel
