#include "Player.h"
#include "Playthrough.h"

namespace Quendel
{
namespace
{
/// Builds up the campus with foresight, and buys nothing for real money.
class CarefulPlayer : public Player
{
    void Act(Playthrough& play) override { play.Game().Wait(1); }
};
} // namespace

std::unique_ptr<Player> CreateCarefulPlayer(int)
{
    return std::make_unique<CarefulPlayer>();
}
} // namespace Quendel
