/*
 * Lets a teacher go in one of two ways. One whose model has an exchange id gets this popup with a
 * token price, and the exchange runs behind the loading popup until WorkersSystem reports success
 * or failure; any other gets a plain question and is fired on confirmation. The awaited id ties
 * the click to the later event, and `_onFired` carries the caller's next step through to success.
 */
#include "screens/teachers/FireTeacherPopup.h"

#include "campus/city/TavrinConfiguration.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/WorkersSystem.h"
#include "engine/canvas/Text.h"
#include "ui/UITools.h"
#include "ui/popups/BinaryChoicePopup.h"
#include "ui/popups/LoadingPopup.h"

namespace Quendel
{
const Registered<FireTeacherPopup> fireTeacherPopup;

void FireTeacherPopup::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("exchangeTokensLabel", _tokensLabel)("exchangeButton", _fireButton);
}

void FireTeacherPopup::SubscribeToEventsInternal()
{
    Listen(_fireButton->onClick, &Controller(), &FireTeacherPopupController::OnFireButtonClick);
}

void FireTeacherPopup::SetData(int tokens)
{
    _tokensLabel->SetText("x" + std::to_string(tokens));
}

void FireTeacherPopupController::Inject(Container& container)
{
    container.Fill(_question, _staticModel, _loading, _workersSystem);
}

void FireTeacherPopupController::InitializeInternal()
{
    // Wraps a reaction so that it runs only for the exchange started here: while "a" is awaited,
    // an event for "b" is passed over. The id is cleared before the reaction, so a repeated event
    // for "a" does not react twice.
    const auto ifAwaited = [this](auto react) {
        return [this, react](const std::string& exchangeId) {
            if (exchangeId != _awaitedExchangeId)
                return;
            _awaitedExchangeId.clear();
            (this->*react)();
        };
    };
    _workersSystem->onTeacherExchanged.Call(this, ifAwaited(&FireTeacherPopupController::OnFireTeacherSuccess));
    _workersSystem->onTeacherExchangedFail.Call(this, ifAwaited(&FireTeacherPopupController::OnFireTeacherError));
}

int FireTeacherPopupController::TokensFor(const TeacherController& teacher) const
{
    return _staticModel->Require<TavrinConfigurationStaticModel>("config").GetFireTeacherTokens(teacher.Rarity());
}

void FireTeacherPopupController::AskToFire(TeacherController& teacher, std::function<void()> onFired)
{
    if (teacher.Model().HasExangeId())
        return ShowMenu(teacher, std::move(onFired));
    // The lambda holds a Ref and tests it, because the teacher may be gone when the person
    // confirms. `onFired` runs in either case and must hold a callable, since an empty
    // std::function throws when called.
    const auto fire = [this, leaving = Ref<TeacherController>(&teacher), onFired] {
        if (leaving)
            _workersSystem->FireTeacher(*leaving);
        onFired();
    };
    _question->Show({
        .title = UI::Translate(View(), "UI_FIRE_TEACHER"),
        .message = UI::Translate(View(), "UI_FIRE_TEACHER_CONFIRM"),
        .buttonText = UI::Translate(View(), "UI_FIRE"),
        .onConfirm = fire,
    });
}

void FireTeacherPopupController::ShowMenu(TeacherController& teacher, std::function<void()> onFired)
{
    _teacher = &teacher;
    _onFired = std::move(onFired);
    View().SetData(TokensFor(teacher));
    MenuControllerBase::ShowMenu();
}

void FireTeacherPopupController::OnFireButtonClick()
{
    _loading->Show([this] {
        if (!_teacher) // an earlier try has got through after all
            return OnFireTeacherSuccess();
        // Set before the call, or an answer raised inside FireTeacher would find no matching id
        // and leave the loading popup open.
        _awaitedExchangeId = _teacher->Model().exchangeId;
        _workersSystem->FireTeacher(*_teacher);
    });
}

void FireTeacherPopupController::OnFireTeacherSuccess()
{
    _loading->Close([this] { HideMenu().OnComplete(_onFired); });
}

void FireTeacherPopupController::OnFireTeacherError()
{
    // Read before the loading popup closes, so the message tells how things stood at the failure.
    // This popup stays open and keeps its teacher, so the button can be tried again.
    const bool isUnanswered = _teacher && _workersSystem->IsExchangeUnanswered(*_teacher);
    _loading->Close([this, isUnanswered] {
        _question->Show({
            .title = UI::Translate(View(), "UI_CONNECTION_ERROR_TITLE"),
            .message = UI::Translate(View(), isUnanswered ? "UI_EXCHANGE_UNANSWERED" : "UI_CONNECTION_ERROR"),
            .buttonText = UI::Translate(View(), "UI_RETURN"),
            .opensByItself = true,
        });
    });
}
} // namespace Quendel
