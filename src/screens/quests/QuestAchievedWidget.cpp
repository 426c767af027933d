/*
 * Shows a banner for one completed quest at a time, as the quest system hands them out.
 * TickInternal drives it: while _secondsLeft is above 0 the banner's turn lasts, then OnAnnounced
 * reports the shown id and NextToAnnounce gives the next quest or none. A tap reports and hides at
 * once but lets the countdown run on, while a covered main menu ends the countdown. The two tweens
 * must not overlap, so Show kills the hiding one and Hide completes the appearing one.
 */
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
        // The callback of this tween captures this, so it must not fire once the widget is
        // disposed.
        _hiding.Kill();
        Animation().Dispose();
    }

    void SubscribeToEventsInternal() override
    {
        Listen(_backgroundButton->onClick, this, &QuestAchievedWidget::OnTapped);
        Listen(object.Services().Get<TavrinMainMenu>().onCovered, this, &QuestAchievedWidget::GiveWay);
    }

    void TickInternal(float seconds) override
    {
        if (_secondsLeft > 0)
        {
            // With 0.1 seconds left, a tick of 0.16 falls through, and the next banner can show in
            // the same tick.
            if ((_secondsLeft -= seconds) > 0)
                return;
            // After a tap this reports the same id a second time, so OnAnnounced has to bear a
            // repeat.
            _questSystem->OnAnnounced(_shownId);
        }
        if (const QuestStaticModel* next = _questSystem->NextToAnnounce())
            Show(*next);
        else if (object.IsSetActive())
            Hide();
    }

    void Show(const QuestStaticModel& quest)
    {
        // Else the end of the old hide would deactivate the banner that has just come up.
        _hiding.Kill();
        SetData(quest);
        object.SetActive(true);
        IgnoreDoubleClick(_backgroundButton->object.Need<CanvasGroup>()); // a tap is still for what lies below
        UI::PlaySound(*this, TavrinSounds::NOTIFICATION);
        _appearing = Animation().Show();
        // The time on screen is added to the animation: 0.3 seconds of it and the default 1.5 make
        // 1.8.
        _secondsLeft = _appearing.Duration() + _timeInScreen;
    }

    /// The next one still waits its turn.
    void OnTapped()
    {
        _questSystem->OnAnnounced(_shownId);
        Hide();
    }

    void GiveWay()
    {
        // The id isn't reported here, so a banner cut short stays unannounced unless a tap has
        // reported it.
        if (std::exchange(_secondsLeft, 0) > 0)
            Hide();
    }

    void Hide()
    {
        _appearing.Complete();
        // TickInternal can call this again while the object is still active, and the check keeps a
        // running hide from starting over.
        if (!_hiding)
            _hiding = Animation().Hide().OnComplete([this] { object.SetActive(false); });
    }

    void SetData(const QuestStaticModel& quest)
    {
        const bool isGroup = IsGroupReward(quest);
        const Look& look = isGroup ? _groupLook : _questLook;
        _shownId = quest.id;
        _topIcon->SetSprite(look.icon);
        _topIcon->SetColor(look.iconColor);
        _topText->SetLabel(isGroup ? "UI_GROUP_QUEST_COMPLETED" : "UI_TASK_COMPLETED");
        _bottomBackground->SetColor(look.backgroundColor);
        _bottomText->SetLabel(_questSystem->GetTitleKey(quest), "QUESTS");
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

    std::string _shownId;
    float _secondsLeft = 0; // of the one that shows, even if a tap has hidden it
    Tween _appearing;
    Tween _hiding;
};

const Registered<QuestAchievedWidget> questAchievedWidget;
} // namespace
} // namespace Quendel
