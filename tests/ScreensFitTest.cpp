#include "TestGame.h"

#include "engine/canvas/ScreenCheck.h"

namespace Quendel
{
namespace
{
/// `./play --check-screens DIR` draws what this reports.
TEST(ScreensFitTest, EveryTemplateCanBeMadeAndHasRoomForWhatItShows)
{
    TestFolder profile;
    TestGame game(profile);
    game.Start();
    for (const std::string& problem : CheckScreens(game.application.Game()->object, "").problems)
        ADD_FAILURE() << problem;
}
} // namespace
} // namespace Quendel
