/*
 * Lists the active quest groups as cards and carries a claim from the click to its reward effect.
 * Refresh hands the cards a callback to the controller, which opens the loading popup, asks the
 * quest system and gets the result in OnQuestClaimed. The cards are redrawn through onChanged, not
 * by the handler of the result.
 */
#include "screens/quests/QuestMenu.h"

#include "engine/canvas/ScrollView.h"
#include "game-data/EntryOr.h"
#include "game-data/currency/GemsController.h"
#include "screens/hud/ResourcesEffectsService.h"
#include "ui/UITools.h"
#include "ui/popups/BinaryChoicePopup.h"
#include "ui/popups/LoadingPopup.h"

namespace Quendel
{
const Registered<QuestMenu> questMenu;

void QuestMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("list", _list)("cards", _questPool)("noQuestText", _noQuestText);
}

void QuestMenu::PreShow()
{
    object.Services().Get<UISystem>().HideMainMenu();
    _list->SetVerticalPosition(1);
}

void QuestMenu::PreHide()
{
    object.Services().Get<UISystem>().ShowMainMenu();
}

void QuestMenu::PostHide()
{
    // The cards are kept through PreHide, so the list isn't emptied while the menu goes away.
    _questPool.ReturnAll();
}

void QuestMenu::Refresh(const TavrinQuestSystem& quests)
{
    const OnClaimClick onClaim = std::bind_front(&QuestMenuController::OnClaimQuestButtonClick, &Controller());
    // Without this the cards of the last refresh would stay among the new ones.
    _questPool.ReturnAll();
    for (const TavrinQuestSystem::ActiveGroup& group : quests.ActiveQuestsGroup())
        _questPool.Take().SetData(quests, group, onClaim);
    _list->object.SetActive(!quests.ActiveQuestsGroup().empty());
    _noQuestText->SetActive(quests.ActiveQuestsGroup().empty());
}

void QuestMenuController::Inject(Container& container)
{
    container.Fill(_effectsService, _errorPopup, _loading, _questSystem);
}

/// A claim changes the lists, and so does a construction that ends while they are open.
void QuestMenuController::SubscribeToEventsInternal()
{
    Listen(_questSystem->onChanged, this, &QuestMenuController::Refresh);
}

void QuestMenuController::OnClaimQuestButtonClick(const QuestController& quest)
{
    // A claimed quest loses its controller, so the callbacks don't hold quest itself: the id is
    // copied, and the definition is kept by reference and must outlive the answer.
    const auto onEnd = [this, &definition = quest.GetStaticModel()](
                           bool isClaimed) { OnQuestClaimed(definition, isClaimed); };
    _loading->Show([this, id = quest.GetDynamicModel().id, onEnd] { _questSystem->ClaimQuest(id, {this, onEnd}); });
}

void QuestMenuController::OnQuestClaimed(const QuestStaticModel& definition, bool isClaimed)
{
    // The error popup waits until the loading popup has closed.
    if (!isClaimed)
        return _loading->Close([this] { ShowClaimError(); });
    _loading->Close();
    // Only the first reward resource picks the effect; one that is neither gold nor gems shows
    // none.
    if (const std::string resource = EntryOr(definition.reward_resource, 0);
        resource == TavrinQuestSystem::GOLD_RESOURCE_ID)
    {
        _effectsService->ShowMoneyExplosion();
        _effectsService->RefreshMoneyAnimated(vec2(0));
    }
    else if (resource == GemsController::CurrencyType())
    {
        _effectsService->ShowGemsExplosion();
        _effectsService->RefreshGemsAnimated(vec2(0));
    }
}

void QuestMenuController::ShowClaimError()
{
    _errorPopup->Show({
        .title = UI::Translate(View(), "UI_CLAIM_QUEST_ERROR_TITLE"),
        .message = UI::Translate(View(), "UI_CLAIM_QUEST_ERROR"),
        .buttonText = UI::Translate(View(), "UI_CONTINUE"),
        .opensByItself = true,
    });
}
} // namespace Quendel
