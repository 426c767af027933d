/*
 * Lets a lesson change menus, ask about them and find controls on them. A step class names its
 * settings in Describe if it has some, takes the systems it needs from the container in Inject and
 * does its work in Do. Do uses the injected pointers unchecked, so injection has to come first.
 * Two steps answer a question by sending one of two events. The NameButton steps write the name of
 * a button to a graph value, and ForcePressButton reads its own button's name from such a value,
 * so one step can find a button for a later one to press.
 */
#include "campus/competitions/CompetitionSystem.h"
#include "engine/canvas/ScrollView.h"
#include "engine/objects/Scenes.h"
#include "screens/build/BuildMenu.h"
#include "screens/competitions/CompetitionAssignPeopleMenu.h"
#include "screens/competitions/CompetitionsMenu.h"
#include "screens/draft/DraftSubMenu.h"
#include "screens/hud/TavrinHeader.h"
#include "screens/hud/TavrinMainMenu.h"
#include "screens/popups/GemsPurchasePopup.h"
#include "screens/rector/BannerMenu.h"
#include "screens/rector/RectorMenu.h"
#include "screens/schedule/ScheduleMenu.h"
#include "screens/teachers/TeachersMenu.h"
#include "screens/teachers/TeachersSubMenu.h"
#include "screens/tutorial/TutorialAction.h"
#include "screens/zone/GenericZoneMenu.h"
#include "screens/zone/ZoneMenuWidgets.h"
#include "ui/UIExtensions.h"
#include "ui/buttons/TabulationButton.h"
#include "ui/shell/TavrinUISystem.h"

#include <cmath>

// What a lesson does with the screens: it clears them, opens and closes them, and finds its way on them.
namespace Quendel
{
namespace
{
// Used for the header's panels and the main menu's alike, so that both change at the same pace
// when a lesson shows them together.
constexpr float PANEL_FADE_SECONDS = 0.2f;

// A step that is a single call without settings needs no class: the type and its method are
// template arguments, and the step's name is passed as a string.
const RegisteredStep<TutorialCall<TavrinHeader, &TavrinHeader::Hide>> hideHeader("HideHeader");

// Shows the header as a whole, then sets each side panel to its flag. The flags are passed on when
// they are false too, so the step also settles the state of a panel that the lesson doesn't want.
class ShowHeader : public TutorialAction
{
    void Describe(Fields& fields) override
    {
        fields("showLeftPanel", _showLeftPanel)("showRightPanel", _showRightPanel);
    }
    void Inject(Container& container) override { container.Fill(_header); }
    void Do() override
    {
        _header->Show();
        _header->ShowLeftPanel(_showLeftPanel, PANEL_FADE_SECONDS);
        _header->ShowRightPanel(_showRightPanel, PANEL_FADE_SECONDS);
    }

    TavrinHeader* _header = nullptr;
    // Both flags start as true: a panel has to be switched off explicitly.
    bool _showLeftPanel = true;
    bool _showRightPanel = true;
};
const RegisteredStep<ShowHeader> showHeader;

// Goes through the UI system and not through the menu itself, just as ShowMainMenu does for the
// way back.
class HideMainMenu : public TutorialAction
{
    void Inject(Container& container) override { container.Fill(_uiSystem); }
    void Do() override { _uiSystem->HideMainMenu(); }

    TavrinUISystem* _uiSystem = nullptr;
};
const RegisteredStep<HideMainMenu> hideMainMenu;

/// With just those of its panels that the lesson needs.
class ShowMainMenu : public TutorialAction
{
    void Describe(Fields& fields) override
    {
        // The setting's name is made from the panel's: "QuestsPanel" becomes "showQuestsPanel".
        // The loop binds by reference, so the field refers to the flag inside the map and not to a
        // copy that Do would never see.
        for (auto& [panel, isShown] : _panels)
            fields("show" + panel, isShown);
    }
    void Inject(Container& container) override { container.Fill(_mainMenu, _uiSystem); }
    void Do() override
    {
        // The menu comes first, then each panel gets its flag, whether true or false. What an
        // earlier step had chosen for the panels is therefore replaced as a whole and not added
        // to.
        _uiSystem->ShowMainMenu();
        for (const auto& [panel, isShown] : _panels)
            _mainMenu->ShowPanel(panel, isShown, PANEL_FADE_SECONDS);
    }

