#pragma once

#include "engine/objects/Service.h"

namespace Quendel
{
class CurrencyService;
class ManagersService;
class NativeInAppSystem;

/// The money of the time away, until the player takes it. Meanwhile it is part of each save, so it is booked exactly
/// once, however the game ends.
class AwayBalanceService : public Service
{
public:
    /// Negative for a loss.
    double Amount() const { return _amount; }
    void SetAmount(double amount) { _amount = amount; }
    /// What a video does: it doubles a gain, and forgives a loss.
    void Improve();
    /// The purse gets a gain. A loss takes no more than there is.
    void Book();

    /// No loss that is saved is more than the purse holds, so one that is was never the game's.
    double Save() const;
    void Load(double unbooked);

private:
    void Inject(Container& container) override;
    void Awake() override;
    void BookLate();

    ManagersService* _managers = nullptr;
    CurrencyService* _purse = nullptr;
    NativeInAppSystem* _store = nullptr;
    double _amount = 0;
    double _late = 0; // it didn't fit, but a bigger vault may be on its way
};
} // namespace Quendel
