/*
 * A launch runs in three stages: a chest is picked by weight, its definition is checked, and its
 * lines are drawn into one common list of results. Each line also leaves a column, the places of
 * its new prizes in that list, through which a forced total later finds the values it may change.
 * Definitions accumulate in two maps, and launches only read them. The random numbers come from a
 * generator that the caller owns and that must outlive the controller.
 */
#include "rules/gacha/GachaController.h"

#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "rules/Numbers.h"

#include <algorithm>

namespace Quendel::GachaRules
{
namespace
{
// A roll is one of 0 to 9999 and passes if it is below the probability times this. At 0.5 the
// rolls 0 to 4999 pass, at 0 none does, and at 1 all do.
constexpr int probabilitySteps = 10000;
// The limit ends the search when a category has nothing new left to give.
constexpr int attemptsAtSomethingNew = 15;

/// Where the prizes of one line stand among all results, the latest first. Duplicates are not among them.
using Column = std::vector<size_t>;

/// False if every attempt gave a prize that was there already; the last is added all the same.
bool DrawSomethingNew(
    const PrizeChest& line, const Category& category, Random& random, std::vector<PrizeResult>& results)
{
    PrizeResult candidate;
    bool isNew = false;
    for (int attempt = 0; attempt < attemptsAtSomethingNew && !isNew; ++attempt)
    {
        candidate = PrizeResult(line, category, random);
        // The comparison covers the results of all lines so far, not just this one. The amount
        // doesn't count: 2 and 5 of the same card are duplicates.
        isNew = std::ranges::none_of(results,
            [&](const PrizeResult& drawn) { return drawn.type == candidate.type && drawn.json == candidate.json; });
    }
    results.push_back(std::move(candidate));
    return isNew;
}

Column DrawLine(const PrizeChest& line, const Category& category, Random& random, std::vector<PrizeResult>& results)
{
    Column column;
    for (int draw = 0; draw < line.qty; ++draw)
    {
        // The first failed roll ends the line, so later draws depend on the earlier ones. With two
        // draws at 0.5, half of the launches give nothing, a quarter one prize and a quarter two.
        if (random.Integer(0, probabilitySteps) >= line.probability * probabilitySteps)
            break;
        // Places are kept instead of pointers, since the results may move in memory as they grow.
        // Inserting at the front puts the latest draw first, which is the order in which a forced
        // total changes them.
        if (DrawSomethingNew(line, category, random, results))
            column.insert(column.begin(), results.size() - 1);
    }
    return column;
}

/// Moves the values towards the total, each in turn as far as its range allows.
void ForceTotal(int total, const std::vector<PrizeResult*>& prizes)
{
    // Sums are kept in 64 bits, so that large ranges can't overflow on the way.
    int64_t missing = total;
    for (const PrizeResult* prize : prizes)
        missing -= prize->value;
    for (PrizeResult* prize : prizes)
    {
        if (missing == 0)
            return;
        // For a total of 10 with values 3 and 4 in ranges of 2 to 5, 3 are missing. The first
        // wants 6, gets 5 and passes 1 on; the second becomes 5. What is left after the last prize
        // is dropped.
        const int64_t wanted = prize->value + missing;
        const int64_t allowed =
            missing > 0 ? std::min<int64_t>(wanted, prize->max) : std::max<int64_t>(wanted, prize->min);
        prize->value = static_cast<int>(allowed);
        missing = wanted - allowed;
    }
}
} // namespace

void GachaController::SetDefinition(std::string_view json)
{
    // Parsing and reading go into locals, because either may throw. The maps are touched only
    // after both have succeeded.
    JsonValue parsed = JsonValue::Parse(json);
    GachaDefinition read;
    FromJsonValue(parsed, read);
    for (auto& [name, category] : read.categories)
        categories[name] = std::move(category);
    for (auto& [name, chests] : read.gachas)
        gachas[name] = std::move(chests);
    definition = std::move(parsed);
}

const Chest* GachaController::GetRandomChest(const std::string& name)
{
    const std::vector<Chest>* chests = gachas.Find(name);
    if (!chests)
        return nullptr;
    double total = 0;
    for (const Chest& chest : *chests)
        total += chest.weight;
    if (total <= 0)
        return nullptr;

    // The roll is below the total, and each weight is taken off it until it turns negative. With
    // weights 1, 0 and 24, a roll of 0 picks the first and a roll of 1 the third. A weight of 0
    // can't turn it negative, and the search finds a chest before the end, so the result can be
    // dereferenced.
    int64_t roll = _random.Integer(0, SaturatedInt(total));
    return &*std::ranges::find_if(*chests, [&](const Chest& chest) { return (roll -= chest.weight) < 0; });
}

std::optional<std::string> GachaController::Launch(const std::string& name)
{
    // An unknown name is answered without an error. After this check, a null chest can only mean
    // that the weights are at fault.
    if (!gachas.contains(name))
        return std::nullopt;
    const Chest* chest = GetRandomChest(name);
    if (const std::string problem = ProblemOf(chest); !problem.empty())
    {
        LogError("#Gacha# \"" + name + "\" cannot be launched: " + problem + ". Mend its definition.");
        return std::nullopt;
    }
    return ToJson(Open(*chest));
}

void GachaController::RemoveJsonFromCategoriesPrizes(const std::string& json)
{
    for (auto& [name, category] : categories)
        category.RemoveJsonFromPrizes(json);
}

std::string GachaController::ProblemOf(const Chest* chest) const
{
    if (!chest)
        return "its weights must add up to more than 0";
    // Only the chest that was picked is checked, so a mistake in another one shows when its turn
    // comes. A line without draws may name an unknown category.
    for (const PrizeChest& line : chest->prizes)
        if (line.qty > 0 && !categories.contains(line.category))
            return "chest \"" + chest->id + "\" draws from the unknown category \"" + line.category + "\"";
    // Open relies on this check when it turns these numbers, which start at 1, into places in its
    // columns.
    for (size_t i = 0; chest->force_total > 0 && i < chest->force_qty_columns.size(); ++i)
        if (const int line = chest->force_qty_columns.IntegerAt(i); line < 1 || line > std::ssize(chest->prizes))
            return "chest \"" + chest->id + "\" forces the total of line " + std::to_string(line) + ", which it lacks";
    return "";
}

std::vector<PrizeResult> GachaController::Open(const Chest& chest)
{
    std::vector<PrizeResult> results;
    std::vector<Column> columns;
    for (const PrizeChest& line : chest.prizes)
    {
        const Category* category = categories.Find(line.category);
        const bool hasPrizes = category && !category->prizes.empty();
        // A line that can't give anything still gets an empty column. Otherwise the line numbers
        // of the forced total would point to the wrong columns.
        columns.push_back(hasPrizes ? DrawLine(line, *category, _random, results) : Column());
    }
    if (chest.force_total <= 0)
        return results;

    // Pointers are taken only now that all lines are drawn, since adding a result could move the
    // others.
    std::vector<PrizeResult*> forced;
    for (size_t i = 0; i < chest.force_qty_columns.size(); ++i)
        for (const size_t place : columns.at(static_cast<size_t>(chest.force_qty_columns.IntegerAt(i) - 1)))
            forced.push_back(&results[place]);
    ForceTotal(chest.force_total, forced);
    return results;
}
} // namespace Quendel::GachaRules
