#pragma once

#include "campus/graduates/GraduateController.h"
#include "engine/objects/Pool.h"
#include "screens/students/StudentWidgets.h"

namespace Quendel
{
class SubjectFilterWidget;

StudentFullInfo FullInfoOf(Component& asking, const GraduateController& graduate);

/// Graduates' cards, as its children.
class CompetitorsListWidget : public UIComponent
{
public:
    /// The card shows that subject; for Unknown the graduate's best. Its owner may listen to it and move it elsewhere.
    StudentShortInfoWidget& AddCompetitor(const GraduateController& graduate, eStatType mainStatToShow);
    void Clear() { _pool.ReturnAll(); }

private:
    Pool<StudentShortInfoWidget> _pool{object};
};

/// The best graduates in the subject that the player picks from its filter, or by their average.
class GraduatesListSubMenu : public BaseWidget
{
public:
    static constexpr size_t MAX_GRADUATES_TO_SHOW = 9;

    Event<GraduatePtr> onGraduateSelected;
    /// Its owner may keep some off the list.
    std::function<bool(const GraduateController&)> isLeftOut = [](const GraduateController&) { return false; };

    void Refresh();
    /// Lists anew who is free, in that subject.
    void SelectFilter(eStatType stat);
    void ClearFilters();

private:
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;
    void OnSubjectFilterElementSelected(eStatType stat);

    Ref<SubjectFilterWidget> _subjectFilterWidget;
    Ref<CompetitorsListWidget> _graduates;
    Ref<GameObject> _noGraduatesNotification;
    eStatType _filterType = eStatType::Unknown;
};
} // namespace Quendel
