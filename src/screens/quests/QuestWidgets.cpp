/*
 * Fills the card of a quest group: rows for its tasks and one block for the group reward.
 * QuestWidget::SetData walks the definitions in list order and looks up their controllers, where a
 * null one means that the quest is claimed. Rows and reward block turn that pointer into what they
 * show, and ClaimOnClick ties their buttons to the menu's callback. Rows come from a pool, so
 * their SetData must overwrite whatever the last quest left.
 */
#include "screens/quests/QuestWidgets.h"

#include "campus/money/MoneyUtils.h"
#include "core-runtime/formats/NumberFormat.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/data/Text.h"
#include "game-data/EntryOr.h"
#include "screens/widgets/VaultNote.h"
#include "ui/UITools.h"
#include "ui/buttons/TavrinButton.h"

namespace Quendel
{
namespace
{
const Registered<QuestTaskWidget> questTaskWidget;
const Registered<GroupQuestRewardWidget> groupQuestRewardWidget;
const Registered<QuestWidget> questWidget;

// Index 0 is the main reward; a group quest can have a second amount at index 1.
std::string RewardText(Component& widget, const QuestStaticModel& definition, int index = 0)
{
    const NumberFormat& format = widget.object.Services().Get<NumberFormat>();
    return MoneyUtils::ToReadableMoneyDelta(format, EntryOr(definition.reward_amount, index));
}

/// "1500/3000" as "1,500/3,000", the first in colour.
std::string ProgressText(Component& widget, const std::string& visualProgress)
{
    const NumberFormat& format = widget.object.Services().Get<NumberFormat>();
    const std::vector<std::string> parts = Split(visualProgress, '/');
    // A part that can't be read as a number counts as 0, so "1500/x" becomes "1,500/0".
    const auto number = [&](int part) { return format.ToDotSeparated(ParseNumber(EntryOr(parts, part)).value_or(0)); };
    return "<color=#0EFF8B>" + number(0) + "</color>/" + number(1);
}

/// The cards are built anew whenever a quest leaves its group, so the one that is clicked is still there.
void ClaimOnClick(Component& widget, TavrinButton& button, const QuestController* quest, const OnClaimClick& onClaim)
{
    // The lambda outlives this call, so onClaim is copied. With a null quest, one already claimed,
    // a click does nothing.
    button.onClick.Call(&widget, [quest, onClaim] {
        if (quest)
            onClaim(*quest);
    });
}
} // namespace

void QuestTaskWidget::Describe(Fields& fields)
{
    fields("toggleOn", _toggleOn)("descriptionText", _descriptionText);
    fields("rewardResourceIcon", _rewardResourceIcon)("moneyText", _moneyText)("vaultNote", _vaultNote);
    fields("claimButton", _button)("uncompleted", _uncompleted)("uncompletedLabel", _uncompletedLabel);
    fields("claimed", _claimed);
    UI::DescribeColor(*this, fields, "goldColor", _goldColor);
    UI::DescribeColor(*this, fields, "gemsColor", _gemsColor);
}

void QuestTaskWidget::SetData(
    const QuestStaticModel& definition, const QuestController* quest, const OnClaimClick& onClaim)
{
    object.name = definition.id;
    ClaimOnClick(*this, *_button, quest, onClaim);
    _descriptionText->SetLabel(definition.description, "QUESTS");
    RefreshProgress(quest);
    SetResourceView(definition, quest);
}

void QuestTaskWidget::RefreshProgress(const QuestController* quest)
{
    // Exactly one of the claimed mark, the button and the progress shows: a quest without
    // controller is claimed, a completed one has the button, an open one its progress. The toggle
    // is on in the first two cases.
    const bool isOpen = quest && !quest->IsCompleted();
    _toggleOn->SetActive(!isOpen);
    _claimed->SetActive(!quest);
    _button->object.SetActive(quest && !isOpen);
    _uncompleted->SetActive(isOpen);
    if (isOpen)
        _uncompletedLabel->SetText(ProgressText(*this, EntryOr(quest->GetDynamicModel().visual_progress, 0)));
}

void QuestTaskWidget::SetResourceView(const QuestStaticModel& definition, const QuestController* quest)
{
    // Whatever isn't gold is drawn as gems.
    const bool isGold = EntryOr(definition.reward_resource, 0) == TavrinQuestSystem::GOLD_RESOURCE_ID;
    _rewardResourceIcon->SetSprite(isGold ? "icon_money" : "icon_gem");
    _moneyText->SetText(RewardText(*this, definition));
    _moneyText->SetColor(isGold ? _goldColor : _gemsColor);
    // The note gets an amount only for gold that can be claimed now: a reward of 500 gives 500
    // once completed, but 0 while open or after the claim.
    _vaultNote->SetReward(isGold && quest && quest->IsCompleted() ? EntryOr(definition.reward_amount, 0) : 0);
}

void GroupQuestRewardWidget::Describe(Fields& fields)
{
    fields("secondReward", _secondReward)("secondRewardIcon", _secondRewardIcon);
    fields("secondRewardAmount", _secondRewardAmount);
    fields("gemsAmount", _gemsAmount)("claimButton", _claimQuestButton)("buttonLabel", _buttonLabel);
}

void GroupQuestRewardWidget::SetData(const QuestStaticModel& definition, const std::string& extra,
    const QuestController* quest, const OnClaimClick& onClaim)
{
    object.name = definition.id;
    ClaimOnClick(*this, *_claimQuestButton, quest, onClaim);
    _gemsAmount->SetText(RewardText(*this, definition));
    _secondReward->SetActive(!extra.empty());
    // With no extra the block is hidden, so the icon and amount set here don't matter.
    _secondRewardIcon->SetSprite(extra == "builder" ? "icon_builder" : "icon_token");
    _secondRewardAmount->SetText(RewardText(*this, definition, 1));
}

void GroupQuestRewardWidget::SetButton(int claimed, int total)
{
    // With 2 of 3 claimed the button is off and reads "2/3"; with 3 of 3 it is on and has the
    // claim label.
    _claimQuestButton->SetInteractable(claimed == total);
    if (claimed == total)
        _buttonLabel->SetLabel("UI_CLAIM");
    else
        _buttonLabel->SetText(std::to_string(claimed) + "/" + std::to_string(total));
}

void QuestWidget::Describe(Fields& fields)
{
    fields("topBarBackground", _topBarBackground)("titleText", _titleText);
    fields("tasks", _questTaskPool)("groupReward", _groupQuestRewardWidget);
    UI::DescribeColor(*this, fields, "completedColor", _completedColor);
    UI::DescribeColor(*this, fields, "uncompletedColor", _uncompletedColor);
}

void QuestWidget::SetData(
    const TavrinQuestSystem& quests, const TavrinQuestSystem::ActiveGroup& group, const OnClaimClick& onClaim)
{
    object.name = group.definition->id;
    _titleText->SetLabel(quests.GetTitleKey(group), "QUESTS");
    const int all = static_cast<int>(group.definition->quests.size());
    // The quests still in the controller are the unclaimed ones, the group reward among them. So 1
    // left means that only the reward remains, and the bar takes the completed colour.
    const int left = group.controller->TotalQuests();
    _topBarBackground->SetColor(left == 1 ? _completedColor : _uncompletedColor);

    _questTaskPool.ReturnAll();
    // Hidden first, since a list without a group reward would otherwise show the one from the
    // card's last use.
    _groupQuestRewardWidget->object.SetActive(false);
    for (const std::string& id : group.definition->quests)
    {
        const QuestStaticModel* definition = quests.GetQuestDefinition(id);
        if (!definition)
            continue;
        const QuestController* quest = group.controller->FindByDefinition(id);
        if (!IsGroupReward(*definition))
        {
            _questTaskPool.Take().SetData(*definition, quest, onClaim);
            continue;
        }
        _groupQuestRewardWidget->object.SetActive(true);
        _groupQuestRewardWidget->SetData(*definition, quests.GetExtraReward(*definition), quest, onClaim);
        // The group reward counts in neither number: of 4 quests with 2 left, 4 - 2 = 2 tasks are
        // claimed out of 4 - 1 = 3.
        _groupQuestRewardWidget->SetButton(all - left, all - 1);
    }
}
} // namespace Quendel
