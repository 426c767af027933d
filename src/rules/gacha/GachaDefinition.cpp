/*
 * Each type describes its fields once, and the same description serves for reading and writing
 * JSON. Fields are optional and keep their defaults, except those that go through Required. The
 * amount of a line stays text and is split into its ends whenever it is needed. A PrizeResult is
 * drawn in its constructor, which joins the settings of a line with a random prize of its
 * category.
 */
#include "rules/gacha/GachaDefinition.h"

#include "engine/data/Random.h"
#include "engine/data/Text.h"
#include "rules/Numbers.h"

namespace Quendel::GachaRules
{
namespace
{
template <class T>
void Required(Fields& fields, const std::string& key, T& member)
{
    // Writing can't miss a key, so only reading can fail below.
    bool isThere = !fields.IsReading();
    fields.Through(key, member, [&](T read) {
        member = std::move(read);
        isThere = true;
    });
    if (!isThere)
        fields.Fail("lacks \"" + key + "\"");
}
} // namespace

void PrizeCategory::Describe(Fields& fields)
{
    fields("type", type)("json", json);
}

const PrizeCategory& Category::GetRandomPrize(Random& random) const
{
    return random.Pick(prizes);
}

void Category::RemoveJsonFromPrizes(const std::string& json)
{
    std::erase_if(prizes, [&](const PrizeCategory& prize) { return prize.json == json; });
}

void Category::Describe(Fields& fields)
{
    fields.Visit(prizes);
}

int PrizeChest::GetMin() const
{
    // The minus sign separates the ends, so a negative end can't be written. Text without a
    // leading number counts as 0.
    return LeadingInteger(Split(force_qty, '-').front()).value_or(0);
}

int PrizeChest::GetMax() const
{
    const std::vector<std::string> ends = Split(force_qty, '-');
    // A single number such as "3" is both ends. In "2-" the second end is there but empty, which
    // gives 0.
    return LeadingInteger(ends[ends.size() > 1 ? 1 : 0]).value_or(0);
}

int PrizeChest::GetFinalQuantity(Random& random) const
{
    // For "1-3" there are 3 choices, and 0, 1 or 2 is added to 1. The 1. makes the sum a double,
    // so a maximum of 2147483647 doesn't overflow. A maximum below the minimum leaves no choice,
    // and nothing is rolled.
    const int choices = SaturatedInt(GetMax() - GetMin() + 1.);
    return GetMin() + (choices < 1 ? 0 : random.Integer(0, choices));
}

void PrizeChest::Describe(Fields& fields)
{
    fields("category", category)("qty", qty);
    Required(fields, "force_qty", force_qty);
    fields("probability", probability)("hightlight", highlight);
}

void Chest::Describe(Fields& fields)
{
    // A chest without a "weight" keeps 0 and is not picked.
    fields("id", id)("weight", weight)("force_total", force_total)("force_total_columns", force_qty_columns);
    Required(fields, "prizes", prizes);
}

void GachaDefinition::Describe(Fields& fields)
{
    Required(fields, "categories", categories);
    Required(fields, "gachas", gachas);
}

PrizeResult::PrizeResult(const PrizeChest& line, const Category& category, Random& random)
    : highlight(line.highlight), max(line.GetMax()), min(line.GetMin())
{
    const PrizeCategory& prize = category.GetRandomPrize(random);
    type = prize.type;
    json = prize.json;
    // The choice is made here, so a duplicate is judged by the alternative and not by the whole
    // text: "%a,b,c" can give three different prizes.
    if (json.starts_with('%'))
    {
        const std::vector<std::string> alternatives = Split(json.substr(1), ',');
        json = random.Pick(alternatives);
    }
    value = line.GetFinalQuantity(random);
}

void PrizeResult::Describe(Fields& fields)
{
    fields("type", type)("value", value)("highlight", highlight)("json", json)("max", max)("min", min);
}
} // namespace Quendel::GachaRules
