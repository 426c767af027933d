#pragma once

#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class AccountingService;
class BuildMenuController;
class CareerTagWidget;
class StatsDisplayerWidget;
class TavrinZoneController;
class ZoneFocus;
class ZoneOfferWidget;
class ZonePurchases;

/// A building as a whole: what it gives, and the offer of its next level or why there is none. Taps beside it reach
/// the campus, so that the player can enter a faculty's rooms.
class BuildMenu : public MenuView<BuildMenuController>
{
public:
    void SetData(TavrinZoneController& zone);
    void Refresh();
    /// While the menu of one of its rooms lies over it, it doesn't show and its building isn't outlined.
    void SetCovered(bool covered);

private:
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;
    void TickInternal(float deltaTime) override;
    void PreHide() override;
    void OnGameMinuteElapsed(int) override { RefreshIfCanUpgrade(); }
    void OnGemsSpendSuccess() override;

    void SetCapacityLabel();
    void RefreshIfCanUpgrade();
    GameObject& CurrentTab();

    Ref<Text> _titleLabel;
    Ref<Text> _nameLabel;
    Ref<Text> _descriptionLabel;
    Ref<Image> _icon;
    Ref<GameObject> _facultyInfoTab;
    Ref<CareerTagWidget> _careerTagWidget;
    Ref<Text> _levelLabel;
    Ref<Text> _seatsLabel;
    Ref<StatsDisplayerWidget> _statsDisplayerWidget;

    // One of these four shows.
    Ref<ZoneOfferWidget> _offer;
    Ref<GameObject> _buildingInfoTab;
    Ref<GameObject> _maxLevelInfoTab;
    Ref<GameObject> _noMeetRequirementsTab;
    Ref<Text> _requirementsLabel;

    Ref<TavrinZoneController> _zone; // none once it has begun to leave
    bool _isCovered = false;
};

class BuildMenuController : public MenuController<BuildMenu>
{
public:
    void ShowMenu(TavrinZoneController& zone);
    /// Also while it rises, and under other menus.
    bool IsOpen() const;
    /// The menu of one of its rooms has closed.
    void ComeBack();

    void OnBuildButtonClick(TavrinZoneController& zone);
    void OnCompleteButtonClick(TavrinZoneController& zone);
    void OnGemsSpendSucced();

private:
    void Inject(Container& container) override;
    void SubscribeToEventsInternal() override;
    void PreHide() override;

    AccountingService* _accounting = nullptr;
    ZoneFocus* _focus = nullptr;
    ZonePurchases* _purchases = nullptr;

    Ref<TavrinZoneController> _zone;
};
} // namespace Quendel
