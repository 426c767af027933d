#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Event.h"
#include "engine/objects/Service.h"

#include <memory>

namespace Quendel
{
class AccountingService;
class GameStaticModel;
class Random;
class VipService;
class ZonesSystem;

/// A row of "vip". Its id names the first campus level that it holds for: C03_VIP.
struct VipStaticModel
{
    std::string id;
    float initialDelay = 0; // seconds of play before the first visitor sets out
    float maxFileCabinetPercentage = 0;
    // Control points for GenerateRandom.
    std::vector<float> delay; // the seconds of a visitor's way
    std::vector<float> reward; // the gift, in hours of income

    void Describe(Fields& fields);
};

struct VipModel
{
    const VipStaticModel* staticModel = nullptr;
    float delay = 0;
    float timeElapsed = 0;
    double moneyReward = 0;
    bool isAvailable = false;
    bool isDimissed = false;
    bool isClaimed = false;

    /// With n points, each n-th of the rolls from 0 to 1 leads from one point to the next, and the last n-th stays at
    /// the last.
    static float GenerateRandom(const std::vector<float>& points, float roll);
};

/// The visitor's figure, below the rectorate. It starts inactive.
class VipView : public Component
{
public:
    void Show();
    void Hide();
};

/// One visit: on the way, then waiting, then gone.
class VipController : public Service
{
public:
    VipController(VipService& owner, const VipStaticModel& row, VipView* view)
        : _owner(owner), _model{.staticModel = &row}, _view(view)
    {}

    const VipModel& Model() const { return _model; }
    bool IsGone() const { return _model.isClaimed || _model.isDimissed; }

    void Tick(float seconds);
    /// Draws it anew. Paying is up to the caller.
    double CalculateMoneyReward();
    // Each of the two works once.
    void Claim();
    void Dismiss();

private:
    void Inject(Container& container) override;
    float Draw(const std::vector<float>& points) const;
    void BecomeAvailable();
    void Leave(const std::string& how, Event<VipController&>& event);

    AccountingService* _accounting = nullptr;
    Random* _random = nullptr;
    VipService& _owner;
    VipModel _model;
    Ref<VipView> _view;
};

/// Sends one visitor after the other to the rectorate. Nothing of it is saved.
class VipService : public Service
{
public:
    Event<VipController&> onVipBecamesAvailable;
    Event<VipController&> onVipClaimed;
    Event<VipController&> onVipDismissed;

    /// Without a row for that campus nobody comes.
    void Initialize(int cityLevel);
    void Dispose();
    void Tick(float seconds);

    /// None before the first has set out.
    VipController* CurrentVip() const { return _currentVip.get(); }
    /// That of the level, or of the nearest below it that has one; or none.
    const VipStaticModel* FindStaticModelForCityLevel(int level) const;

private:
    void Inject(Container& container) override;
    void CreateVip();
    VipView* GetVipView() const;

    Container* _services = nullptr;
    GameStaticModel* _staticModel = nullptr;
    ZonesSystem* _zones = nullptr;

    const VipStaticModel* _row = nullptr;
    float _timer = 0;
    std::unique_ptr<VipController> _currentVip;
};
} // namespace Quendel
