#pragma once

#include "engine/data/Math.h"
#include "engine/objects/Service.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Quendel
{
class DialogPopup;
class QuestionPopup;

/// Who speaks. The name stands under "CH_TUTORIAL_NAME" in the sheet of the line.
enum class eDialogCharacterType
{
    TUTORIAL,
};

inline std::vector<std::string_view> Names(eDialogCharacterType)
{
    return {"TUTORIAL"};
}

/// Of the dean: glad, explaining, raising a finger, surprised, thoughtful, proud.
enum class eDialogFaceType
{
    FACE_1,
    FACE_2,
    FACE_3,
    FACE_4,
    FACE_5,
    FACE_6,
};

inline std::vector<std::string_view> Names(eDialogFaceType)
{
    return {"FACE_1", "FACE_2", "FACE_3", "FACE_4", "FACE_5", "FACE_6"};
}

/// One line that a character says.
struct DialogData
{
    std::string messageKey;
    std::string sheet;
    std::string format; // stands for the line's "{0}", unless it is empty
    bool showRenderTexture = false; // the speaker's picture
    vec2 renderTextureOffset{0};
    bool isVeiled = true; // all behind it is dimmed
    eDialogCharacterType characterType = eDialogCharacterType::TUTORIAL;
    eDialogFaceType faceType = eDialogFaceType::FACE_1;
};

struct QuestionData : DialogData
{
    std::string noKey;
    std::string yesKey;
};

/// Lets a character speak one line at a time, or ask a question. Both stay until the caller hides them, and a new line
/// or question replaces the one before it.
class DialogService : public Service
{
public:
    using Callback = std::function<void()>;

    /// A line is on the screen, or comes or goes. Questions don't count.
    bool IsVisible() const;
    /// The same for a question.
    bool IsAsking() const;

    void ShowDialog(const DialogData& line, Callback onLineDismissed);
    void HideDialog(Callback onFinished = nullptr);
    void ShowQuestion(const QuestionData& question, Callback onYes, Callback onNo);
    void HideQuestion(Callback onFinished = nullptr);

private:
    void Inject(Container& container) override;
    void Awake() override;

    DialogPopup* _dialogPopup = nullptr;
    QuestionPopup* _questionPopup = nullptr;
    Callback _onLineDismissed;
    Callback _onYes;
    Callback _onNo;
};
} // namespace Quendel
