#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/time/Tweens.h"
#include "ui/dialog/DialogService.h"

namespace Quendel
{
class Text;

/// One who speaks. Each face is a part `pose`.
class DialogCharacter : public UIComponent
{
public:
    eDialogCharacterType Type() const { return _type; }
    void Show(eDialogFaceType face);

private:
    void Describe(Fields& fields) override;

    eDialogCharacterType _type = eDialogCharacterType::TUTORIAL;
    std::vector<Ref<GameObject>> _poses;
};

/// What the popups of a line and of a question share: how they come, change and go, and who speaks. They are no menus:
/// they lie over all of those, and only who has shown one hides it.
class SpeakerPopup : public UIComponent
{
public:
    /// From the end of its show to the end of its hide.
    bool IsVisible() const { return _isVisible; }
    /// It comes, goes or changes its line, and takes no taps.
    bool IsChangingVisibility() const { return _isChangingVisibility; }

    /// A show that begins meanwhile takes its place, and then nobody hears of the end.
    void Hide(std::function<void()> onFinished);

protected:
    /// Who overrides it calls it too.
    void Describe(Fields& fields) override;

    /// `setTexts` gives the panel its size while nobody sees the texts yet, and `showTexts` shows them.
    void Show(const DialogData& line, std::function<void()> setTexts, std::function<void()> showTexts);
    std::string Translate(const std::string& key, const DialogData& line);

    Ref<CanvasGroup> _lineContainer; // what fades between two lines

private:
    // For a line that comes after the rest of the popup and goes before it.
    virtual Tween LineAppears() { return {}; }
    virtual Tween LineDisappears() { return {}; }

    Tween Begin();
    void ShowSpeaker(const DialogData& line, float delay = 0);

    Ref<CanvasGroup> _backgroundContainer;
    Ref<CanvasGroup> _picture;
    std::vector<Ref<DialogCharacter>> _characters;
    Ref<Text> _nameLabel;

    Tween _showSequence;
    bool _isVisible = false;
    bool _isChangingVisibility = false;
    bool _isHiding = false;
};
} // namespace Quendel
