#pragma once

#include "engine/data/Color.h"
#include "engine/objects/Pool.h"
#include "ui/widgets/BaseWidget.h"

#include <array>

// The parts of the research menu.

namespace Quendel
{
class Bar;
class CurrencyService;
class Image;
class InvestigationController;
class ScrollView;
class TabulationButton;
class Text;
enum class eInvestigationType;

/// The three tabs. It stands on their TabulationButtonsGroup.
class InvestigationMenuNavWidget : public UIComponent
{
public:
    TabulationButton& FilterButton(eInvestigationType type) const;
    /// Tells nobody.
    void Select(eInvestigationType type);

private:
    void Describe(Fields& fields) override;

    std::array<Ref<TabulationButton>, 3> _filterButtons; // by eInvestigationType
};

/// The card of one research: grey until that is done, and marked while the player could start it.
class InvestigationInfoWidget : public BaseWidget
{
public:
    void SetData(InvestigationController& research);
    void Refresh();
    eInvestigationType Type() const;

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void SubscribeToEventsInternal() override;

    CurrencyService* _currencyService = nullptr;
    Ref<Text> _nameLabel;
    Ref<GameObject> _regularTile;
    Ref<GameObject> _greyTile;
    std::vector<Ref<Image>> _icons; // of both tiles
    Ref<Bar> _progressBar;
    Ref<GameObject> _levelUpIndicator;
    Color _progressCompleteColor;
    Color _progressColor;

    Ref<InvestigationController> _investigationController;
};

/// The cards of one rowIndex, of all tabs.
class InvestigationRowWidget : public UIComponent
{
public:
    void SetData(int index, const std::vector<InvestigationController*>& investigations);
    void Refresh(bool resetRectPos);
    void ApplyFilter(eInvestigationType filter);
    void OnWheel(float notches);
    void Dispose();

private:
    void Describe(Fields& fields) override;

    Ref<ScrollView> _scroll;
    Pool<InvestigationInfoWidget> _pool;
    std::vector<Ref<InvestigationInfoWidget>> _widgets;
};
} // namespace Quendel
