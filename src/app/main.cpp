#include "app/Options.h"
#include "engine/Engine.h"
#include "engine/Log.h"
#include "engine/canvas/ScreenCheck.h"
#include "engine/graphics/Display.h"

#include <iostream>

using namespace Quendel;

namespace
{
/// Views find the services of that scene.
int ReportOnScreens(Scene& scene, const std::string& folder)
{
    const ScreenReport report = CheckScreens(scene, folder);
    for (const std::string& problem : report.problems)
        std::cout << problem << '\n';
    std::cout << report.templates << " templates checked (" << report.onlyThroughUsers.size()
              << " only through their users), " << report.pictures << " pictures in " << folder << ", "
              << report.problems.size() << " problems" << std::endl;
    return report.problems.empty() ? 0 : 1;
}

int Play(const Options& options)
{
    Files files(ContentFolder(), options.data.empty() ? DesktopDataFolder() : options.data);
    RealClock realClock;
    FastClock fastClock;
    Engine engine(options.headless ? static_cast<Clock&>(fastClock) : realClock, files, options.seed.value_or(1));
    if (!options.checkScreens.empty())
        return ReportOnScreens(engine.scenes.Root(), options.checkScreens);
    Display& display = engine.services.Get<Display>();
    if (!options.headless)
        display.OpenWindow("Campus");

    engine.scenes.Load(options.scene.empty() ? "Boot" : options.scene);
    engine.frames.On(Frames::End, &engine.scenes, [&](float) {
        if (options.seconds && engine.frames.Seconds() >= *options.seconds)
            engine.frames.Quit();
    });
    engine.frames.Run();
    return options.screenshot.empty() || display.Screenshot(options.screenshot) ? 0 : 1;
}
} // namespace

int main(int count, char** words)
{
    try
    {
        const Options options = Options::Parse({words + 1, words + count});
        if (options.verbose)
            logSink = [](LogLevel, const std::string& line) { std::cerr << line << std::endl; };
        if (!options.help)
            return Play(options);
        std::cout << Options::usage;
        return 0;
    }
    catch (const std::exception& error)
    {
        std::cerr << "Stopped: " << error.what() << std::endl;
        return 1;
    }
}
