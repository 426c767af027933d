#pragma once

#include <functional>
#include <optional>
#include <type_traits>

namespace Quendel
{
/// Moves one block between the save and the service that owns it, in one of the two directions.
///
///     step(currency, city.currency);                                   // by its Save() and Load(block)
///     step(clock, root.gameTime, &TimeService::GameTime, LoadGameTime); // by any two members or functions
///     step(owner, root.report, &Owner::Save, nullptr);                 // saved, and never handed back
///
/// A std::optional block is loaded only if the save has it.
class BlockStep
{
public:
    static BlockStep Saving() { return BlockStep(true); }
    static BlockStep Loading() { return BlockStep(false); }

    void operator()(auto& owner, auto& block) const
    {
        const auto save = [](auto& from) { return from.Save(); };
        (*this)(owner, block, save, [](auto& to, const auto& saved) { to.Load(saved); });
    }

    void operator()(auto& owner, auto& block, auto save, [[maybe_unused]] auto load) const
    {
        if (_isSaving)
            block = std::invoke(save, owner);
        else if constexpr (!std::is_null_pointer_v<decltype(load)>)
            if (const auto* saved = Present(block))
                std::invoke(load, owner, *saved);
    }

private:
    explicit BlockStep(bool isSaving) : _isSaving(isSaving) {}

    template <class Block>
    static const Block* Present(const Block& block)
    {
        return &block;
    }
    template <class Block>
    static const Block* Present(const std::optional<Block>& block)
    {
        return block ? &*block : nullptr;
    }

    bool _isSaving;
};
} // namespace Quendel
