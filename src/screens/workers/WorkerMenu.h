/*
 * Splits the staff menu into cards, a view that holds them and a controller that talks to
 * WorkersSystem. The view hands the rows to the cards, and the cards expose their buttons so that
 * the view can route clicks to the controller. Cards must get their data before they are
 * refreshed, because their pointers are null until then.
 */
#pragma once

#include "campus/workers/WorkerType.h"
#include "engine/objects/Pool.h"
#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class AccountingService;
class AvatarVisualWidget;
class BuyButton;
class WorkerMenuController;
class WorkersSystem;
struct TavrinPeopleStaticModel;

/// The card of one kind of staff: what they do and cost, and the buttons that hire and fire one.
class WorkerInfoWidget : public UIComponent
{
public:
    Ref<BuyButton> hireButton;
    Ref<TavrinButton> fireButton;

    void SetData(const TavrinPeopleStaticModel& row);
    void Refresh();
    /// The button follows the purse.
    void RefreshHireButton();
    eWorkerType WorkerType() const { return _workerType; }

private:
    void Describe(Fields& fields) override;
    // Takes a head count, so it serves both the price of one worker and the sum for those hired.
    std::string CostPerHour(int workers);

    Ref<Text> _jobText;
    Ref<Text> _jobDescriptionText;
    Ref<Text> _costPerHourText;
    Ref<Text> _totalHiredText;
    Ref<Text> _totalCostPerHourText;
    Ref<AvatarVisualWidget> _avatarVisual;
    Ref<Image> _avatarBackground;

    WorkersSystem* _workersSystem = nullptr;
    // Points at the row given to SetData, which the card doesn't own.
    const TavrinPeopleStaticModel* _staticModel = nullptr;
    eWorkerType _workerType = eWorkerType::Unknown;
};

/// The staff who don't teach.
class WorkerMenu : public MenuView<WorkerMenuController>
{
public:
    /// A card for each.
    void SetData(const std::vector<const TavrinPeopleStaticModel*>& rows);
    void Refresh();

private:
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;
    void TickInternal(float) override;

    Pool<WorkerInfoWidget> _pool;
    // The cards in use, taken from _pool in the order of the rows.
    std::vector<Ref<WorkerInfoWidget>> _widgets;
};

class WorkerMenuController : public MenuController<WorkerMenu>
{
public:
    void OnHireButtonClick(eWorkerType workerType);
    void OnFireButtonClick(eWorkerType workerType);

private:
    void Inject(Container& container) override;
    void PreShow() override;
    void SubscribeToEventsInternal() override;

    AccountingService* _accounting = nullptr;
    WorkersSystem* _workerSystem = nullptr;
};
} // namespace Quendel
