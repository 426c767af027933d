/*
 * Splits the quest list into a view that draws a card per active group and a controller that
 * claims quests and explains failures. The controller's Refresh passes the quest system to the
 * view, before the menu shows and again on changes.
 */
#pragma once

#include "engine/objects/Pool.h"
#include "screens/quests/QuestWidgets.h"
#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class BinaryChoicePopupController;
class LoadingPopupController;
class QuestMenuController;
class ResourcesEffectsService;
class ScrollView;

/// A card for each active list of tasks. The HUD makes way for it.
class QuestMenu : public MenuView<QuestMenuController>
{
public:
    void Refresh(const TavrinQuestSystem& quests);

private:
    void Describe(Fields& fields) override;
    void PreShow() override;
    void PreHide() override;
    void PostHide() override;

    Ref<ScrollView> _list;
    Pool<QuestWidget> _questPool;
    Ref<GameObject> _noQuestText;
};

class QuestMenuController : public MenuController<QuestMenu>
{
public:
    /// The server is asked behind the loading popup.
    void OnClaimQuestButtonClick(const QuestController& quest);

private:
    void Inject(Container& container) override;
    // The listener reports only changes, so the first cards are drawn here.
    void PreShow() override { Refresh(); }
    void SubscribeToEventsInternal() override;
    void Refresh() { View().Refresh(*_questSystem); }
    void OnQuestClaimed(const QuestStaticModel& definition, bool isClaimed);
    void ShowClaimError();

    // Inject fills these pointers; they are null before it, and the controller doesn't own what
    // they point to.
    ResourcesEffectsService* _effectsService = nullptr;
    BinaryChoicePopupController* _errorPopup = nullptr;
    LoadingPopupController* _loading = nullptr;
    TavrinQuestSystem* _questSystem = nullptr;
};
} // namespace Quendel
