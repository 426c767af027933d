#include "campus/quests/QuestSystem.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "screens/hud/TavrinMainMenu.h"
#include "ui/TavrinSounds.h"
#include "ui/UITools.h"
#include "ui/buttons/DoubleClick.h"
#include "ui/menus/MenuAnimation.h"
#include "ui/widgets/BaseWidget.h"

#include <algorithm>
#include <deque>

namespace Quendel
{
namespace
{
/// The HUD's banner for completed tasks and lists, one after another. Each stays for so many seconds of ticks.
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
        Ref<const QuestController> quest; // none once it is claimed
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
        object.Services().Fill(_questSystem);
        Animation().Initialize();
    }

    void DisposeInternal() override
    {
        _hiding.Kill();
        Animation().Dispose();
    }

    void SubscribeToEventsInternal() override
    {
        Listen(_questSystem->onQuestAchieved, this, &QuestAchievedWidget::AddQuestAchieved);
        Listen(_backgroundButton->onClick, this, &QuestAchievedWidget::OnTapped);
        Listen(object.Services().Get<TavrinMainMenu>().onCovered, this, &QuestAchievedWidget::GiveWay);
    }

    void AddQuestAchieved(const QuestController& quest, const TavrinQuestSystem::ActiveGroup& group)
    {
        if (IsGroupReward(quest.GetStaticModel()))
            return _questAchieved.push_back({&quest, _questSystem->GetTitleKey(group)});
        _questAchieved.push_back({&quest, quest.GetStaticModel().description});
        AnnounceGroupIfCompleted(group);
    }

    /// With its last task, though the server completes its reward only when all of them are claimed.
    void AnnounceGroupIfCompleted(const TavrinQuestSystem::ActiveGroup& group)
    {
        std::vector<const QuestController*> open;
        for (const auto& [id, quest] : group.controller->Quests())
            if (!quest->IsCompleted())
                open.push_back(quest.get());
        if (open.size() != 1 || !IsGroupReward(open[0]->GetStaticModel()))
            return;
        const std::string& id = open[0]->GetStaticModel().id;
        if (_questSystem->HasThisQuestBeenNotified(id))
            return;
        _questSystem->AddNotifiedQuest(id);
        _questAchieved.push_back({open[0], _questSystem->GetTitleKey(group)});
    }

    void TickInternal(float seconds) override
    {
        if (_secondsLeft > 0 && (_secondsLeft -= seconds) > 0)
            return;
        std::erase_if(_questAchieved, [](const Banner& waiting) { return !waiting.quest; });
        if (!_questAchieved.empty())
            ShowNext();
        else if (object.IsSetActive())
            Hide();
    }

    void ShowNext()
    {
        _hiding.Kill();
        _shown = _questAchieved.front();
        _questAchieved.pop_front();
        SetData(_shown);
        object.SetActive(true);
        IgnoreDoubleClick(_backgroundButton->object.Need<CanvasGroup>()); // a tap is still for what lies below
        UI::PlaySound(*this, TavrinSounds::NOTIFICATION);
        _appearing = Animation().Show();
        _secondsLeft = _appearing.Duration() + _timeInScreen;
    }

    /// The next one still waits its turn.
    void OnTapped()
    {
        _shown = {};
        Hide();
    }

    void GiveWay()
    {
        if (_secondsLeft <= 0)
            return;
        _secondsLeft = 0;
        _questAchieved.push_front(_shown);
        Hide();
    }

    void Hide()
    {
        _appearing.Complete();
        if (!_hiding)
            _hiding = Animation().Hide().OnComplete([this] { object.SetActive(false); });
    }

    void SetData(const Banner& banner)
    {
        const bool isGroup = IsGroupReward(banner.quest->GetStaticModel());
        const Look& look = isGroup ? _groupLook : _questLook;
        _topIcon->SetSprite(look.icon);
        _topIcon->SetColor(look.iconColor);
        _topText->SetLabel(isGroup ? "UI_GROUP_QUEST_COMPLETED" : "UI_TASK_COMPLETED");
        _bottomBackground->SetColor(look.backgroundColor);
        _bottomText->SetLabel(banner.textKey, "QUESTS");
    }

    MenuAnimation& Animation() { return object.Get<MenuAnimation>(); }

    TavrinQuestSystem* _questSystem = nullptr;
    Ref<Button> _backgroundButton;
    Ref<Image> _topIcon;
    Ref<Text> _topText;
    Ref<Image> _bottomBackground;
    Ref<Text> _bottomText;
    Look _questLook;
    Look _groupLook;
    float _timeInScreen = 1.5f;

    std::deque<Banner> _questAchieved;
    Banner _shown; // none after a tap
    float _secondsLeft = 0; // of the one that shows, even if a tap has hidden it
    Tween _appearing;
    Tween _hiding;
};

const Registered<QuestAchievedWidget> questAchievedWidget;
} // namespace
} // namespace Quendel
