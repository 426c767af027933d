/*
 * Turns graduates into cards and lists the best of them. A subject picked in the filter is stored
 * and triggers a refresh, which takes the sorted graduates from the system, drops those that the
 * owner leaves out, cuts the rest to the maximum and has the competitors' list make a card for
 * each. The helpers at the top gather a graduate's values, for these cards and for the full sheet
 * that other screens show.
 */
#include "screens/competitions/GraduateLists.h"

#include "campus/competitions/CompetitionController.h"
#include "campus/graduates/GraduateSystem.h"
#include "campus/profile/Avatars.h"
#include "game-data/GameStaticModel.h"
#include "screens/stat-lines/SubjectWidgets.h"
#include "screens/widgets/AvatarVisualWidget.h"

namespace Quendel
{
namespace
{
const Registered<CompetitorsListWidget> competitorsListWidget;
const Registered<GraduatesListSubMenu> graduatesListSubMenu;

StudentShortInfo ShortInfoOf(Component& asking, const GraduateController& graduate, eStatType stat)
{
    Container& services = asking.object.Services();
    // Unknown stands for no particular subject, so the graduate's strongest one supplies the value
    // and the icon.
    const eStatType shown = stat == eStatType::Unknown ? graduate.GetHighestAcademicStat() : stat;
    StudentShortInfo info;
    // Gets the stat as it was asked for, so Unknown is passed on here and not replaced by the best
    // subject.
    info.avatarData = services.Get<AvatarService>().GetAvatarStaticModel(graduate, stat);
    info.name = PersonName(asking, info.avatarData, graduate.Model().nameId);
    info.motivationValue = graduate.GetStatValue(eStatType::Motivation);
    info.academicValue = graduate.GetStatValue(shown);
    // The cast cuts off the fraction: 61.8 shows as 61.
    info.averageValue = static_cast<int>(graduate.GetAcademicMedian());
    info.academicIcon = services.Get<GameStaticModel>().Require<TavrinStatStaticModel>(ToStringLower(shown)).icon;
    return info;
}
} // namespace

StudentFullInfo FullInfoOf(Component& asking, const GraduateController& graduate)
{
    using enum eStatType;
    // Unknown lets ShortInfoOf pick the best subject; of its result, only what StudentBasicInfo
    // holds goes into the full info.
    const StudentBasicInfo basics = ShortInfoOf(asking, graduate, Unknown);
    StudentFullInfo info{basics};
    info.scienceValue = graduate.GetStatValue(Science);
    info.techsValue = graduate.GetStatValue(Techs);
    info.lettersValue = graduate.GetStatValue(Letters);
    info.socialsValue = graduate.GetStatValue(Socials);
    info.artsValue = graduate.GetStatValue(Arts);
    info.sportsValue = graduate.GetStatValue(Sports);
    return info;
}

StudentShortInfoWidget& CompetitorsListWidget::AddCompetitor(
    const GraduateController& graduate, eStatType mainStatToShow)
{
    StudentShortInfoWidget& card = _pool.Take();
    // A card from the pool may have served another graduate; without this, a click would still
    // reach the listeners added for that one.
    card.BoardButton().onClick.ForgetAll();
    card.Initialize(false);
    card.Refresh(ShortInfoOf(*this, graduate, mainStatToShow));
    return card;
}

void GraduatesListSubMenu::Describe(Fields& fields)
{
    fields("subjectFilterWidget", _subjectFilterWidget)("graduates", _graduates);
    fields("noGraduatesNotification", _noGraduatesNotification);
}

void GraduatesListSubMenu::SubscribeToEventsInternal()
{
    Listen(_subjectFilterWidget->onSubjectFilterElementSelected, this,
        &GraduatesListSubMenu::OnSubjectFilterElementSelected);
}

void GraduatesListSubMenu::SelectFilter(eStatType stat)
{
    _subjectFilterWidget->ClearFilters(); // a filter that is picked already would tell nothing
    _subjectFilterWidget->SelectFilter(stat);
}

void GraduatesListSubMenu::ClearFilters()
{
    _subjectFilterWidget->ClearFilters();
    // Calls the handler itself, so the list goes back to the order by average whether or not the
    // widget reports the clearing.
    OnSubjectFilterElementSelected(eStatType::Unknown);
}

void GraduatesListSubMenu::OnSubjectFilterElementSelected(eStatType stat)
{
    _filterType = stat;
    Refresh();
}

void GraduatesListSubMenu::Refresh()
{
    const GraduateSystem& system = object.Services().Get<GraduateSystem>();
    std::vector<GraduatePtr> graduates = IsAcademic(_filterType) ? system.GetGraduatesSortedByStat(_filterType)
                                                                 : system.GetStudentsSortedByAcademicAverage();
    // Must come before the cut: of 12 graduates with 4 left out, 8 show, while cutting to 9 first
    // could leave only 5.
    std::erase_if(graduates, [this](const GraduatePtr& graduate) { return isLeftOut(*graduate); });
    // The minimum keeps resize from growing a shorter list with empty pointers.
    graduates.resize(std::min(graduates.size(), MAX_GRADUATES_TO_SHOW));

    _graduates->Clear();
    _noGraduatesNotification->SetActive(graduates.empty());
    for (const GraduatePtr& graduate : graduates)
    {
        StudentShortInfoWidget& card = _graduates->AddCompetitor(*graduate, _filterType);
        card.SetCompetingWidgetVisibility(graduate->Model().competition != nullptr);
        // Captures the pointer by value, since the vector that it comes from is gone by the time
        // of a click.
        card.BoardButton().onClick.Call(this, [this, graduate] { onGraduateSelected(graduate); });
    }
}
} // namespace Quendel
