/*
 * Brings visitors to the rectorate one after the other, on timers that Tick drives. VipService
 * waits out the row's initial delay, then creates a controller and ticks it. The controller draws
 * how long its way takes, shows its figure on arrival and waits for Claim or Dismiss. The service
 * notices on a later Tick that it has gone and creates the next.
 */
#include "campus/vip/Vip.h"

#include "campus/accounting/Accounting.h"
#include "campus/zones/Rector.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "engine/objects/GameObject.h"
#include "game-data/GameStaticModel.h"
#include "world/zones/ZoneView.h"
#include "world/zones/ZonesSystem.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace Quendel
{
namespace
{
const StaticSection<VipStaticModel> vipSection("vip");
const Registered<VipView> vipView;
} // namespace

void VipStaticModel::Describe(Fields& fields)
{
    fields("id", id)("initialDelay", initialDelay)("maxFileCabinetPercentage", maxFileCabinetPercentage);
    fields("delay", delay)("reward", reward);
    // GenerateRandom reads points[0] and clamps to count - 1, so an empty list must not get past
    // loading.
    if (fields.IsReading() && (delay.empty() || reward.empty()))
        fields.Fail("needs at least one delay and one reward");
}

float VipModel::GenerateRandom(const std::vector<float>& points, float roll)
{
    const int count = static_cast<int>(points.size());
    // With points 10, 20, 40 and a roll of 0.5, roll * count is 1.5 and to is 2, so the result
    // lies halfway from 20 to 40, at 30. A roll of 0.9 gives 2.7: to is held at 2 and the fraction
    // at 1, hence 40. A roll of 0 gives 10.
    const int to = std::clamp(static_cast<int>(std::ceil(roll * count)), 0, count - 1);
    if (to == 0)
        return points[0];
    return std::lerp(points[to - 1], points[to], std::clamp(roll * count - (to - 1), 0.f, 1.f));
}

void VipView::Show()
{
    object.SetActive(true);
}

void VipView::Hide()
{
    object.SetActive(false);
}

void VipController::Inject(Container& container)
{
    container.Fill(_accounting, _random);
    // Needs _random, which the line above has filled.
    _model.delay = Draw(_model.staticModel->delay);
}

float VipController::Draw(const std::vector<float>& points) const
{
    return VipModel::GenerateRandom(points, static_cast<float>(_random->Number()));
}

void VipController::Tick(float seconds)
{
    if (_model.isAvailable || IsGone())
        return;
    _model.timeElapsed += seconds;
    if (_model.delay <= _model.timeElapsed)
        BecomeAvailable();
}

void VipController::BecomeAvailable()
{
    _model.isAvailable = true;
    if (_view)
        _view->Show();
    _owner.onVipBecamesAvailable(*this);
    LogInfo("#Vip# Vip became available.");
}

double VipController::CalculateMoneyReward()
{
    return _model.moneyReward = _accounting->Report().Income() * Draw(_model.staticModel->reward);
}

void VipController::Claim()
{
    // The flag is set before the event is raised, so a listener that claims again changes nothing.
    if (!std::exchange(_model.isClaimed, true))
        Leave("claimed", _owner.onVipClaimed);
}

void VipController::Dismiss()
{
    if (!std::exchange(_model.isDimissed, true))
        Leave("dismissed", _owner.onVipDismissed);
}

void VipController::Leave(const std::string& how, Event<VipController&>& event)
{
    if (_view)
        _view->Hide();
    event(*this);
    LogInfo("#Vip# Vip " + how + ".");
}

void VipService::Inject(Container& container)
{
    _services = &container;
    container.Fill(_staticModel, _zones);
}

const VipStaticModel* VipService::FindStaticModelForCityLevel(int level) const
{
    // With rows C01_VIP and C03_VIP, level 5 tries C05 and C04 before it finds C03; level 2 falls
    // back to C01.
    for (; level >= 1; --level)
        if (const auto* row = _staticModel->Find<VipStaticModel>("C" + Padded(level, 2) + "_VIP"))
            return row;
    return nullptr;
}

void VipService::Initialize(int cityLevel)
{
    _row = FindStaticModelForCityLevel(cityLevel);
    _timer = 0;
}

void VipService::Dispose()
{
    // Before the reset, so that listeners hear of the dismissal while the controller still exists.
    if (_currentVip)
        _currentVip->Dismiss();
    _currentVip.reset();
    _row = nullptr;
}

void VipService::Tick(float seconds)
{
    if (!_row)
        return;
    if (!_currentVip)
    {
        if ((_timer += seconds) >= _row->initialDelay)
            CreateVip();
    }
    else if (_currentVip->IsGone())
    {
        // Does nothing for a visitor already dismissed. After Claim, onVipDismissed is raised here
        // as well.
        _currentVip->Dismiss();
        CreateVip();
    }
    else
        _currentVip->Tick(seconds);
}

void VipService::CreateVip()
{
    LogInfo("#Vip# Creating new vip.");
    _currentVip = _services->Create<VipController>(*this, *_row, GetVipView());
}

VipView* VipService::GetVipView() const
{
    const ZoneView* view = FindRectorateView(*_zones);
    return view ? view->object.FindBelow<VipView>(Which::All) : nullptr;
}
} // namespace Quendel
