#pragma once

#include "rules/gacha/GachaDefinition.h"

#include <optional>

namespace Quendel::GachaRules
{
/// Draws prizes. A gacha is a list of chests, of which a launch picks one by weight and draws each of its prize lines.
class GachaController
{
public:
    explicit GachaController(Random& random) : _random(random) {}
    virtual ~GachaController() = default;

    /// Adds the categories and gachas of a GachaDefinition, in place of those of the same names. If the text is none,
    /// it throws a JsonError and changes nothing.
    virtual void SetDefinition(std::string_view json);
    /// None if there is no such gacha, or its weights don't add up to more than 0.
    virtual const Chest* GetRandomChest(const std::string& name);
    /// A JSON array of PrizeResults, in the order drawn. None if there is no such gacha; also none, with an error in
    /// the log, if it is not well defined. A launch uses nothing up.
    virtual std::optional<std::string> Launch(const std::string& name);
    /// Lines whose category is empty afterwards give nothing.
    virtual void RemoveJsonFromCategoriesPrizes(const std::string& json);

    /// The text last given, parsed.
    JsonValue definition;
    OrderedMap<std::string, Category> categories;
    OrderedMap<std::string, std::vector<Chest>> gachas;

private:
    /// Empty if there is none.
    std::string ProblemOf(const Chest* chest) const;
    std::vector<PrizeResult> Open(const Chest& chest);

    Random& _random;
};
} // namespace Quendel::GachaRules
