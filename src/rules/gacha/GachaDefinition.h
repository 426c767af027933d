#pragma once

#include "engine/data/OrderedMap.h"
#include "rules/DynamicList.h"

namespace Quendel
{
class Random;
}

namespace Quendel::GachaRules
{
/// One prize of a category.
struct PrizeCategory
{
    std::string type;
    std::string json; // "%a,b,c" stands for one of a, b and c

    void Describe(Fields& fields);
};

/// In JSON, the array of its prizes.
struct Category
{
    std::vector<PrizeCategory> prizes;

    /// It must have one.
    const PrizeCategory& GetRandomPrize(Random& random) const;
    void RemoveJsonFromPrizes(const std::string& json);
    void Describe(Fields& fields);
};

/// A prize line of a chest: up to `qty` draws from a category, until one fails its probability.
struct PrizeChest
{
    std::string category;
    int qty = 0;
    std::string force_qty; // how much of each prize: "3" or "1-3"
    double probability = 1; // of each draw, in steps of 1/10000
    bool highlight = false;

    int GetMin() const;
    int GetMax() const;
    /// Always the minimum if the maximum is below it.
    int GetFinalQuantity(Random& random) const;
    void Describe(Fields& fields);
};

struct Chest
{
    std::string id;
    int weight = 0;
    /// If above 0, what the prizes of the lines in `force_qty_columns` add up to, as far as their ranges allow.
    int force_total = 0;
    DynamicList force_qty_columns; // the first line is 1
    std::vector<PrizeChest> prizes;

    void Describe(Fields& fields);
};

struct GachaDefinition
{
    OrderedMap<std::string, Category> categories;
    OrderedMap<std::string, std::vector<Chest>> gachas;

    void Describe(Fields& fields);
};

/// A drawn prize.
struct PrizeResult
{
    PrizeResult() = default;
    PrizeResult(const PrizeChest& line, const Category& category, Random& random);

    std::string type;
    int value = 0;
    bool highlight = false;
    std::string json;
    int max = 0;
    int min = 0;

    void Describe(Fields& fields);
};
} // namespace Quendel::GachaRules
