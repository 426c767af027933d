/*
 * Decides which packs are worth offering and links the rows of "inApps" to the products of the
 * store. Availability depends on what the player already has: each listed pack is measured by the
 * managers still lacking, and the starter pack by the builders too. ShopService passes that answer
 * on and finds the store's product for a row.
 */
#include "campus/shop/Shop.h"

#include "campus/builders/Builders.h"
#include "campus/managers/Managers.h"
#include "campus/shop/PurchasesService.h"
#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "game-data/GameStaticModel.h"

#include <algorithm>

namespace Quendel
{
namespace
{
const StaticSection<TavrinInAppStaticModel> inAppsSection("inApps");

struct Pack
{
    std::string_view id;
    int minimumManagers; // of its own that the player must still lack
};
constexpr Pack packs[] = {{"advanced_pack", 1}, {"master_pack", 2}, {"academic_pack", 1}, {"starter_pack", 0}};
} // namespace

int TavrinInAppStaticModel::AmountOf(std::string_view resource) const
{
    // The first entry of that type decides; amounts of a repeated type are not added up. A
    // resource that the pack lacks counts as 0.
    for (int index = 0; index < GetResourcesCount(); ++index)
        if (GetResourceType(index) == resource)
            return GetResourceAmount(index);
    return 0;
}

bool TavrinInAppStaticModel::Overlaps(const TavrinInAppStaticModel& other) const
{
    // Two packs without managers share none, as a search in an empty list finds nothing.
    return (AmountOf("builder") > 0 && other.AmountOf("builder") > 0) ||
        std::ranges::find_first_of(managers, other.managers) != managers.end();
}

void TavrinInAppStaticModel::Describe(Fields& fields)
{
    InAppStaticModel::Describe(fields);
    fields("managers", managers);
}

void ShopItemAvailabilityService::Inject(Container& container)
{
    container.Fill(_builders, _managers, _staticModel);
}

bool ShopItemAvailabilityService::IsAvailable(std::string_view staticId) const
{
    const Pack* pack = std::ranges::find(packs, staticId, &Pack::id);
    if (pack != std::end(packs) && !HasEnoughNewManagers(staticId, pack->minimumManagers))
        return false;
    // The starter pack has to pass both tests: the managers above, and room for another builder.
    return staticId != "starter_pack" || !_builders->HasMaxBuilders();
}

bool ShopItemAvailabilityService::HasEnoughNewManagers(std::string_view packId, int minimum) const
{
    const auto* pack = _staticModel->All<TavrinInAppStaticModel>().Find(packId);
    if (!pack)
        return false;
    const auto lacking =
        std::ranges::count_if(pack->managers, [this](const std::string& id) { return !_managers->HasManager(id); });
    // A pack without managers passes, and one with a single manager needs that one lacking,
    // whatever the minimum. So a starter pack with one manager goes once they are hired, despite
    // its 0. A master pack with three managers, two of them hired, lacks 1 and needs 2, so it
    // isn't offered.
    return pack->managers.empty() || lacking >= (pack->managers.size() == 1 ? 1 : minimum);
}

bool ShopItemAvailabilityService::ArePacksAvailables() const
{
    return std::ranges::any_of(packs, [this](const Pack& pack) { return IsAvailable(pack.id); });
}

void ShopService::Inject(Container& container)
{
    container.Fill(_availability, _native, _staticModel);
}

const NativeInApp* ShopService::FindNativeInApp(const std::string& staticId) const
{
    const auto* pack = _staticModel->All<TavrinInAppStaticModel>().Find(staticId);
    const NativeInApp* product = pack ? _native->NativeInApps().Find(pack->sku) : nullptr;
    if (!product)
        LogError("Failed to find a native inapp with id " + staticId);
    return product;
}

void InstallShop(Container& container)
{
    container.Bind<PurchasesService>();
    container.Bind<ShopItemAvailabilityService>();
    container.Bind<ShopService>();
}
} // namespace Quendel
