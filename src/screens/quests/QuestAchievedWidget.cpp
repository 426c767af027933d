#include "campus/quests/QuestSystem.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "screens/welcome/WelcomeMenu.h"
#include "ui/TavrinSounds.h"
#include "ui/UITools.h"
#include "ui/buttons/DoubleClick.h"
#include "ui/menus/MenuAnimation.h"
#include "ui/shell/TavrinUISystem.h"
#include "ui/widgets/BaseWidget.h"

#include <algorithm>
#include <deque>

namespace Quendel
{
namespace
{
/// The HUD's banner for completed tasks and lists, one after another. They wait while a menu would cover them.
class QuestAchievedWidget : public BaseWidget
{
    struct Look
    {
        std::string icon;
        Color iconColor;
        Color backgroundColor;
    };
    struct Banner
    {
        bool isGroup;
        std::string textKey;
    };

    void Describe(Fields& fields) override
    {
        fields("backgroundButton", _backgroundButton)("timeInScreen", _timeInScreen);
        fields("topIcon", _topIcon)("topText", _topText);
        fields("bottomBackground", _bottomBackground)("bottomText", _bottomText);
        fields("iconQuest", _questLook.icon)("iconGroupQuest", _groupLook.icon);
        UI::DescribeColor(*this, fields, "iconQuestColor", _questLook.iconColor);
        UI::DescribeColor(*this, fields, "iconGroupQuestColor", _groupLook.iconColor);
        UI::DescribeColor(*this, fields, "bottomBackgroundQuestColor", _questLook.backgroundColor);
        UI::DescribeColor(*this, fields, "bottomBackgroundGroupQuestColor", _groupLook.backgroundColor);
    }

    void InitializeInternal() override
    {
        object.Services().Fill(_questSystem, _uiSystem, _welcome);
        Animation().Initialize();
    }

    void DisposeInternal() override
    {
        _sequence.Kill();
        _hiding.Kill();
        Animation().Dispose();
    }

    void SubscribeToEventsInternal() override
    {
        const auto showWaiting = [this](Menu*) { ShowNotifications(); };
        Listen(_questSystem->onQuestAchieved, this, &QuestAchievedWidget::AddQuestAchieved);
        Listen(_uiSystem->MainMenu()->onShow, showWaiting);
        Listen(_uiSystem->onMenuClosed, showWaiting);
        Listen(_backgroundButton->onClick, this, &QuestAchievedWidget::Hide);
    }

    void AddQuestAchieved(const QuestController& quest, const TavrinQuestSystem::ActiveGroup& group)
    {
        if (!IsGroupReward(quest.GetStaticModel()))
        {
            _questAchieved.push_back({false, quest.GetStaticModel().description});
            AnnounceGroupIfCompleted(group);
        }
        else
            _questAchieved.push_back({true, _questSystem->GetTitleKey(group)});
        ShowNotifications();
    }

    /// With its last task, though the server completes its reward only when all of them are claimed.
    void AnnounceGroupIfCompleted(const TavrinQuestSystem::ActiveGroup& group)
    {
        std::vector<const QuestStaticModel*> open;
        for (const auto& [id, quest] : group.controller->Quests())
            if (!quest->IsCompleted())
                open.push_back(&quest->GetStaticModel());
        if (open.size() != 1 || !IsGroupReward(*open[0]) || _questSystem->HasThisQuestBeenNotified(open[0]->id))
            return;
        _questSystem->AddNotifiedQuest(open[0]->id);
        _questAchieved.push_back({true, _questSystem->GetTitleKey(group)});
    }

    bool IsInView() const
    {
        const Menu& mainMenu = *_uiSystem->MainMenu();
        return mainMenu.IsVisible() && _uiSystem->MenusStack().empty() && !_welcome->hasToShow;
    }

    void ShowNotifications()
    {
        if (_isShowing || _questAchieved.empty() || !IsInView())
            return;
        _isShowing = true;
        _hiding.Kill();
        SetData(_questAchieved.front());
        _questAchieved.pop_front();
        object.SetActive(true);
        IgnoreDoubleClick(_backgroundButton->object.Need<CanvasGroup>()); // a tap is still for what lies below
        UI::PlaySound(*this, TavrinSounds::NOTIFICATION);
        _appearing = Animation().Show();
        _sequence = UI::Sequence(*this).AppendInterval(_appearing.Duration() + _timeInScreen).OnComplete([this] {
            ShowNextNotification();
        });
    }

    void ShowNextNotification()
    {
        _isShowing = false;
        ShowNotifications();
        if (!_isShowing)
            Hide();
    }

    /// After a tap the next one still waits its turn.
    void Hide()
    {
        _appearing.Complete();
        if (!object.IsActive()) // a menu has taken the HUD away: it must not come back with that
            object.SetActive(false);
        else if (!_hiding)
            _hiding = Animation().Hide().OnComplete([this] { object.SetActive(false); });
    }

    void SetData(const Banner& banner)
    {
        const Look& look = banner.isGroup ? _groupLook : _questLook;
        _topIcon->SetSprite(look.icon);
        _topIcon->SetColor(look.iconColor);
        _topText->SetLabel(banner.isGroup ? "UI_GROUP_QUEST_COMPLETED" : "UI_TASK_COMPLETED");
        _bottomBackground->SetColor(look.backgroundColor);
        _bottomText->SetLabel(banner.textKey, "QUESTS");
    }

    MenuAnimation& Animation() { return object.Get<MenuAnimation>(); }

    TavrinQuestSystem* _questSystem = nullptr;
    TavrinUISystem* _uiSystem = nullptr;
    WelcomeMenuController* _welcome = nullptr;
    Ref<Button> _backgroundButton;
    Ref<Image> _topIcon;
    Ref<Text> _topText;
    Ref<Image> _bottomBackground;
    Ref<Text> _bottomText;
    Look _questLook;
    Look _groupLook;
    float _timeInScreen = 1.5f;

    std::deque<Banner> _questAchieved;
    bool _isShowing = false; // one has its time, even if a tap has hidden it
    Tween _appearing;
    Tween _sequence;
    Tween _hiding;
};

const Registered<QuestAchievedWidget> questAchievedWidget;
} // namespace
} // namespace Quendel
