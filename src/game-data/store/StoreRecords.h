#pragma once

#include "game-data/UnixDateTime.h"

#include <string>
#include <vector>

namespace Quendel
{
/// A pack that is bought with real money.
struct InAppStaticModel
{
    std::string id;
    int pseudoprice = 0; // shown when the store has no price for it
    std::string code;
    std::string sku;
    std::string resource1; // "-" for none
    int amount1 = 0;
    std::string resource2;
    int amount2 = 0;
    std::string resource3;
    int amount3 = 0;
    std::string gacha;
    std::string event_name;
    bool show_in_shop = false;
    std::vector<std::string> fill_warehouses;

    /// Up to the last resource that is not "-".
    int GetResourcesCount() const;
    std::string GetResourceType(int index) const;
    int GetResourceAmount(int index) const;
    bool IsWarehouseFilled(std::string_view resourceName) const;
    void Describe(Fields& fields);
};

/// A pack that trades an amount of one resource for an amount of another.
struct InGameStaticModel
{
    std::string id;
    std::string code;
    std::string resource;
    int amount = 0;
    std::string result_resource;
    int amount_result = 0;
    std::string gacha;
    std::string event_name;

    void Describe(Fields& fields);
};

/// A draw of prizes by the server, for an amount of a resource.
struct GachaSpinStaticModel
{
    std::string id;
    bool active = false;
    bool show_timer = false;
    std::string store_location;
    bool store_highlighted = false;
    UnixDateTime start_date;
    UnixDateTime end_date; // the first moment at which it is over
    std::string gacha;
    std::string resource;
    int amount = 0;

    void Describe(Fields& fields);
};

enum class GachaType
{
    NONE,
    RESOURCES,
    ITEMS,
    CHARACTERS,
    SKINS,
};

inline std::vector<std::string_view> Names(GachaType)
{
    return {"NONE", "RESOURCES", "ITEMS", "CHARACTERS", "SKINS"};
}

/// One prize of a spin, a chest or a purchase.
struct GachaPrizesModel
{
    std::string type;
    std::string json; // what was won: a resource's or a character's id
    int value = 0;
    bool highlight = false;
    std::vector<std::string> items_created;
    std::vector<std::string> characters_created;

    /// NONE for a type that this game doesn't know.
    GachaType Type() const;
    void SetType(GachaType kind);
    void Describe(Fields& fields);
};

/// On the bus when a spin or a chest has brought its prizes.
struct EventGachaCallSuccessful
{
    std::vector<GachaPrizesModel> prizes;
};
} // namespace Quendel