    TavrinMainMenu* _mainMenu = nullptr;
    TavrinUISystem* _uiSystem = nullptr;
    // Each key has two uses: with "show" before it, it is the setting's name in the lesson, and
    // alone it is what ShowPanel gets. Changing a key changes both.
    std::map<std::string, bool> _panels{{"SchedulePanel", true}, {"TopRightPanel", true}, {"ProfitsPanel", true},
        {"BoosterPanel", true}, {"BottomLeftPanel", true}, {"BottomRightPanel", true}, {"SettingsPanel", true},
        {"QuestsPanel", true}, {"ShopButtonsPanel", true}};
};
const RegisteredStep<ShowMainMenu> showMainMenu;

// Acts on whichever menu is on top when the step runs, while ForceClose below is bound to one
// controller.
const RegisteredStep<TutorialCall<TavrinUISystem, &TavrinUISystem::HideTopMostMenu>> hideTopMenu("HideTopMenu");

// Calls the controller's Show directly, so the lesson needs no button on the screen to get there.
const RegisteredStep<TutorialCall<RectorMenuController, &RectorMenuController::Show>> openRector("ForceOpenRectorMenu");
const RegisteredStep<TutorialCall<BannerMenuController, &BannerMenuController::Show>> openBanner("ForceOpenBannerMenu");

/// Hides the controller's menu. One that is closed, or under another, is left alone.
template <class Controller>
class ForceClose : public TutorialAction
{
    void Inject(Container& container) override { container.Fill(_controller, _uiSystem); }
    void Do() override
    {
        // The UI system is asked first, and HideMenu runs only if it agrees. A lesson can
        // therefore use this step without knowing whether the player has already closed the menu.
        if (_uiSystem->CanHide(_controller->View()))
            _controller->HideMenu();
    }

    Controller* _controller = nullptr;
    TavrinUISystem* _uiSystem = nullptr;
};
// One template serves all four menus. Another controller can be added here if it has a View() that
// CanHide accepts and a HideMenu().
const RegisteredStep<ForceClose<BuildMenuController>> closeBuildMenu("ForceCloseBuildMenu");
const RegisteredStep<ForceClose<GemsPurchasePopupController>> closeGemsPopup("ForceCloseGemsPurchasePopup");
const RegisteredStep<ForceClose<TeachersMenuController>> closeTeachersMenu("ForceCloseTeachersMenu");
const RegisteredStep<ForceClose<GenericZoneMenuController>> closeZoneMenu("ForceCloseZoneMenu");

// Looks at the view once, when the step runs, and sends exactly one of the two events. It doesn't
// wait for the menu to open or close.
class IsScheduleMenuOpened : public TutorialAction
{
    void Describe(Fields& fields) override { fields("yesEvent", _yesEvent)("noEvent", _noEvent); }
    void Inject(Container& container) override { container.Fill(_scheduleMenu); }
    void Do() override { Send(_scheduleMenu->View().IsVisible() ? _yesEvent : _noEvent); }

    ScheduleMenuController* _scheduleMenu = nullptr;
    std::string _yesEvent;
    std::string _noEvent;
};
const RegisteredStep<IsScheduleMenuOpened> isScheduleMenuOpened;

/// Turns the open contests to the one for a beginner.
class ShowFirstContest : public TutorialAction
{
    void Inject(Container& container) override { container.Fill(_competitions, _competitionsMenu); }
    void Do() override
    {
        // Without such a contest the selection stays as it was, and the lesson gets no sign of it
        // from this step.
        if (const CompetitionController* contest = _competitions->FindFirstContest())
            _competitionsMenu->View().CurrentCompetitions().SelectCompetition(*contest);
    }

    CompetitionSystem* _competitions = nullptr;
    CompetitionsMenuController* _competitionsMenu = nullptr;
};
const RegisteredStep<ShowFirstContest> showFirstContest;

/// Whether the open entry to a contest has a graduate in each place, and what it costs.
class IsContestReady : public TutorialAction
{
    void Describe(Fields& fields) override { fields("yesEvent", _yesEvent)("noEvent", _noEvent)("cost", _cost); }
    void Inject(Container& container) override { container.Fill(_entryMenu); }
    void Do() override
    {
        // The cost is written before the event is sent, so that a step which the event starts can
        // already read it. It is rounded up to a whole number: 120.25 becomes 121. If no contest
        // is chosen, the graph value keeps what it had.
        if (const CompetitionController* contest = _entryMenu->Competition())
            Write(_cost, static_cast<int>(std::ceil(contest->Model().cost)));
        // Sent with or without a contest, so that the lesson goes on in either case.
        Send(_entryMenu->CompetitionCanStart() ? _yesEvent : _noEvent);
    }

    CompetitionAssignPeopleMenuController* _entryMenu = nullptr;
    std::string _yesEvent;
    std::string _noEvent;
    GraphValue<int> _cost;
};
const RegisteredStep<IsContestReady> isContestReady;

/// Brings a row of a list into its middle.
class ScrollToRow : public TutorialAction
{
    void Describe(Fields& fields) override { fields("ElementName", _elementName); }
    void Inject(Container& container) override { container.Fill(_scenes); }
    void Do() override
    {
        // The name may belong to anything inside a list, since the scroll view is searched for
        // upwards from it. If there is no such object, or no scroll view above it, nothing moves.
        GameObject* row = _scenes->Root().FindNamed(_elementName);
        if (auto* list = row ? row->FindAbove<ScrollView>() : nullptr)
            UIExtensions::ScrollToCenter(*list, row->Get<RectTransform>());
    }

