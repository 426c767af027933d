#pragma once

#include "campus/stats/StatModel.h"
#include "screens/stat-lines/StatProvider.h"
#include "ui/buttons/TavrinButton.h"

namespace Quendel
{
/// One button of a SubjectFilterWidget.
class SubjectFilterElement : public TavrinButton
{
public:
    eStatType type = eStatType::Unknown;

    void SetSelected(bool selected) { _highlightedGroup->SetActive(selected); }

private:
    void Describe(Fields& fields) override;
    void OnClickDown() override;
    void OnClickUp() override;

    Ref<GameObject> _highlightedGroup;
    Ref<Image> _tabHolderImage;
    Color _holdingColor;
    Color _notHoldingColor;
};

/// A bar of the subjects, of which the player picks one or none.
class SubjectFilterWidget : public UIComponent
{
public:
    /// Unknown when the picked one was touched again.
    Event<eStatType> onSubjectFilterElementSelected;

    /// As a touch, unless it is picked already.
    void SelectFilter(eStatType type);
    /// Tells nobody.
    void ClearFilters() { Pick(nullptr); }

private:
    void Describe(Fields& fields) override;
    void Awake() override;
    void OnElementSelected(SubjectFilterElement& element);
    void Pick(SubjectFilterElement* picked);

    std::vector<Ref<SubjectFilterElement>> _subjectFilterElements;
    Ref<SubjectFilterElement> _lastSubjectFilterElement;
};

/// Paints its parts `images` and `labels` in a subject's colour.
class StatColorApplicatorWidget : public UIComponent
{
public:
    /// With `setLabelsWithType` the labels also name it.
    void SetStat(eStatType stat, bool setLabelsWithType);

private:
    void Describe(Fields& fields) override;

    std::vector<Ref<Image>> _images;
    std::vector<Ref<Text>> _labels;
};

/// The six subjects' numbers, in the parts `scienceLabel` to `sportsLabel`.
class SimpleAcademicStatsDisplayerWidget : public UIComponent
{
public:
    // Both pass over what is no subject.
    void SetStats(const StatModels& stats);
    void SetStats(const StatProviders& providers);

private:
    void Describe(Fields& fields) override;
    void Show(eStatType stat, const std::string& amount);

    std::map<eStatType, Ref<Text>> _labels;
};
} // namespace Quendel
