/*
 * Calls that act on items, inventories and characters. Setters add the parameters, and the reply
 * goes two ways: "message" and the ids land in fields of the call, while "dynamicData", and for
 * item calls "model", go straight into the shared models through ModelCall::Describe.
 */
#pragma once

#include "services/calls/ModelCall.h"

// Items, inventories and characters.
namespace Quendel
{
struct CallItemBase : ModelCall
{
    // Fills::model writes into the same user object as Fills::player, under the other key.
    explicit CallItemBase(std::string command) : ModelCall(std::move(command), {Fills::model, Fills::dynamicData}) {}

    // The key has a capital T here, unlike the "time" of the inventory and character calls. A time
    // of 90 goes out as the text "90".
    void SetTime(int time) { AddAsText("Time", time); }

    std::string message;

    // The chain must end in ModelCall::Describe, or the shared models would miss this reply.
    void Describe(Fields& fields) override { ModelCall::Describe(fields("message", message)); }
};

struct CallCraftItem : CallItemBase
{
    CallCraftItem() : CallItemBase("Item/Craft") {}

    void SetDynamicItemId(const std::string& id) { AddParameter("dynamic_id", id); }
    void SetStaticItemId(const std::string& id) { AddParameter("item", id); }
    // Sent as an int, whereas CallRemove sends its quantity as text.
    void SetQuantity(int quantity) { AddParameter("quantity", quantity); }
    void SetTargetInventory(const std::string& id) { AddParameter("craft_inventory", id); }
};

struct CallImproveItem : CallItemBase
{
    CallImproveItem() : CallItemBase("/ItemService/ImproveItem") {}

    void SetDynamicItemId(const std::string& id) { AddParameter("Id", id); }
};

struct InventoryCall : ModelCall
{
    explicit InventoryCall(std::string command) : ModelCall(std::move(command), {Fills::dynamicData}) {}

    void SetSourceInventoryId(const std::string& id) { AddParameter("dynamicInventoryId", id); }
    void SetTime(int time) { AddAsText("time", time); }

    std::string message;
    std::string inventoryId;

    void Describe(Fields& fields) override
    {
        ModelCall::Describe(fields("message", message)("inventoryId", inventoryId));
    }
};

// Inherits the constructor that takes a command, so that WithCommand can make CallSwap of it
// without a further struct.
struct CallSlotsBase : InventoryCall
{
    using InventoryCall::InventoryCall;

    void SetSourceSlotId(const std::string& id) { AddParameter("sourceSlotId", id); }
    void SetTargetSlotId(const std::string& id) { AddParameter("targetSlotId", id); }
};

using CallSwap = WithCommand<CallSlotsBase, "/InventoryService/Swap">;

// Adds a second inventory to the source one, which a swap has no setter for.
struct CallMove : CallSlotsBase
{
    CallMove() : CallSlotsBase("/InventoryService/Move") {}

    void SetTargetInventoryId(const std::string& id) { AddParameter("targetInventoryId", id); }
};

// Names the item by its id and not by a slot, hence the plain InventoryCall as base.
struct CallRemove : InventoryCall
{
    CallRemove() : InventoryCall("/InventoryService/Remove") {}

    void SetQuantity(int quantity) { AddAsText("quantity", quantity); }
    void SetItemId(const std::string& id) { AddParameter("dynamicItemId", id); }
};

struct CallCharacterEvolve : ModelCall
{
    CallCharacterEvolve() : ModelCall("/CharacterService/EvolveCharacter", {Fills::dynamicData}) {}

    void SetTime(int time) { AddAsText("time", time); }
    void SetId(const std::string& character) { AddParameter("id", character); }

    std::string message;
    std::string id;

    void Describe(Fields& fields) override { ModelCall::Describe(fields("message", message)("id", id)); }
};
} // namespace Quendel
