#include "game-server/Commands.h"
#include "rules/Numbers.h"
#include "rules/buildings/Capacity.h"

// The game has already done each of these with the same rules. They run at the time that it names, so that both come to
// the same result.
namespace Quendel::Server
{
namespace
{
constexpr int mostSecondsAhead = 2; // the game counts whole seconds from its login
constexpr int mostSecondsLate = 60; // an older operation counts as that old

/// The rules, with the account's buildings and balances, for one operation on one building.
class Operation
{
public:
    Operation(Exchange& call, std::string building) : id(std::move(building)), _call(call), _own(call.OwnBelongings())
    {
        const int time = call.NumberInText("Time");
        Require(time <= call.now + mostSecondsAhead, ErrorCodes::BuildingsInvalidTime);
        rules.UpdateTime(std::max({time, _own.buildingTime, call.now - mostSecondsLate}));
        for (const auto& [templateId, row] : call.tables.buildings)
            rules.SetTemplates({std::make_shared<BuildingStaticModel>(row)});
        for (const auto& [buildingId, record] : _own.buildings)
            rules.SetData({std::make_shared<BuildingDynamicModel>(record)});
        rules.resources->definitions = call.tables.resources;
        rules.resources->resources = call.account.resources;
        rules.UpdateBoostState(id, false);
    }
    explicit Operation(Exchange& call) : Operation(call, call.Name("Id")) {}

    int NextLevel() const { return Record().level + 1; }

    void Produce()
    {
        const auto row = rules.GetTemplate(Record().templateId);
        row && row->produce_when_full ? rules.ProduceResources(id) : rules.ProduceCombinedResources(id);
    }

    /// Keeps and tells what the rules' last operation has done, or refuses with its code.
    void Conclude()
    {
        const BuildingOperationRecord& done = rules.lastOperation.value();
        Require(done.success, done.errorCode);
        for (const auto& [resource, row] : _call.tables.resources)
            _call.account.resources[resource] = rules.resources->Get(resource);
        _own.character.xp = SaturatedInt(static_cast<double>(_own.character.xp) + done.xp);
        _own.buildingTime = rules.time;

        JsonValue& news = _call.reply["dynamicData"];
        news["main_player"]["xp"] = _own.character.xp;
        if (const auto record = rules.GetData(id))
            news["buildings"][id] = ToJsonValue(_own.buildings[id] = *record);
        else
            _own.buildings.erase(id);
        _call.reply["buildingId"] = id;
        _call.ReplyWithPlayer();
    }

    const std::string id;
    BuildingsController rules;

private:
    const BuildingDynamicModel& Record() const
    {
        return RequireRow(_own.buildings, id, ErrorCodes::BuildingsInvalidInstanceId);
    }

    Exchange& _call;
    Belongings& _own;
};

/// The rules ask nothing of the building with the main one's id, so no other template may have it.
std::string TemplateToCreate(const Exchange& call, const Operation& operation)
{
    const std::string templateId = call.Parameter("templateId");
    const std::string& main = operation.rules.main_building_id;
    Require((operation.id == main) == (templateId == main), ErrorCodes::BuildingsInvalidId);
    return templateId;
}
} // namespace

void CreateMainBuilding(Exchange& call)
{
    Operation operation(call, BuildingsController().main_building_id);
    operation.rules.Create(operation.id, operation.id);
    operation.Conclude();
}

void CreateBuilding(Exchange& call)
{
    Operation operation(call);
    operation.rules.Create(operation.id, TemplateToCreate(call, operation));
    operation.Conclude();
}

void CreateBuildingInstantly(Exchange& call)
{
    Operation operation(call);
    operation.rules.CreateInstantly(operation.id, TemplateToCreate(call, operation));
    operation.Conclude();
}

void LevelUp(Exchange& call)
{
    Operation operation(call);
    operation.rules.Build(operation.id, operation.NextLevel());
    operation.Conclude();
}

void LevelUpInstantly(Exchange& call)
{
    Operation operation(call);
    operation.rules.BuildInstantly(operation.id, operation.NextLevel());
    operation.Conclude();
}

void CancelLevelUp(Exchange& call)
{
    Operation operation(call);
    BuildingsController& rules = operation.rules;
    ResourcesWarehouse capped = *rules.resources;
    rules.CancelBuild(operation.id);

    const BuildingOperationRecord& refund = rules.lastOperation.value();
    for (size_t i = 0; i < refund.resources.size(); ++i)
    {
        const std::string& resource = refund.resources[i];
        capped.Store(resource, RefundThatFits(rules, resource, refund.amounts[i], capped.Get(resource)));
        rules.resources->Set(resource, capped.Get(resource));
    }
    operation.Conclude();
}

void FinishLevelUp(Exchange& call)
{
    Operation operation(call);
    operation.rules.FinishBuild(operation.id);
    operation.Conclude();
}

void FinishLevelUpInstantly(Exchange& call)
{
    Operation operation(call);
    operation.rules.FinishBuildInstantly(operation.id);
    operation.Conclude();
}

void Boost(Exchange& call)
{
    Operation operation(call);
    operation.rules.BoostProduction(operation.id);
    operation.Conclude();
}

void Produce(Exchange& call)
{
    Operation operation(call);
    operation.Produce();
    operation.Conclude();
}

/// A building that can't produce now still gives what it holds.
void Collect(Exchange& call)
{
    Operation operation(call);
    operation.Produce();
    call.reply["productionValue"] = operation.rules.CollectResources(operation.id);
    operation.Conclude();
}
} // namespace Quendel::Server
