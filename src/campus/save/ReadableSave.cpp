/*
 * Carries a save between plain JSON, the record in memory and the player's save file. What
 * ReadSave returns can go on to ImportSave, which writes it through LocalSave, and LastPlayed
 * reads it back through the same class. The first two tell of a failure by throwing, the last by
 * giving 0.
 */
#include "campus/save/ReadableSave.h"

#include "engine/data/Json.h"
#include "engine/objects/Container.h"
#include "engine/platform/Files.h"
#include "engine/time/Clock.h"
#include "game-data/save/LocalSave.h"

#include <fstream>
#include <iterator>

namespace Quendel
{
GamePersistentModel ReadSave(const std::string& path)
{
    std::ifstream file(path);
    if (!file)
        throw std::runtime_error("the save " + path + " can't be opened");
    try
    {
        GamePersistentModel save;
        FromJson(std::string(std::istreambuf_iterator<char>(file), {}), save);
        return save;
    }
    catch (const JsonError& error)
    {
        throw std::runtime_error(path + ": " + error.what());
    }
}

void ImportSave(Container& engineServices, GamePersistentModel save)
{
    const auto file = engineServices.Create<LocalSave>();
    if (const Files& files = engineServices.Get<Files>(); files.ReadSaved(file->Name()))
        throw std::runtime_error("there is a save in " + files.SavedPath(file->Name()) + "; take an empty folder");
    save.timestamp = engineServices.Get<Clock>().Timestamp();
    // The cities take the very moment of the save, so that no city still carries the time at which
    // the JSON was made.
    for (auto& [level, city] : save.cities)
        city.timestamp = save.timestamp;
    file->Write(ToJson(save));
}

int LastPlayed(Container& engineServices)
{
    try
    {
        GamePersistentModel save;
        // Without a file, an empty JSON object leaves the new record as it is.
        FromJson(engineServices.Create<LocalSave>()->Read().value_or("{}"), save);
        return save.PlayedUntil();
    }
    catch (const std::exception&) // the game will say what is wrong with it
    {
        return 0;
    }
}
} // namespace Quendel
