#pragma once

#include "engine/objects/Service.h"

namespace Quendel
{
class GarbageSystem;

/// How dirty the campus is. No rule depends on it.
class TavrinGarbageLevelService : public Service
{
public:
    /// Whenever a spot has turned dirty or clean.
    void Refresh();

    /// Of the spots, rounded down.
    float DirtPercentage() const { return _dirtPercentage; }
    /// 0 is clean.
    int Level() const { return _level; }
    float GetPenalty() const;

private:
    void Inject(Container& container) override;

    GarbageSystem* _garbage = nullptr;
    int _level = 0;
    float _dirtPercentage = 0;
};
} // namespace Quendel
