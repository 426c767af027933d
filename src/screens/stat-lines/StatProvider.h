#pragma once

#include "campus/stats/StatType.h"
#include "engine/data/Color.h"
#include "engine/objects/Service.h"

#include <memory>

namespace Quendel
{
class Localization;
class NumberFormat;

/// What one line of a stats panel says. It reads the campus anew whenever it is asked.
/// The functions of ZoneStatProviders.h and PeopleStatProviders.h make them.
class StatProvider : public Service
{
public:
    virtual std::string GetIconPath() const = 0;
    virtual std::string GetName() const = 0;
    /// These two are empty when there is nothing to show. The next amount is what the next level would change.
    virtual std::string GetAmount() const = 0;
    virtual std::string GetNextAmount() const { return ""; }
    virtual eStatType GetStatType() const { return eStatType::Unknown; }

    bool HasValues() const { return !GetAmount().empty() || !GetNextAmount().empty(); }

protected:
    /// Who overrides it calls it too.
    void Inject(Container& container) override;

    std::string ReadableMoney(double amount) const;
    std::string InRed(const std::string& text) const;

    const Localization* _texts = nullptr;
    const NumberFormat* _numbers = nullptr;

private:
    Color _negativeColor;
};

/// In the order in which they are shown.
using StatProviders = std::vector<std::shared_ptr<StatProvider>>;
} // namespace Quendel
