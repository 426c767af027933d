/*
 * Builds a card for each kind of staff that can be hired here and carries its hire and fire clicks
 * to WorkersSystem. PreShow picks the rows, WorkerMenu::SetData turns them into pooled cards, and
 * the clicks go from a card through the view to the controller. The numbers come back another way:
 * an accounting report refreshes every card, while the hire buttons alone are also checked on each
 * tick.
 */
#include "screens/workers/WorkerMenu.h"

#include "campus/accounting/Accounting.h"
#include "campus/people/AvatarStaticModel.h"
#include "campus/people/TavrinPeopleModel.h"
#include "campus/workers/WorkersSystem.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/data/Text.h"
#include "engine/platform/Localization.h"
#include "game-data/GameStaticModel.h"
#include "screens/widgets/AvatarVisualWidget.h"
#include "screens/widgets/BuyButton.h"
#include "screens/widgets/MoneyLabelWidget.h"
#include "screens/widgets/ThemeGradient.h"
#include "ui/buttons/DoubleClick.h"

#include <cstdio>

namespace Quendel
{
namespace
{
const Registered<WorkerInfoWidget> workerInfoWidget;
const Registered<WorkerMenu> workerMenu;

constexpr auto COST_FORMAT = "<color=#FF1E5A>{0}</color>";

struct Job
{
    const char* title;
    const char* description;
    const char* visualId;
};

// A type without a case here, such as Unknown, gets ERROR labels, so a new kind of staff in this
// menu needs its own case.
Job JobOf(eWorkerType type)
{
    switch (type)
    {
    case eWorkerType::Chef: return {"UI_CHEFS", "UI_CHEF_DESCRIPTION", "worker_chefs_01"};
    case eWorkerType::Janitor: return {"UI_JANITORS", "UI_JANITOR_DESCRIPTION", "worker_janitor_01"};
    default: return {"ERROR", "ERROR", ""};
    }
}
} // namespace

void WorkerInfoWidget::Describe(Fields& fields)
{
    fields("jobText", _jobText)("jobDescriptionText", _jobDescriptionText)("totalHiredText", _totalHiredText);
    fields("costPerHourText", _costPerHourText)("totalCostPerHourText", _totalCostPerHourText);
    fields("avatarVisual", _avatarVisual)("avatarBackground", _avatarBackground);
    fields("hireButton", hireButton)("fireButton", fireButton);
}

void WorkerInfoWidget::SetData(const TavrinPeopleStaticModel& row)
{
    // The service and the row are set first, because CostPerHour and Refresh below read them.
    object.Services().Fill(_workersSystem);
    // Only the address is kept, so the row must outlive the card's use of it.
    _staticModel = &row;
    _workerType = ToWorkerType(ToPeopleType(row.type));
    object.name = row.type + "Card";

    const Job job = JobOf(_workerType);
    _jobText->SetLabel(job.title);
    _jobDescriptionText->SetLabel(job.description);
    hireButton->SetPrice(row.initialMoney);
    _costPerHourText->SetText(CostPerHour(1));
    _avatarVisual->SetData(object.Services().Get<GameStaticModel>().Find<AvatarStaticModel>(job.visualId));
    PaintWithGradient(*_avatarBackground, theme, "worker_" + ToLower(row.type));
    Refresh();
}

void WorkerInfoWidget::Refresh()
{
    const int hired = _workersSystem->GetWorkersHiredCount(_workerType);
    _totalHiredText->SetText(
        std::to_string(hired) + "/" + std::to_string(_workersSystem->GetMaxWorkersCount(_workerType)));
    _totalCostPerHourText->SetText(CostPerHour(hired));
    fireButton->SetInteractable(_workersSystem->CanFire(_workerType));
    RefreshHireButton();
}

void WorkerInfoWidget::RefreshHireButton()
{
    hireButton->SetInteractable(_workersSystem->CanBuy(_workerType));
}

std::string WorkerInfoWidget::CostPerHour(int workers)
{
    const float cost = _staticModel->hourlyMoney * static_cast<float>(workers);
    char amount[32]; // with so few digits that a sum of wages shows no error of rounding
    // Three workers at 12.1 an hour give about 36.3000011 as a float, which seven digits print as
    // -36.3. No workers give 0, without a minus sign.
    std::snprintf(amount, sizeof amount, "%.7g", cost > 0 ? -cost : 0);
    return PerHour(*this, FormatText(COST_FORMAT, std::string(amount)));
}

void WorkerMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("cardContainer", _pool);
}

void WorkerMenu::SetData(const std::vector<const TavrinPeopleStaticModel*>& rows)
{
    // The old cards go back to the pool and out of the list together, or Refresh and the ticks
    // would go on touching cards that are no longer in use.
    _pool.ReturnAll();
    _widgets.clear();
    for (const TavrinPeopleStaticModel* row : rows)
        _widgets.emplace_back(&_pool.Take())->SetData(*row);
}

void WorkerMenu::SubscribeToEventsInternal()
{
    // Only cards already in the list get their handlers, so SetData has to come before this.
    for (WorkerInfoWidget* card : _widgets)
    {
        // Both buttons of a card share this one group, so IgnoreDoubleClick gets the same group
        // whichever of them was clicked.
        CanvasGroup& buttons = card->object.Need<CanvasGroup>();
        Listen(card->hireButton->onClick, [this, card, &buttons] {
            IgnoreDoubleClick(buttons);
            Controller().OnHireButtonClick(card->WorkerType());
        });
        Listen(card->fireButton->onClick, [this, card, &buttons] {
            IgnoreDoubleClick(buttons);
            Controller().OnFireButtonClick(card->WorkerType());
        });
    }
}

void WorkerMenu::Refresh()
{
    for (WorkerInfoWidget* card : _widgets)
        card->Refresh();
}

void WorkerMenu::TickInternal(float)
{
    for (WorkerInfoWidget* card : _widgets)
        card->RefreshHireButton();
}

void WorkerMenuController::Inject(Container& container)
{
    container.Fill(_accounting, _workerSystem);
}

void WorkerMenuController::SubscribeToEventsInternal()
{
    Listen(_accounting->onReportGenerated, [this](const AccountingReport&) { View().Refresh(); });
}

void WorkerMenuController::PreShow()
{
    std::vector<const TavrinPeopleStaticModel*> rows;
    // The order here is the order of the cards, and the row's own flag decides whether the type
    // gets one.
    for (const eWorkerType type : {eWorkerType::Teacher, eWorkerType::Janitor, eWorkerType::Chef})
        if (const TavrinPeopleStaticModel& row = _workerSystem->RowOf(type); row.hiredFromWorkerMenu)
            rows.push_back(&row);
    View().SetData(rows);
}

void WorkerMenuController::OnHireButtonClick(eWorkerType workerType)
{
    std::ignore = _workerSystem->Buy(workerType); // a new report follows, and refreshes the cards
}

void WorkerMenuController::OnFireButtonClick(eWorkerType workerType)
{
    _workerSystem->Fire(workerType);
}
} // namespace Quendel
