#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/objects/Event.h"
#include "engine/time/Tweens.h"
#include "screens/stat-lines/StatProvider.h"

namespace Quendel
{
class Image;
class Text;

/// One line of a stats panel. Each of its parts is optional; `rectTransform` names one whose width it fixes.
class StatElementWidget : public UIComponent
{
public:
    void SetData(std::shared_ptr<StatProvider> provider);
    virtual void Refresh();
    /// "-" as the amount.
    void Empty();
    eStatType StatType() const { return _statProvider->GetStatType(); }

protected:
    /// Who overrides it calls it too.
    void Describe(Fields& fields) override;

    std::shared_ptr<StatProvider> _statProvider;

private:
    Ref<RectTransform> _rectTransform;
    Ref<Image> _iconImage;
    Ref<Text> _titleLabel;
    Ref<Text> _amountLabel;
    Ref<Text> _nextAmountLabel;
};

/// A line that lights up while a list is sorted by its subject.
class FilteredStatElementWidget : public StatElementWidget
{
public:
    /// Its amount, whenever it is set to be the one.
    Event<int> onFiltered;

    void SetFilter(bool filter);
    void Refresh() override;

private:
    void Describe(Fields& fields) override;

    Ref<GameObject> _highlightGroup;
    Ref<Image> _filteredIconImage;
    Ref<Text> _filteredAmountLabel;
    bool _isFiltered = false;
};

/// Up to three lines; further providers are not shown.
class StatsDisplayerWidget : public UIComponent
{
public:
    void SetData(StatProviders providers) { _statProviders = std::move(providers); }
    void Refresh();
    void Empty();

private:
    void Describe(Fields& fields) override;

    std::vector<Ref<StatElementWidget>> _statWidgets;
    StatProviders _statProviders;
};

/// A teacher's lines, which fade in and out if it has a part `canvasGroup`.
class TeacherStatsPanelWidget : public UIComponent
{
public:
    /// One for each of its lines.
    void SetData(const StatProviders& providers);
    void Refresh();
    void Show() { Fade(true); }
    void Hide() { Fade(false); }

private:
    void Describe(Fields& fields) override;
    void Fade(bool in);

    Ref<CanvasGroup> _canvasGroup;
    std::vector<Ref<StatElementWidget>> _widgets;
    Tween _sequence;
};

/// A teacher's subjects, of which one is lit.
class TeacherFilteredStatsPanelWidget : public UIComponent
{
public:
    /// The amount of the lit one, at each Refresh.
    Event<int> onFiltered;

    /// One provider for each of its lines.
    void SetData(const StatProviders& providers, eStatType teacherMainStat);
    /// Unknown lights the teacher's main subject.
    void Refresh(eStatType filterType);
    void ClearFilters();

private:
    void Describe(Fields& fields) override;

    std::vector<Ref<FilteredStatElementWidget>> _statElements;
    eStatType _teacherMainStat = eStatType::Unknown;
};
} // namespace Quendel
