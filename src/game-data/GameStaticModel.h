#pragma once

#include "core-runtime/assets/BundleModel.h"
#include "engine/objects/Service.h"
#include "game-data/RecordTable.h"

#include <optional>

namespace Quendel
{
class IAnalyticsProvider;
class Preferences;
struct ResourceStaticModel;

/// The row "config" of the section "config".
struct ConfigurationStaticModel
{
    bool evolution_reset = false;
    bool video_ads_enabled = false;
    int max_daily_video_ads = 0;
    std::vector<std::string> video_ad_providers_order;
    float required_version = 0;
    int max_history_messages = 0;
    std::string clan_creation_resource;
    int clan_creation_resource_amount = 0;
    int clan_creation_min_level = 0;
    int clan_join_min_hours = 0;
    int clan_expel_min_hours = 0;
    int clan_max_members = 0;
    std::vector<std::string> gift_resources;
    std::vector<std::string> gift_values;

    void Describe(Fields& fields);
};

template <class Row>
using StaticTable = RecordTable<Row, Filling::Renew>;

/// The game's definitions by id: the files of content/static-data/, as the server hands them out at login.
/// A section is asked for by the type of its rows:
///
///     const StaticSection<ZoneStaticModel> zones("zones"); // once, in the row's .cpp
///     const ZoneStaticModel& zone = staticModel->Require<ZoneStaticModel>("T_LIBRARY");
///
/// A row keeps its address when a later login fills the model again.
class GameStaticModel : public Service, public IBundleCatalog
{
public:
    GameStaticModel();

    /// A row that the game can't do without. Throws if it is absent, with its section and id, and so stops the load.
    template <class Row>
    const Row& Require(std::string_view id) const
    {
        if (const Row* row = Find<Row>(id))
            return *row;
        FailForMissingRow(*_placeOf<Row>, id);
    }

    /// None if the id is absent. For the base game's sections that is also an error, logged and reported each time.
    template <class Row>
    const Row* Find(std::string_view id) const
    {
        const Row* row = All<Row>().Find(id);
        if (!row)
            SendMissingDefinitionError(_placeOf<Row>.value(), id);
        return row;
    }

    /// A whole section, in the order of its file. Its own Find never complains.
    template <class Row>
    StaticTable<Row>& All()
    {
        return *static_cast<StaticTable<Row>*>(Table(_placeOf<Row>, TypeName<Row>()));
    }
    template <class Row>
    const StaticTable<Row>& All() const
    {
        return const_cast<GameStaticModel*>(this)->All<Row>();
    }

    const ConfigurationStaticModel* GetConfiguration() const { return Find<ConfigurationStaticModel>("config"); }
    const BundleModel* GetBundleModel(const std::string& id) const override { return Find<BundleModel>(id); }
    std::string GetCrc(std::string_view id) const;
    std::vector<ResourceStaticModel> GetResourcesArray() const;
    /// The first resource that is premium; empty if none is.
    std::string GetPremiumResourceId() const;

    /// This device's account on the server; empty before the first registration. No data can change it.
    std::string LocalUserId() const;
    void SetLocalUserId(const std::string& id);

    /// Fills the target, a record that leads "gameData" to this model, from the bundle kept by an earlier start.
    /// False if that is another bundle, or damaged.
    template <Record T>
    bool UseBundleInCache(T& target, const std::string& bundleName, const std::string& crc)
    {
        const auto content = CachedBundle(bundleName, crc);
        return content && Set(Describing(target), *content);
    }

    /// Fills the target from a downloaded bundle and keeps that for later starts. False if it can't be read.
    template <Record T>
    bool SetAndSave(T& target, const std::string& bundleName, const std::string& content)
    {
        if (!Set(Describing(target), content))
            return false;
        CacheBundle(bundleName, content);
        return true;
    }

    void Clear();
    void Describe(Fields& fields);

private:
    template <class Row>
    friend struct StaticSection;

    struct Section
    {
        std::string_view key;
        std::shared_ptr<void> (*make)();
        void (*describe)(void* table, Fields& fields, std::string_view key);
        void (*clear)(void* table);
    };
    static std::vector<Section>& Sections();
    /// Where among the sections the rows of this type are.
    template <class Row>
    static constinit inline std::optional<size_t> _placeOf{};

    using Target = std::function<void(Fields&)>;
    static Target Describing(Record auto& record)
    {
        return [&record](Fields& fields) { fields.Visit(record); };
    }

    void Inject(Container& container) override;
    void* Table(std::optional<size_t> place, std::string_view rowType) const;
    void SendMissingDefinitionError(size_t place, std::string_view id) const;
    [[noreturn]] static void FailForMissingRow(size_t place, std::string_view id);
    static bool Set(const Target& target, const std::string& content);
    std::optional<std::string> CachedBundle(const std::string& bundleName, const std::string& crc) const;
    void CacheBundle(const std::string& bundleName, const std::string& content);

    Preferences* _preferences = nullptr;
    IAnalyticsProvider* _analyticsProvider = nullptr;
    std::vector<std::shared_ptr<void>> _tables; // one for each section
};

/// Says which section of the bundle holds the rows of a type. A floor that knows more keys of a section than the one
/// below it names the same section again with its own, richer row type; each type gets its own rows.
template <class Row>
struct StaticSection
{
    explicit StaticSection(std::string_view key)
    {
        using Table = StaticTable<Row>;
        GameStaticModel::_placeOf<Row> = GameStaticModel::Sections().size();
        GameStaticModel::Sections().push_back({
            key,
            []() -> std::shared_ptr<void> { return std::make_shared<Table>(); },
            [](void* table, Fields& fields, std::string_view name) { fields(name, *static_cast<Table*>(table)); },
            [](void* table) { static_cast<Table*>(table)->Clear(); },
        });
    }
};
} // namespace Quendel
