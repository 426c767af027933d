/*
 * Runs the coming, changing and going of a popup as one sequence, and shows the speaker in it.
 * Show and Hide both start with Begin, which kills the sequence before, so the newest request wins
 * and the remaining steps of the older one don't run. _isVisible and _isHiding decide whether a
 * show only swaps the line or brings in the whole popup. The derived popup supplies the text steps
 * and, if it likes, motions for its line.
 */
#include "ui/dialog/SpeakerPopup.h"

#include "engine/canvas/CanvasTweens.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Localization.h"
#include "ui/UIAnimations.h"
#include "ui/UITools.h"

namespace Quendel
{
namespace
{
const Registered<DialogCharacter> dialogCharacter;

constexpr float startY = -100;
} // namespace

void DialogCharacter::Describe(Fields& fields)
{
    fields("type", _type)("pose", _poses);
}

void DialogCharacter::Show(eDialogFaceType face)
{
    // The place in the list is the face: FACE_3 is 2 and turns on the third pose alone. So the
    // poses must stand in the order of the enum.
    for (size_t i = 0; i < _poses.size(); ++i)
        _poses[i]->SetActive(i == static_cast<size_t>(face));
}

void SpeakerPopup::Describe(Fields& fields)
{
    fields("backgroundContainer", _backgroundContainer)("lineContainer", _lineContainer);
    fields("picture", _picture)("character", _characters)("nameLabel", _nameLabel);
}

std::string SpeakerPopup::Translate(const std::string& key, const DialogData& line)
{
    return object.Services().Get<Localization>().Get(key, line.sheet);
}

Tween SpeakerPopup::Begin()
{
    _showSequence.Kill();
    _isChangingVisibility = true; // at once: a second tap may come in this frame
    return _showSequence = UI::Sequence(*this);
}

void SpeakerPopup::Show(const DialogData& line, std::function<void()> setTexts, std::function<void()> showTexts)
{
    const Tween sequence = Begin();
    // _isVisible stays true until a hide has ended, so _isHiding is needed to tell a popup that is
    // leaving; that one must come in anew.
    if (_isVisible && !_isHiding)
    {
        sequence.Append(UIAnimations::FadeOut(*_lineContainer))
            .AppendCallback([=, this] {
                // Already between the two fades, so taps count while the new line fades in.
                _isChangingVisibility = false;
                ShowSpeaker(line);
                setTexts();
                showTexts();
            })
            .Append(UIAnimations::FadeIn(*_lineContainer));
        return;
    }
    const Tween lineAppears = LineAppears();
    sequence
        .AppendCallback([=, this, comesLater = bool(lineAppears)] {
            _isHiding = false;
            object.SetActive(true);
            _lineContainer->object.SetActive(true);
            // A line without a motion of its own must be opaque from the start, as nothing would
            // fade it in later.
            _lineContainer->alpha = comesLater ? 0 : 1;
            _picture->alpha = 0;
            _picture->rect.SetAnchoredPosition(line.renderTextureOffset);
            ShowSpeaker(line, comesLater ? 2 * UIAnimations::usualDuration : 0); // he stands behind the line
            setTexts();
        })
        .Append(UIAnimations::AppearVertical(*_backgroundContainer, startY, 0))
        .AppendInterval(UIAnimations::usualDuration)
        .Append(lineAppears)
        .AppendCallback([=, this] {
            _isChangingVisibility = false;
            _isVisible = true;
            showTexts();
        });
}

void SpeakerPopup::Hide(std::function<void()> onFinished)
{
    Begin()
        .AppendCallback([this] {
            _isHiding = true;
            // A fade-in still waiting out its delay would bring the picture back during the hide.
            UI::TweensOf(*this).Kill(&*_picture);
            TweenAlpha(*_picture, 0, UIAnimations::usualDuration);
        })
        .Append(LineDisappears())
        .Append(UIAnimations::DisappearVertical(*_backgroundContainer, 0, startY))
        .AppendCallback([=, this] {
            // State and object are settled before the callback, so that it may show the popup
            // again.
            _isHiding = _isChangingVisibility = _isVisible = false;
            object.SetActive(false);
            if (onFinished)
                onFinished();
        });
}

void SpeakerPopup::ShowSpeaker(const DialogData& line, float delay)
{
    _nameLabel->SetText(Translate("CH_" + std::string(NameOf(line.characterType)) + "_NAME", line));
    for (DialogCharacter* character : _characters)
    {
        character->object.SetActive(character->Type() == line.characterType);
        character->Show(line.faceType);
    }
    _picture->object.SetActive(line.showRenderTexture);
    Tweens& tweens = UI::TweensOf(*this);
    tweens.Kill(&*_picture);
    tweens.Kill(&_picture->rect);
    TweenAlpha(*_picture, 1, UIAnimations::usualDuration).SetDelay(delay);
    TweenAnchoredPosition(_picture->rect, line.renderTextureOffset, UIAnimations::usualDuration);
}
} // namespace Quendel
