/*
 * Types a line out letter by letter and decides what a tap means. ShowLine hands SpeakerPopup two
 * steps: SetMessage fills in the text unseen, and Type reveals it once the popup takes taps. From
 * then on OnBackgroundClicked goes by two tweens: while _typing lives a tap completes it, while
 * _unread lives taps are dropped, and with neither the line is dismissed.
 */
#include "ui/dialog/DialogPopup.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasTweens.h"
#include "engine/canvas/FilteredInputModule.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Input.h"
#include "engine/platform/Localization.h"
#include "ui/UIAnimations.h"
#include "ui/UITools.h"

namespace Quendel
{
namespace
{
const Registered<DialogPopup> dialogPopup;

constexpr float belowItsPlace = -208;
constexpr float secondsToHurry = 0.25f; // of a tap that was meant for the last letters
} // namespace

void DialogPopup::Describe(Fields& fields)
{
    SpeakerPopup::Describe(fields);
    fields("charactersPerSecond", _charactersPerSecond)("dialogBackgroundButton", _dialogBackgroundButton);
    fields("messageLabel", _messageLabel)("veil", _veil)("finishedMark", _finishedMark);
}

void DialogPopup::Install(Container& container)
{
    container.BindInstance(*this);
    container.Bind<DialogService>();
}

void DialogPopup::Awake()
{
    _dialogBackgroundButton->onClick.Call(this, &DialogPopup::OnBackgroundClicked);
}

void DialogPopup::Update(float)
{
    const Input& input = object.Services().Get<Input>();
    if (input.WasPressed(Key::Enter) || input.ThisFrame().text == " ")
        OnBackgroundClicked();
}

void DialogPopup::ShowLine(const DialogData& line)
{
    // The line is captured by copy, as SetMessage runs later in the sequence, when the caller's
    // own may be gone.
    Show(line, [=, this] { SetMessage(line); }, [this] { Type(); });
}

Tween DialogPopup::LineAppears()
{
    return UIAnimations::AppearVertical(*_lineContainer, belowItsPlace, 0);
}

Tween DialogPopup::LineDisappears()
{
    return UIAnimations::DisappearVertical(*_lineContainer, 0, belowItsPlace);
}

void DialogPopup::SetMessage(const DialogData& line)
{
    const std::string message = Translate(line.messageKey, line);
    // Typing left from the line before would go on revealing letters of this one.
    _typing.Kill();
    _messageLabel->visibleCharacters = 0;
    _finishedMark->SetActive(false);
    _veil->SetActive(line.isVeiled);
    _messageLabel->SetText(line.format.empty() ? message : FormatText(message, line.format));
}

void DialogPopup::Type()
{
    const int count = _messageLabel->CharacterCount();
    // At 45 characters a second, 90 characters take 2 seconds.
    const float seconds = static_cast<float>(count) / static_cast<float>(_charactersPerSecond);
    _typing = UI::Sequence(*this)
                  .Append(TweenVisibleCharacters(*_messageLabel, count, seconds))
                  .AppendInterval(secondsToHurry)
                  .OnComplete([this] { _finishedMark->SetActive(true); });
}

void DialogPopup::OnBackgroundClicked()
{
    if (IsChangingVisibility() || _unread)
        return;
    if (!_typing)
        return onLineDismissed();
    _typing.Complete();
    // An empty wait used as a clock: it ends by itself, and till then the second tap of a double
    // click does nothing.
    _unread = UI::Sequence(*this).AppendInterval(FilteredInputModule::slowestDoubleClick);
}
} // namespace Quendel
