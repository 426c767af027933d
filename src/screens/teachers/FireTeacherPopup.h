#pragma once

#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class BinaryChoicePopupController;
class FireTeacherPopupController;
class GameStaticModel;
class LoadingPopupController;
class TeacherController;
class WorkersSystem;

/// Asks whether a teacher who was won in a spin shall be exchanged for tokens.
class FireTeacherPopup : public MenuView<FireTeacherPopupController>
{
public:
    void SetData(int tokens);

private:
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;

    Ref<Text> _tokensLabel;
    Ref<TavrinButton> _fireButton;
};

class FireTeacherPopupController : public MenuController<FireTeacherPopup>
{
public:
    /// With this popup for a teacher of a spin, and with a plain question for any other. `onFired` runs when the
    /// teacher has left and the question has closed.
    void AskToFire(TeacherController& teacher, std::function<void()> onFired);
    /// Only for a teacher of a spin.
    void ShowMenu(TeacherController& teacher, std::function<void()> onFired = nullptr);
    int TokensFor(const TeacherController& teacher) const;

    void OnFireButtonClick();

private:
    void Inject(Container& container) override;
    void InitializeInternal() override;
    void DisposeInternal() override { _awaitedExchangeId.clear(); }
    void OnFireTeacherSuccess();
    void OnFireTeacherError();

    BinaryChoicePopupController* _question = nullptr;
    GameStaticModel* _staticModel = nullptr;
    LoadingPopupController* _loading = nullptr;
    WorkersSystem* _workersSystem = nullptr;

    Ref<TeacherController> _teacher;
    std::function<void()> _onFired;
    std::string _awaitedExchangeId; // while the server is asked
};
} // namespace Quendel
