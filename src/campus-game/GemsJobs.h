#pragma once

#include "campus-game/Wiring.h"
#include "game-data/currency/GemsController.h"

namespace Quendel
{
/// Knows every job that gems can finish.
class GemsJobs : public Wiring<Service>, public IGemsJobs
{
public:
    bool Finish(const std::string& id) override;
};
} // namespace Quendel
