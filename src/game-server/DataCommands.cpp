#include "game-server/Commands.h"

namespace Quendel::Server
{
void Echo(Exchange& call)
{
    call.reply["message"] = call.Parameter("voice");
}

void RefreshGameData(Exchange& call)
{
    call.reply["gameData"] = JsonValue::Parse(call.tables.bundle)["gameData"];
}

void SaveData(Exchange& call)
{
    constexpr int mostSaves = 4; // the game has one, and each can be as large as a request
    const int time = call.Parameter<int>("data_time");
    const std::string body = call.Parameter("body");
    Require(time > 0 && !body.empty(), ErrorCodes::BadParameters);
    const std::string name = call.Name("data_name");
    if (time < call.account.dataSaveTime && call.records.FindSave(call.account.id, name))
        return; // it was overtaken on its way
    call.records.KeepSave(call.account.id, name, body);
    Require(call.records.CountSaves(call.account.id) <= mostSaves, ErrorCodes::BadParameters);
    call.account.dataSaveTime = time;
    // An earlier version of the game doesn't know its session, and would later pass for another device.
    call.account.dataSaveSession = call.parameters.Find("data_session") ? call.Parameter<int>("data_session") : 0;
}

void LoadData(Exchange& call)
{
    const auto body = call.records.FindSave(call.account.id, call.Name("data_name"));
    Require(body.has_value(), ErrorCodes::UnableToLoadUser);
    call.reply["body"] = *body;
}

void SetProgress(Exchange& call)
{
    constexpr size_t mostChapters = 1000;
    call.account.progress[call.Name("chapter")] = call.Parameter<int>("current_level");
    Require(call.account.progress.size() <= mostChapters, ErrorCodes::BadParameters);
    ReplyWithProgress(call);
}

void ReplyWithProgress(Exchange& call)
{
    for (const auto& [chapter, level] : call.account.progress)
        call.reply["dynamicData"]["progress"][chapter] = JsonValue::Members{{"id", chapter}, {"currentLevel", level}};
}
} // namespace Quendel::Server
