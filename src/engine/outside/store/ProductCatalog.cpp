#include "engine/outside/store/ProductCatalog.h"

#include "engine/data/Fields.h"
#include "engine/platform/Localization.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
namespace
{
using Market = ProductCatalog::Market;

const Market& MarketOf(const std::vector<Market>& markets, std::string_view locale)
{
    const std::string country = Split(locale, '_').back();
    const auto serves = [&](const Market& market) { return std::ranges::count(market.countries, country) > 0; };
    const auto found = std::ranges::find_if(markets, serves);
    return found == markets.end() ? markets.front() : *found;
}

std::string PriceText(const Market& market, int coins)
{
    const auto decimals = static_cast<size_t>(market.decimals);
    std::string number = Padded(coins, decimals + 1);
    if (decimals > 0)
        number.insert(number.size() - decimals, market.decimalMark);
    return FormatText(market.format, number);
}
} // namespace

void ProductCatalog::Market::Describe(Fields& fields)
{
    fields("countries", countries)("currencyCode", currencyCode);
    fields("format", format)("decimalMark", decimalMark)("decimals", decimals);
    if (decimals < 0 || decimals > 3)
        fields.Fail("should have 0 to 3 decimals");
}

void ProductCatalog::Product::Describe(Fields& fields)
{
    fields("titleKey", titleKey)("descriptionKey", descriptionKey)("prices", prices);
}

void ProductCatalog::Describe(Fields& fields)
{
    fields("markets", markets)("products", products);
}

std::vector<StoreProduct> ProductCatalog::Offer(const Localization& texts) const
{
    if (markets.empty())
        return {};
    const Market& market = MarketOf(markets, texts.deviceLocale);
    std::vector<StoreProduct> offer;
    for (const auto& [id, product] : products)
        if (const int* coins = product.prices.Find(market.currencyCode))
            offer.push_back({.id = id,
                .title = texts.Get(product.titleKey),
                .description = texts.Get(product.descriptionKey),
                .priceText = PriceText(market, *coins),
                .currencyCode = market.currencyCode,
                .price = *coins / std::pow(10, market.decimals)});
    return offer;
}
} // namespace Quendel
