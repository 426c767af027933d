/*
 * Opens the quest menu on a tap, and rebuilds the button's badge whenever the quests change.
 */
#include "screens/quests/QuestMenu.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
namespace
{
/// Opens the tasks, and counts on its badge those that can be claimed.
class QuestsButtonWidget : public BaseWidget
{
    void InitializeInternal() override
    {
        object.Services().Fill(_menu, _quests);
        RefreshBadge();
    }

    void SubscribeToEventsInternal() override
    {
        Listen(_quests->onChanged, this, &QuestsButtonWidget::RefreshBadge);
        Listen(object.Get<Button>().onClick, [this] { _menu->ShowMenu(); });
    }

    void RefreshBadge()
    {
        auto& button = object.Get<TavrinNotificationButton>();
        // The badge is counted up one by one, so it has to start from nothing. With 3
        // notifications it is reset and then raised three times; without the reset each change
        // would add to the old count.
        button.ResetNotifications();
        for (int i = 0; i < _quests->Notifications(); ++i)
            button.IncreaseNotifications();
    }

    QuestMenuController* _menu = nullptr;
    TavrinQuestSystem* _quests = nullptr;
};

const Registered<QuestsButtonWidget> questsButtonWidget;
} // namespace
} // namespace Quendel
