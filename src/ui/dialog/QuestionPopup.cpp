/*
 * Shows a question with two answer buttons and passes on the chosen one. ShowQuestion gives
 * SpeakerPopup one step that fills in the texts and one that reveals them; Answer drops taps while
 * the popup comes, changes or goes, and an answer by itself hides nothing.
 */
#include "ui/dialog/QuestionPopup.h"

#include "engine/canvas/Text.h"
#include "ui/buttons/TavrinButton.h"

namespace Quendel
{
namespace
{
const Registered<QuestionPopup> questionPopup;
} // namespace

void QuestionPopup::Describe(Fields& fields)
{
    SpeakerPopup::Describe(fields);
    fields("questionLabel", _questionLabel)("yesLabel", _yesLabel)("noLabel", _noLabel);
    fields("yesButton", _yesButton)("noButton", _noButton);
}

void QuestionPopup::Awake()
{
    _yesButton->onClick.Call(this, [this] { Answer(onYes); });
    _noButton->onClick.Call(this, [this] { Answer(onNo); });
}

void QuestionPopup::ShowQuestion(const QuestionData& question)
{
    // Holds a copy of the question, as it runs later in the sequence, when the caller's own may be
    // gone.
    const auto setTexts = [=, this] {
        const auto set = [&](Text& label, const std::string& key) {
            label.SetText(Translate(key, question));
            label.visibleCharacters = 0;
        };
        set(*_questionLabel, question.messageKey);
        set(*_yesLabel, question.yesKey);
        set(*_noLabel, question.noKey);
    };
    const auto showTexts = [this] {
        // INT_MAX lifts the limit, whatever the length of the text.
        for (Text* label : {&*_questionLabel, &*_yesLabel, &*_noLabel})
            label->visibleCharacters = INT_MAX;
    };
    Show(question, setTexts, showTexts);
}

void QuestionPopup::Answer(Event<>& answer)
{
    if (!IsChangingVisibility())
        answer();
}
} // namespace Quendel
