/*
 * Answers paid and free launches of a spin, and the exchange of a won teacher for tokens. Both
 * launches check the spin's row first, then settle the price or the waiting time, and draw after
 * that. A drawn kind either credits its prizes at once or leaves an open exchange in the account,
 * which ExchangeTeacher later pays out and erases. Exchange ids come from the account's counter
 * teachersWon, so an id is still recognised after its exchange is gone.
 */
#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "game-server/Commands.h"

#include <algorithm>
#include <climits>

namespace Quendel::Server
{
namespace
{
const std::string exchangePrefix = "teacher-";
const std::string teacherToken = "teachertoken";

const SpinRow& OpenSpin(const Exchange& call)
{
    const SpinRow& spin = RequireRow(call.tables.spins, call.Parameter("spin"), ErrorCodes::SpinNotFound);
    Require(spin.active, ErrorCodes::SpinNotActive);
    // The end is exclusive: with dates 100 and 200, a call at 199 passes and one at 200 is
    // refused.
    Require(spin.start_date <= call.now && call.now < spin.end_date, ErrorCodes::SpinInvalidDate);
    return spin;
}

/// The draws are numbered through all starts of the server, so that a start with the same seed goes on with new ones.
std::string DrawKind(Exchange& call, const Table<int>& weights)
{
    double total = 0;
    for (const auto& [kind, weight] : weights)
        total += weight;
    double roll = Random(call.seed + (static_cast<uint64_t>(call.records.NextDraw()) << 32)).Number() * total;
    // With weights 70 and 30, a roll of 75 drops to 5 and then to -25, so the second kind is
    // drawn. A kind of weight 0 can't be drawn, as it takes nothing from the roll.
    for (const auto& [kind, weight] : weights)
        if ((roll -= weight) < 0)
            return kind;
    throw Refusal{ErrorCodes::GachaConfigurationNotFound};
}

bool WasIssued(const Account& account, const std::string& exchangeId)
{
    const int64_t number = ParseInteger(Replace(exchangeId, exchangePrefix, "")).value_or(0);
    // With teachersWon at 3, teacher-1 to teacher-3 pass. The prefix is checked as well, because a
    // bare "3" gives the same number.
    return exchangeId.starts_with(exchangePrefix) && number >= 1 && number <= account.teachersWon;
}
} // namespace

JsonValue DrawPrizes(Exchange& call, const SpinRow& spin)
{
    const std::string kind = DrawKind(call, RequireRow(call.tables.gachas, spin.gacha, ErrorCodes::GachaNotFound));
    if (const std::vector<Prize>* prizes = call.tables.prizes.Find(kind))
    {
        for (const Prize& prize : *prizes)
            call.account.Credit(prize.json, prize.value);
        return ToJsonValue(*prizes);
    }
    // The counter rises before it is used, so the first id is teacher-1, the lowest that WasIssued
    // accepts.
    const std::string exchangeId = exchangePrefix + std::to_string(++call.account.teachersWon);
    call.account.openExchanges[exchangeId] = kind;
    const JsonValue prize = JsonValue::Members{
        {"type", "CHARACTERS"},
        {"json", kind},
        {"value", 1},
        {"highlight", false},
        {"items_created", JsonValue::List()},
        {"characters_created", JsonValue::List()},
        {"exchangeId", exchangeId},
    };
    return JsonValue::List(1, prize);
}

void LaunchSpin(Exchange& call)
{
    const SpinRow& spin = OpenSpin(call);
    Require(call.account.Spend(spin.resource, spin.amount), ErrorCodes::SpinNotEnoughResources);
    call.reply["prizes"] = DrawPrizes(call, spin);
    call.ReplyWithPlayer();
}

void LaunchSpinForFree(Exchange& call)
{
    const SpinRow& spin = OpenSpin(call);
    Require(spin.freeLaunch, ErrorCodes::SpinNotFound);
    int& freeAgain = call.account.freeSpins[call.Parameter("spin")];
    // Launched at 1000 with an interval of 3600, the spin is free again from 4600 on, that second
    // included.
    Require(call.now >= freeAgain, ErrorCodes::SpinInvalidDate);
    freeAgain = spin.FreeAgainAfter(call.now);
    call.reply["prizes"] = DrawPrizes(call, spin);
    call.ReplyWithPlayer();
}

/// An exchange that was paid before succeeds without pay: a game that missed the reply must get rid of the teacher.
void ExchangeTeacher(Exchange& call)
{
    const Table<int>& tokens = call.tables.config.fireTeacherTokens;
    const std::string id = call.Parameter("id");
    const int* asked = tokens.Find(call.Parameter("rarity"));
    Require(WasIssued(call.account, id), ErrorCodes::CharacterInvalidInstanceId);
    Require(asked != nullptr, ErrorCodes::BadParameters);

    if (const std::string* wonAs = call.account.openExchanges.Find(id))
    {
        const int* most = tokens.Find(*wonAs); // where the kind is a rarity, claiming a higher one brings nothing
        // If the asked rarity pays 50 and the kind that was won pays 20, the account gets 20.
        call.account.Credit(teacherToken, std::min(*asked, most ? *most : INT_MAX));
        call.account.openExchanges.erase(id);
    }
    call.ReplyWithPlayer();
}
} // namespace Quendel::Server
