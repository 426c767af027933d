/*
 * Asks the player for a store review and remembers in the preferences whether they agreed.
 * AskForReview reloads that flag, checks that asking is possible, and shows a popup whose
 * confirmation saves the flag and opens the store page. Rejecting saves nothing, so a later call
 * may ask again.
 */
#include "campus/review/ReviewService.h"

#include "campus/tutorial/TutorialsService.h"
#include "core-runtime/kernel/KernelSettings.h"
#include "core-runtime/logging/Debug.h"
#include "engine/outside/support/Browser.h"
#include "engine/platform/Localization.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Settings.h"
#include "ui/popups/ChoicePopup.h"

namespace Quendel
{
void ReviewService::Inject(Container& container)
{
    _gameSettings = &container.Get<Settings>().Get<GameSettings>();
    container.Fill(_preferences, _texts, _browser, _popup, _tutorials);
}

void ReviewService::Load()
{
    // The flag is written as "True" or "False", hence the lower case for comparing; other text
    // counts as not reviewed. A missing key is stored as "False" at once.
    if (_preferences->HasKey(HAS_REVIEWED_KEY))
        _hasReviewed = ToLower(_preferences->GetString(HAS_REVIEWED_KEY)) == "true";
    else
        SaveHasReviewed(false);
}

void ReviewService::SaveHasReviewed(bool hasReviewed)
{
    _hasReviewed = hasReviewed;
    _preferences->SetString(HAS_REVIEWED_KEY, hasReviewed ? "True" : "False");
}

void ReviewService::AskForReview()
{
    Load();
    if (_hasReviewed)
        return Debug::Log("#Review# User has already reviewed the game. Ignoring review request.");
    if (_gameSettings->URL_GOOGLE_PLAY.empty() || _tutorials->IsAnyTutorialRunning())
        return;
    _popup->Show({.title = _texts->Get("UI_REVIEW_TITLE"),
        .message = _texts->Get("UI_REVIEW_DESCRIPTION"),
        .rejectText = _texts->Get("UI_REVIEW_REJECT"),
        .acceptText = _texts->Get("UI_REVIEW_ACCEPT"),
        .onConfirm = [this] { OnReviewAccepted(); }});
}

void ReviewService::OnReviewAccepted()
{
    // Agreeing is what counts: the flag is saved before the browser opens, whatever the player
    // does there.
    SaveHasReviewed(true);
    _browser->Open(_gameSettings->URL_GOOGLE_PLAY);
}
} // namespace Quendel