    Scenes* _scenes = nullptr;
    // A fixed string, not a graph value. A button renamed by a NameButton step can still be found
    // if the lesson gives the same new name here.
    std::string _elementName;
};
const RegisteredStep<ScrollToRow> scrollToRow;

/// As if the player had tapped it. Nothing happens if there is no such button.
class ForcePressButton : public TutorialAction
{
    void Describe(Fields& fields) override { fields("buttonName", _buttonName); }
    void Inject(Container& container) override { container.Fill(_scenes); }
    void Do() override
    {
        // The name is read when the step runs, so it can be one that a NameButton step has written
        // shortly before.
        GameObject* found = _scenes->Root().FindNamed(Read(_buttonName));
        if (!found)
            return;
        // A tab is tried first and answers to Selected. If an object has both components, its
        // onClick is not called by this step.
        if (auto* tab = found->Find<TabulationButton>())
            tab->Selected();
        else if (auto* button = found->Find<TavrinButton>())
            button->onClick();
    }

    Scenes* _scenes = nullptr;
    GraphValue<std::string> _buttonName;
};
const RegisteredStep<ForcePressButton> forcePressButton;

/// Finds a button among others like it, and gives it a name by which the next steps know it.
class NameButton : public TutorialAction
{
protected:
    // Protected, so that a derived step can call it and add settings of its own.
    void Describe(Fields& fields) override
    {
        fields("buttonNameOutput", _buttonNameOutput)("renameButton", _renameButton)("buttonNewName", _buttonNewName);
    }

private:
    // The one thing a derived step must supply. Null means that there is no such button now.
    virtual TavrinButton* FindButton() = 0;

    // Final, so that the order of finding, renaming and writing holds for each derived step.
    void Do() final
    {
        TavrinButton* button = FindButton();
        // Nothing is written in this case: the output keeps its earlier value.
        if (!button)
            return;
        // This renames the object itself, so a later search by its former name no longer finds
        // this button.
        if (_renameButton)
            button->object.name = _buttonNewName;
        // Written after the renaming, so it is the name that a search will find: with renameButton
        // set and "First" as the new name, the output is "First". Otherwise it is the name the
        // object already had.
        Write(_buttonNameOutput, button->object.name);
    }

    GraphValue<std::string> _buttonNameOutput;
    bool _renameButton = false;
    std::string _buttonNewName;
};

/// That of a zone or thing in the open zone menu.
class FindZoneUpgradeElement : public NameButton
{
    void Describe(Fields& fields) override
    {
        // Without this call the step would lose the three settings that Do in the base class
        // relies on.
        NameButton::Describe(fields);
        fields("zoneId", _zoneId);
    }
    void Inject(Container& container) override { container.Fill(_zoneMenuController); }
    TavrinButton* FindButton() override
    {
        return _zoneMenuController->View().Tiles().FindZoneUpgradeElement(Read(_zoneId));
    }

    GenericZoneMenuController* _zoneMenuController = nullptr;
    GraphValue<std::string> _zoneId;
};
const RegisteredStep<FindZoneUpgradeElement> findZoneUpgradeElement;

// Has no settings beyond those of NameButton, so it inherits Describe unchanged. The submenu
// decides which teacher comes first.
class GetFirstUnassignedTeacherListElement : public NameButton
{
    void Inject(Container& container) override { container.Fill(_teachersMenuController); }
    TavrinButton* FindButton() override
    {
        return _teachersMenuController->View().teacherSubmenu->GetFirstUnassignedTeacherListElement();
    }

    TeachersMenuController* _teachersMenuController = nullptr;
};
const RegisteredStep<GetFirstUnassignedTeacherListElement> getFirstUnassignedTeacherListElement;

/// A frame around the first candidate's card.
class EnableTeacherWidgetTutorialFx : public TutorialAction
{
    void Describe(Fields& fields) override { fields("enable", _enable); }
    void Inject(Container& container) override { container.Fill(_teachersMenuController); }
    void Do() override
    {
        // The card is looked up anew on each run and not remembered between switching the frame on
        // and off.
        const auto* card = _teachersMenuController->View().draftZoneSubmenu->GetFirstAvailableTeacherDraftWidget();
        // There may be no candidate, or a card without a frame. The step then does nothing.
        if (card && card->tutorialFx)
            card->tutorialFx->SetActive(_enable);
    }

    TeachersMenuController* _teachersMenuController = nullptr;
    bool _enable = false;
};
const RegisteredStep<EnableTeacherWidgetTutorialFx> enableTeacherWidgetTutorialFx;
} // namespace
} // namespace Quendel
