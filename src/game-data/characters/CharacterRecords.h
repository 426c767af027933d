#pragma once

#include "engine/objects/Observable.h"

#include <string>

namespace Quendel
{
class Fields;

/// How a value grows from the first level to the last: 0 is its lower limit, 1 its upper.
struct LevelingStaticModel
{
    std::string id;
    std::vector<float> curve;

    void Describe(Fields& fields);
};

struct CharacterStaticModel
{
    std::string id;
    std::string name;
    std::string view;
    int rarity = 0;
    int max_level = 0;
    std::vector<std::string> evolution_items;
    std::vector<int> evolution_quantity;
    std::vector<std::string> evolution_resources = std::vector<std::string>(10);
    std::vector<int> evolution_amounts;
    std::string evolution_target; // the character that it evolves into, or empty
    std::vector<int> experience_required;
    std::string exp_curve;
    std::vector<int> hp; // the most health at the bottom and at the top of its curve
    std::string hp_curve;

    void Describe(Fields& fields);
};

struct CharacterDynamicModel
{
    std::string id;
    std::string templateId;
    Observable<int> level;
    Observable<int> xp;
    int fragments = 0;
    int current_health = 0;
    std::vector<std::string> equipped_items;
    std::vector<std::string> inventories;

    void Describe(Fields& fields);
};
} // namespace Quendel
