#pragma once

#include "engine/canvas/RectTransform.h"
#include "engine/objects/Event.h"
#include "engine/objects/Pool.h"

// The parts of the advice menu.

namespace Quendel
{
class Bar;
class Button;
class Image;
class InvestigationController;
class TavrinZoneController;
class Text;

/// A construction or a research that runs.
class BuildInProgressBoard : public UIComponent
{
public:
    void SetData(TavrinZoneController& zone);
    void SetData(InvestigationController& research);
    void Refresh();

private:
    void Describe(Fields& fields) override;
    void ShowProgress(float progress, double secondsLeft);

    Ref<Image> _icon;
    Ref<Text> _buildTitle;
    Ref<Text> _remainingTime;
    Ref<Bar> _slider;

    // One of the two.
    Ref<TavrinZoneController> _zoneController;
    Ref<InvestigationController> _investigationController;
};

class BuildsInProgressPanelWidget : public UIComponent
{
public:
    void SetData(
        const std::vector<TavrinZoneController*>& zones, const std::vector<InvestigationController*>& research);
    /// The times and the bars.
    void Refresh();

private:
    void Describe(Fields& fields) override;

    Pool<BuildInProgressBoard> _poolBuildingsInProgress;
    Pool<BuildInProgressBoard> _poolInvestigationsInProgress;
    Ref<GameObject> _buildingsInProgressParent;
    Ref<GameObject> _investigationsInProgressParent;
    Ref<GameObject> _noBuildInProgress;
    Ref<GameObject> _inProgressHorizontalSeparator;
    std::vector<Ref<BuildInProgressBoard>> _boards;
};

/// A construction or a research that is advised, with its price and its time.
class BuildAdviceBoard : public UIComponent
{
public:
    Ref<Button> goButton;

    void SetData(const TavrinZoneController& zone);
    void SetData(const InvestigationController& research);

private:
    void Describe(Fields& fields) override;
    void Show(const std::string& icon, const std::string& title, double cost, double seconds);

    Ref<Image> _icon;
    Ref<Text> _buildTitle;
    Ref<Text> _buildingCost;
    Ref<Text> _buildingTime;
};

/// One advice of each kind, or the word that there is none.
class BuildAdvicesPanelWidget : public UIComponent
{
public:
    Event<TavrinZoneController*> onGoBuildingPressed;
    Event<InvestigationController*> onGoInvestigationPressed;

    /// Each may be none.
    void SetData(TavrinZoneController* zone, InvestigationController* research);

private:
    void Describe(Fields& fields) override;
    void Awake() override;

    Ref<BuildAdviceBoard> _buildingAdvice;
    Ref<BuildAdviceBoard> _investigationAdvice;
    Ref<GameObject> _noBuildAdvice;
    Ref<GameObject> _noResearchAdvice;

    Ref<TavrinZoneController> _zoneController;
    Ref<InvestigationController> _investigationController;
};
} // namespace Quendel
