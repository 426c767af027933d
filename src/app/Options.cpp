/*
 * Turns the words of the command line into an Options value, and holds the help text. Parse looks
 * each word up in two tables: one of switches, which point at a bool, and one of options that take
 * the next word and hand it to a function. It only records what was asked and carries nothing out,
 * and the first word it can't use ends it with an exception.
 */
#include "app/Options.h"

#include "engine/data/Text.h"

#include <functional>
#include <map>
#include <stdexcept>

namespace Quendel
{
// Nothing ties this text to the tables in Parse, so a new option has to be added to both.
const char* const Options::usage = R"(./play opens the game's window. Options:
  --headless           no window, no waiting and no lessons; plays at least until the campus is playable, and fails
                       if it never is or logs an error; ends with one line of JSON
  --seconds N          stop after that much play, saving as on any quit
  --game-hours N       the same, by the campus's clock; without either it plays until it is stopped, also --headless
  --seed N             the same seed, profile and options give the same game
  --data DIR           the player's files live there; without it, --headless and --save leave your own alone, and
                       keep nothing of the game
  --save FILE          begin from a readable save
  --screenshot FILE    a PNG of the last frame
  --scene NAME         start in content/scenes/NAME.xml
  --server URL         use that game server instead of the one in the process; it learns what logs you in at every
                       other, so name only one you trust, or give it a --data of its own
  --check-screens DIR  draw every screen and template into that folder, and report what does not fit; no window
  --debug              the development build, where a long, still press opens the developer's overlay
  --verbose            log what the game does, not only what goes wrong
)";

namespace
{
template <class Number>
Number NotNegative(std::optional<Number> number, const std::string& text)
{
    // An empty number means that the text could not be read. The comparison is negated so that a
    // NaN, which is not below 0 either, is refused too.
    if (!number || !(*number >= 0))
        throw std::runtime_error(text + " should be a number, 0 or more");
    return *number;
}
} // namespace

Options Options::Parse(const std::vector<std::string>& words)
{
    using Value = const std::string&;
    Options options;
    // Both tables refer to the local options below which they stand, so they must not outlive this
    // call. An option given twice keeps its last value.
    const std::map<std::string, bool*> switches = {{"--help", &options.help}, {"--headless", &options.headless},
        {"--verbose", &options.verbose}, {"--debug", &options.debug}};
    const std::map<std::string, std::function<void(Value)>> withValue = {
        {"--seconds", [&](Value text) { options.seconds = NotNegative(ParseNumber(text), text); }},
        {"--game-hours", [&](Value text) { options.gameHours = NotNegative(ParseNumber(text), text); }},
        {"--seed", [&](Value text) { options.seed = NotNegative(ParseInteger(text), text); }},
        {"--data", [&](Value text) { options.data = text; }},
        {"--save", [&](Value text) { options.save = text; }},
        {"--screenshot", [&](Value text) { options.screenshot = text; }},
        {"--scene", [&](Value text) { options.scene = text; }},
        {"--server", [&](Value text) { options.server = text; }},
        {"--check-screens",
            [&](Value text) {
                options.checkScreens = text;
                // The check opens no window, so it also follows the other rules of a headless run,
                // such as a temporary data folder when none is named.
                options.headless = true;
            }},
    };

    for (size_t i = 0; i < words.size(); ++i)
    {
        const std::string& name = words[i];
        // For "--seed 7 --debug" the first round takes "--seed", steps on to "7" and stores it,
        // and the next round starts at "--debug". The step happens only for an option known to
        // need a value; if "--seed" is the last word, it passes the end and throws.
        if (switches.contains(name))
            *switches.at(name) = true;
        else if (!withValue.contains(name))
            throw std::runtime_error("there is no option " + name + "; --help lists them");
        else if (++i < words.size())
            withValue.at(name)(words[i]);
        else
            throw std::runtime_error(name + " needs a value");
    }
    return options;
}
} // namespace Quendel
