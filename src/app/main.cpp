#include "app/Application.h"
#include "app/DataFolder.h"
#include "campus-game/GameSystem.h"
#include "campus/save/ReadableSave.h"
#include "core-runtime/kernel/KernelSettings.h"
#include "engine/Engine.h"
#include "engine/canvas/ScreenCheck.h"
#include "engine/data/Log.h"
#include "engine/graphics/Display.h"
#include "engine/outside/notifications/DesktopNotifications.h"
#include "engine/outside/notifications/Notifications.h"

#include <chrono>
#include <csignal>
#include <iostream>
#include <random>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

using namespace Quendel;

namespace
{
volatile std::sig_atomic_t interrupted = 0;
int errorsLogged = 0;
std::string firstError; // those after it are often only its consequences

/// Else the next thing to be opened, such as the connection to the desktop, takes their number, and the log goes there.
void FillClosedOutputs()
{
    int opened = open("/dev/null", O_RDWR);
    while (opened >= 0 && opened <= STDERR_FILENO)
        opened = open("/dev/null", O_RDWR);
    close(opened);
}

void LogToTerminal(bool verbose)
{
    logSink = [verbose](LogLevel level, const std::string& line) {
        if (verbose || level != LogLevel::Info)
            std::cerr << line << std::endl;
        if (level == LogLevel::Error && ++errorsLogged == 1)
            firstError = line;
    };
}

/// Ctrl-C, a shutdown and a closed terminal then quit as closing the window does, and so they save. A second Ctrl-C
/// ends the game at once; the others are often told more than once.
void QuitWhenInterrupted(Engine& engine)
{
    std::signal(SIGINT, [](int) {
        interrupted = 1;
        std::signal(SIGINT, SIG_DFL);
    });
    std::signal(SIGTERM, [](int) { interrupted = 1; });
    if (std::signal(SIGHUP, [](int) { interrupted = 1; }) == SIG_IGN)
        std::signal(SIGHUP, SIG_IGN); // nohup wants the game to outlive its terminal
    engine.frames.On(Frames::Window, &engine.scenes, [&engine](float) {
        if (interrupted)
            engine.frames.Quit();
    });
}

void ShowRemindersOnDesktop(Engine& engine)
{
    engine.services.Get<INotifications>().received.Call(&engine.scenes, [&engine](const Notification& due) {
        ShowOnDesktop(engine.settings.Get<GameSettings>().APP_NAME, ContentFolder() + "/ui/icons/app_icon.svg", due);
    });
}

int ReportOnScreens(Application& application, const std::string& folder)
{
    application.PlayUntilPlayable();
    const ScreenReport report = CheckScreens(application.Game()->object, folder);
    for (const std::string& problem : report.problems)
        std::cout << problem << '\n';
    std::cout << report.templates << " templates checked (" << report.onlyThroughUsers.size()
              << " only through their users), " << report.pictures << " pictures in " << folder << ", "
              << report.problems.size() << " problems, " << errorsLogged << " errors logged" << std::endl;
    return report.problems.empty() && errorsLogged == 0 ? 0 : 1;
}

int Play(const Options& options)
{
    const auto start = std::chrono::steady_clock::now();
    const DataFolder data(options);
    Files files(ContentFolder(), data.path);
    RealClock realClock;
    FastClock fastClock;
    Engine engine(options.headless ? static_cast<Clock&>(fastClock) : realClock, files,
        options.seed.value_or(options.headless ? 1 : std::random_device()()));
    if (options.headless) // it goes on from the campus's own last moment
        fastClock.unixTime = std::max<double>(fastClock.unixTime, LastPlayed(engine.services));
    QuitWhenInterrupted(engine);
    if (!options.save.empty())
        ImportSave(engine.services, ReadSave(options.save));

    Display& display = engine.services.Get<Display>();
    if (!options.headless)
    {
        display.OpenWindow(engine.settings.Get<GameSettings>().APP_NAME);
        ShowRemindersOnDesktop(engine);
    }

    Application application(engine, options);
    if (!options.checkScreens.empty())
        return ReportOnScreens(application, options.checkScreens);
    application.Run();

    const std::chrono::duration<double> taken = std::chrono::steady_clock::now() - start;
    if (!options.screenshot.empty() && !display.Screenshot(options.screenshot))
        return 1;
    if (!options.headless)
        return 0;
    std::cout << application.Summary(taken.count()) << std::endl;
    if (errorsLogged > 0)
        throw std::runtime_error("the game ran, but logged errors");
    return 0;
}
} // namespace

int main(int count, char** words)
{
    umask(077); // the player's files say who they are, to the server too
    FillClosedOutputs();
    try
    {
        const Options options = Options::Parse({words + 1, words + count});
        LogToTerminal(options.verbose);
        if (!options.help)
            return Play(options);
        std::cout << Options::usage;
        return 0;
    }
    catch (const std::exception& error)
    {
        std::cerr << "Stopped: " << error.what() << std::endl;
        if (errorsLogged > 0)
            std::cerr << "The first error was: " << firstError << std::endl;
        return 1;
    }
}
