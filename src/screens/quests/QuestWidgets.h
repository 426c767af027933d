#pragma once

#include "campus/quests/QuestSystem.h"
#include "engine/canvas/RectTransform.h"
#include "engine/data/Color.h"
#include "engine/objects/Pool.h"

namespace Quendel
{
class Image;
class TavrinButton;
class Text;
class VaultNote;

using OnClaimClick = std::function<void(const QuestController&)>;

/// A task: what to do, what it pays, and its progress, its button or that it is claimed.
class QuestTaskWidget : public UIComponent
{
public:
    /// A claimed quest has no controller.
    void SetData(const QuestStaticModel& definition, const QuestController* quest, const OnClaimClick& onClaim);

private:
    void Describe(Fields& fields) override;
    void RefreshProgress(const QuestController* quest);
    void SetResourceView(const QuestStaticModel& definition, const QuestController* quest);

    Ref<GameObject> _toggleOn;
    Ref<Text> _descriptionText;
    Ref<Image> _rewardResourceIcon;
    Ref<Text> _moneyText;
    Ref<VaultNote> _vaultNote; // once it can be claimed
    Ref<TavrinButton> _button;
    Ref<GameObject> _uncompleted;
    Ref<Text> _uncompletedLabel;
    Ref<GameObject> _claimed;
    Color _goldColor;
    Color _gemsColor;
};

/// The gems for a whole list, and what comes with them. Its button counts the claimed tasks until all are.
class GroupQuestRewardWidget : public UIComponent
{
public:
    void SetData(const QuestStaticModel& definition, const std::string& extra, const QuestController* quest,
        const OnClaimClick& onClaim);
    void SetButton(int claimed, int total);

private:
    void Describe(Fields& fields) override;

    Ref<Text> _gemsAmount;
    Ref<GameObject> _secondReward;
    Ref<Image> _secondRewardIcon;
    Ref<Text> _secondRewardAmount;
    Ref<TavrinButton> _claimQuestButton;
    Ref<Text> _buttonLabel;
};

/// The card of one list.
class QuestWidget : public UIComponent
{
public:
    void SetData(
        const TavrinQuestSystem& quests, const TavrinQuestSystem::ActiveGroup& group, const OnClaimClick& onClaim);

private:
    void Describe(Fields& fields) override;

    Ref<Image> _topBarBackground;
    Ref<Text> _titleText;
    Pool<QuestTaskWidget> _questTaskPool;
    Ref<GroupQuestRewardWidget> _groupQuestRewardWidget;
    Color _completedColor;
    Color _uncompletedColor;
};
} // namespace Quendel
