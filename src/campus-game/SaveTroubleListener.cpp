/*
 * Brings news of a lost save or a failed one to the player in a popup that names the file. Both
 * signals lead to Tell, which holds the news back until the game is playing and no scene is
 * changing.
 */
#include "campus-game/GameSystem.h"
#include "core-runtime/kernel/Kernel.h"
#include "engine/platform/Localization.h"
#include "engine/time/Routine.h"
#include "game-data/save/SaveService.h"
#include "ui/UITools.h"
#include "ui/popups/BinaryChoicePopup.h"

namespace Quendel
{
namespace
{
/// Tells the player, once each, that their campus could not be brought back, and that it can't be saved.
class SaveTroubleListener : public Wiring<Component>
{
    void Awake() override
    {
        SaveService& save = Get<SaveService>();
        save.onSaveLost.Call(this,
            [this](const std::string& oldFile) { Run(Tell("UI_SAVE_LOST_TITLE", "UI_SAVE_LOST_MESSAGE", oldFile)); });
        save.onSaveFailed.Call(this, [this](const std::string& file) {
            // The exchange raises the flag and returns its old value, so the first failure is told
            // and later ones stay silent for as long as this component lives.
            if (!std::exchange(_hasFailed, true))
                Run(Tell("UI_SAVE_FAILED_TITLE", "UI_SAVE_FAILED_MESSAGE", file));
        });
    }

    // The strings are taken by value because the routine outlives the call that started it;
    // references could dangle after the first wait.
    Routine Tell(std::string title, std::string message, std::string file)
    {
        while (!Get<GameSystem>().IsPlaying() || Get<Kernel>().ChangingMainScene())
            co_await NextFrame();
        co_await Get<BinaryChoicePopupController>().ShowInTurn({
            .title = UI::Translate(*this, title),
            .message = FormatText(UI::Translate(*this, message), file),
            .buttonText = UI::Translate(*this, "UI_OK"),
        });
    }

    bool _hasFailed = false;
};

const Registered<SaveTroubleListener> saveTroubleListener;
} // namespace
} // namespace Quendel
