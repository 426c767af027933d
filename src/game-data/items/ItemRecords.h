#pragma once

#include <string>
#include <vector>

namespace Quendel
{
class Fields;

struct ItemStaticModel
{
    std::string id;
    std::string type;
    bool is_stackable = false;
    int stack_size = 0;
    std::vector<std::string> categories;
    std::string definition_key; // of its description among the texts
    std::vector<std::string> stats_modified;
    std::vector<std::string> stats_modified_values;
    std::vector<std::string> crafting_materials; // "none" first: it can't be crafted or improved
    std::vector<int> crafting_amount;
    std::vector<std::string> crafting_stats;
    std::vector<int> crafting_stats_amount;
    std::string crafting_currency;
    int crafting_cost = 0;
    std::vector<std::string> find_in_levels;
    std::vector<int> sell_price;

    int SellPrice() const { return sell_price.empty() ? 0 : sell_price.front(); }
    void Describe(Fields& fields);
};

struct ItemDynamicModel
{
    std::string id;
    std::string templateId;
    int level = 0;
    int quantity = 0;
    std::vector<std::string> stats_modified;
    std::vector<std::string> stats_modified_values; // one for each stat: "12", "*0.1" or "%10"
    std::string inventory;

    void Describe(Fields& fields);
};

struct InventoryStaticModel
{
    std::string id;
    bool affect_owner = false; // its items count as equipped
    std::vector<int> size; // by level
    std::string upgrade_resource;
    std::vector<int> upgrade_cost; // by level
    std::vector<std::string> slot_groups; // the category of each position; the last goes for the rest

    void Describe(Fields& fields);
};

struct InventoryDynamicModel
{
    /// One without an item, at position -1, stands for none.
    struct Slot
    {
        int position = -1;
        std::string itemId;

        bool operator==(const Slot&) const = default;
        void Describe(Fields& fields);
    };

    std::string id;
    std::string templateId;
    int level = 0;

    /// By position.
    const std::vector<Slot>& Slots() const { return _slots; }
    int Count() const { return static_cast<int>(_slots.size()); }
    Slot GetSlotByPosition(int position) const;
    Slot GetSlotByItemId(std::string_view itemId) const;
    void SetSlot(int position, const std::string& itemId);
    void RemoveSlot(int position);
    /// An empty id removes it.
    void SetOrRemoveSlot(int position, const std::string& itemId);
    void Describe(Fields& fields);

private:
    std::vector<Slot> _slots;
};
} // namespace Quendel
