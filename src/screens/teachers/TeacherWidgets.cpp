/*
 * Fills a portrait, a name with its rank tag, and a whole card, for a hired teacher or a draft
 * candidate alike. The overloads of SetData reduce the two sources to common values: ShowIdentity
 * takes avatar, name id and rarity, and ShowValues takes the main subject and a function that
 * yields a stat's text. The card runs the base's SetData first and then adds its own values. As
 * SetData is virtual, a caller that knows only the basic widget still fills the whole card.
 */
#include "screens/teachers/TeacherWidgets.h"

#include "campus/draft/DraftCandidate.h"
#include "campus/profile/Avatars.h"
#include "campus/workers/TeacherController.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "screens/stat-lines/PeopleStatProviders.h"
#include "screens/stat-lines/SubjectWidgets.h"
#include "screens/widgets/AvatarVisualWidget.h"
#include "screens/widgets/MoneyLabelWidget.h"
#include "ui/UITools.h"

#include <algorithm>

namespace Quendel
{
namespace
{
const Registered<TeacherVisualWidget> teacherVisualWidget;
const Registered<TeacherBasicInfoWidget> teacherBasicInfoWidget;
const Registered<TeacherInfoWidget> teacherInfoWidget;

constexpr float TYPE_EXTRA_WIDTH = 39;
} // namespace

void TeacherVisualWidget::Describe(Fields& fields)
{
    fields("background", _background)("avatarVisual", _avatarVisual);
}

void TeacherVisualWidget::SetData(const AvatarStaticModel* avatar, int rarity)
{
    // The number is part of the theme key, so rarity 2 asks for "rarity_gradient_2" and
    // "rarity_2". The caller keeps it in range, as ShowIdentity does by clamping.
    const std::string rank = std::to_string(rarity);
    _background->SetCornerColors(
        Gradient(theme.GetAssociatedColor("rarity_gradient_" + rank), theme.GetAssociatedColor("rarity_" + rank)));
    _avatarVisual->SetData(avatar);
}

void TeacherBasicInfoWidget::Describe(Fields& fields)
{
    fields("nameLabel", _nameLabel)("typeLabel", _typeLabel)("typeLabelBackground", _typeLabelBackground);
    fields("teacherVisual", _teacherVisual)("maxTypeWidth", _maxTypeWidth);
    fields.Optional("typeLayoutElement", _typeLayoutElement);
}

void TeacherBasicInfoWidget::SetData(TeacherController& teacher)
{
    ShowIdentity(object.Services().Get<AvatarService>().GetAvatarStaticModel(teacher), teacher.Model().nameId,
        static_cast<int>(teacher.Rarity()));
}

void TeacherBasicInfoWidget::SetData(const DraftCandidateController& candidate)
{
    ShowIdentity(object.Services().Get<AvatarService>().GetAvatarStaticModel(candidate), candidate.Model.nameId,
        static_cast<int>(candidate.Rarity()));
}

void TeacherBasicInfoWidget::ShowIdentity(const AvatarStaticModel* avatar, int nameId, int rarity)
{
    // A rarity above Genius shows as Genius and one below Draft as Draft, and the tag's text, its
    // colour and the portrait all use this one value, so they agree.
    const int rank = std::clamp(rarity, static_cast<int>(eRarityType::Draft), static_cast<int>(eRarityType::Genius));
    // PersonName takes the avatar too, so without one the name is left empty.
    _nameLabel->SetText(avatar ? PersonName(*this, avatar, nameId) : "");
    ShowType("UI_RARITY_" + std::to_string(rank), theme.GetAssociatedColor("rarity_" + std::to_string(rank)));
    _teacherVisual->SetData(avatar, rank);
}

void TeacherBasicInfoWidget::ShowType(const std::string& key, Color background)
{
    _typeLabel->SetLabel(key);
    _typeLabelBackground->SetColor(background);
    // Measured after SetLabel, so that the width belongs to the new text. With the default limit
    // of 300, a text 120 wide gives 159, while one 280 wide would give 319 and is held at 300.
    if (_typeLayoutElement)
        _typeLayoutElement->SetWidth(std::min(_typeLabel->rect.PreferredSize().x + TYPE_EXTRA_WIDTH, _maxTypeWidth));
}

void TeacherInfoWidget::Describe(Fields& fields)
{
    TeacherBasicInfoWidget::Describe(fields);
    fields("prestigeLabel", _prestigeLabel)("motivationLabel", _motivationLabel);
    fields("mainStatIcon", _mainStatIcon)("mainStatName", _mainStatName)("mainStatLabel", _mainStatLabel);
    fields("statsDisplayerWidget", _statsDisplayerWidget);
}

void TeacherInfoWidget::SetData(TeacherController& teacher)
{
    TeacherBasicInfoWidget::SetData(teacher);
    // Capturing by reference works because ShowValues calls the function before it returns and
    // does not keep it.
    ShowValues(teacher.Stats().GetHighestAcademitStat(), [&](eStatType stat) {
        return StatsProviderGenerator::CreateTeacherStatProvider(&teacher, stat, object.Services())->GetAmount();
    });
    _statsDisplayerWidget->SetStats(StatsProviderGenerator::GenerateTeacherStats(teacher, object.Services()));
}

void TeacherInfoWidget::SetData(const DraftCandidateController& candidate)
{
    TeacherBasicInfoWidget::SetData(candidate);
    // A candidate's stats are read directly, without a provider, so MoneyText turns them into text
    // here.
    ShowValues(
        candidate.GetMainAcademicStat(), [&](eStatType stat) { return MoneyText(*this, candidate.GetStat(stat)); });
    _statsDisplayerWidget->SetStats(candidate.Model.Stats);
}

void TeacherInfoWidget::ShowValues(eStatType mainStat, const std::function<std::string(eStatType)>& amountOf)
{
    _prestigeLabel->SetText(amountOf(eStatType::Prestige));
    _motivationLabel->SetText(amountOf(eStatType::Motivation));
    _mainStatLabel->SetText(amountOf(mainStat));
    // This stat has no person behind it. It serves only for the subject's icon and name, which are
    // found the same way for teachers and candidates.
    const auto subject = StatsProviderGenerator::CreateEmptyStat(mainStat, object.Services());
    UI::ShowPicture(*_mainStatIcon, subject->GetIconPath());
    _mainStatName->SetText(subject->GetName());
}
} // namespace Quendel
