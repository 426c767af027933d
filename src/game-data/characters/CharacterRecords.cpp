/*
 * Ties each member of the character records to the key it has in the data. Reading and writing go
 * through the same Describe, so a member can be renamed freely, while changing a key string cuts
 * the link to data that already uses it.
 */
#include "game-data/characters/CharacterRecords.h"

#include "engine/data/Fields.h"

namespace Quendel
{
void LevelingStaticModel::Describe(Fields& fields)
{
    fields("id", id)("curve", curve);
}

void CharacterStaticModel::Describe(Fields& fields)
{
    fields("id", id)("name", name)("view", view)("rarity", rarity)("max_level", max_level);
    fields("evolution_items", evolution_items)("evolution_quantity", evolution_quantity);
    fields("evolution_resources", evolution_resources)("evolution_amounts", evolution_amounts);
    fields("evolution_target", evolution_target);
    fields("experience_required", experience_required)("exp_curve", exp_curve)("hp", hp)("hp_curve", hp_curve);
}

void CharacterDynamicModel::Describe(Fields& fields)
{
    fields("id", id)("templateId", templateId)("fragments", fragments)("current_health", current_health);
    fields("equipped_items", equipped_items)("inventories", inventories)("level", level)("xp", xp);
}
} // namespace Quendel
