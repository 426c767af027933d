#pragma once

#include "base-game/example/ExampleGameplaySystem.h"
#include "core-runtime/kernel/KernelSettings.h"
#include "engine/canvas/TestPlayer.h"
#include "engine/graphics/Display.h"
#include "engine/outside/analytics/TestAnalytics.h"
#include "services/TestIntercept.h"
#include "services/user/UserController.h"

namespace Quendel
{
/// One start of the example game, with a player in front of it. A second one on the same profile finds the account.
///
///     TestFolder profile;
///     TestExample game(profile);
///     game.Tap("BuildingsButton");
class TestExample : public TestEngine
{
public:
    /// Plays until the navigation menu is open. `editFirst` may write other tables.
    explicit TestExample(const TestFolder& profile, void (*editFirst)(TestFiles&) = nullptr, bool withTutorial = false,
        double unixTime = FastClock().unixTime)
        : TestEngine({.saved = profile.path})
    {
        if (editFirst)
            editFirst(files);
        settings.Get<GameSettings>().TUTORIAL_DISABLED = !withTutorial;
        clock.frame = 0.05;
        clock.unixTime = unixTime;
        _boot = &scenes.Load("Example");
        WaitForMenu();
    }

    void WaitForMenu()
    {
        EXPECT_TRUE(PlayUntil([this] { return player.Find("BuildingsButton") != nullptr; })) << log.text;
        Wait(0.5);
    }
    void Wait(double seconds) { frames.Play(seconds); }
    /// Also waits for what that starts: a menu's motion, the server's reply.
    void Tap(std::string_view name)
    {
        player.Tap(name);
        Wait(0.4);
    }

    Scene& Boot() { return *_boot; }
    template <class T>
    T& Get()
    {
        return _boot->services.Get<T>();
    }
    int Balance(std::string_view resource) { return Get<UserController>().GetResourceAmount(resource); }

    /// From now on these answers stand in for the server's, by the beginning of a path: "/index.php/Clan/".
    void Intercept(TestIntercept::Answers answers = {}) { server.Start(_boot->services, std::move(answers)); }
    void Screenshot(const std::string& path) { EXPECT_TRUE(services.Get<Display>().Screenshot(path)) << path; }
    /// PICTURES=/some/folder keeps what the player saw.
    void Look(const std::string& name)
    {
        if (const char* folder = std::getenv("PICTURES"))
            Screenshot(std::string(folder) + "/" + name + ".png");
    }

    TestAnalytics analytics{services};
    TestIntercept server;
    TestPlayer player{*this};

private:
    Scene* _boot = nullptr;
};
} // namespace Quendel
