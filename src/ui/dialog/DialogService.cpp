/*
 * Passes lines and questions on to two popups and brings their events back to the caller. Awake
 * subscribes once, and each show only swaps the stored callbacks, so an event reaches whoever
 * showed last. Inject must have filled in both popups before Awake.
 */
#include "ui/dialog/DialogService.h"

#include "engine/objects/Container.h"
#include "ui/dialog/DialogPopup.h"
#include "ui/dialog/QuestionPopup.h"

namespace Quendel
{
void DialogService::Inject(Container& container)
{
    container.Fill(_dialogPopup, _questionPopup);
}

void DialogService::Awake()
{
    const auto pass = [this](Event<>& event, const Callback& callback) {
        // Refers to the member itself, so it is read when the event comes and finds the latest
        // callback.
        event.Call(this, [&callback] {
            if (const Callback current = callback) // a copy: it may show the next line
                current();
        });
    };
    pass(_dialogPopup->onLineDismissed, _onLineDismissed);
    pass(_questionPopup->onYes, _onYes);
    pass(_questionPopup->onNo, _onNo);
}

bool DialogService::IsVisible() const
{
    // The popup's own IsVisible turns true only when it has fully come, so the coming must be
    // asked for too.
    return _dialogPopup->IsVisible() || _dialogPopup->IsChangingVisibility();
}

bool DialogService::IsAsking() const
{
    return _questionPopup->IsVisible() || _questionPopup->IsChangingVisibility();
}

void DialogService::ShowDialog(const DialogData& line, Callback onLineDismissed)
{
    _onLineDismissed = std::move(onLineDismissed);
    _dialogPopup->ShowLine(line);
}

void DialogService::HideDialog(Callback onFinished)
{
    _dialogPopup->Hide(std::move(onFinished));
}

void DialogService::ShowQuestion(const QuestionData& question, Callback onYes, Callback onNo)
{
    _onYes = std::move(onYes);
    _onNo = std::move(onNo);
    _questionPopup->ShowQuestion(question);
}

void DialogService::HideQuestion(Callback onFinished)
{
    _questionPopup->Hide(std::move(onFinished));
}
} // namespace Quendel
