#pragma once

#include "engine/objects/Event.h"
#include "ui/dialog/SpeakerPopup.h"

namespace Quendel
{
class TavrinButton;

/// A question with two answers.
class QuestionPopup : public SpeakerPopup
{
public:
    // The question stays on the screen.
    Event<> onYes;
    Event<> onNo;

    void ShowQuestion(const QuestionData& question);

private:
    void Describe(Fields& fields) override;
    void Install(Container& container) override { container.BindInstance(*this); }
    void Awake() override;
    void Answer(Event<>& answer);

    Ref<Text> _questionLabel;
    Ref<Text> _yesLabel;
    Ref<Text> _noLabel;
    Ref<TavrinButton> _yesButton;
    Ref<TavrinButton> _noButton;
};
} // namespace Quendel
