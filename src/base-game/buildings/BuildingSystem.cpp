/*
 * Carries out building actions on the local rules at once and tells the server afterwards. An
 * action brings the rules up to date, runs the operation, returns the error code if it was
 * refused, and otherwise books the resources and sends a call. The rules, the player's data and
 * the warehouse share the building records, so a building is added to or removed from all of them
 * together. Calls still under way are remembered with the resources they moved, so that a reply's
 * balances can be corrected. Init has to run before any action.
 */
#include "base-game/buildings/BuildingSystem.h"

#include "base-game/utilities/RandomIdGenerator.h"
#include "core-runtime/bus/MessageBus.h"
#include "engine/outside/analytics/Analytics.h"
#include "game-data/GameDynamicModel.h"
#include "game-data/characters/Character.h"
#include "rules/buildings/Capacity.h"
#include "server-client/CallEvents.h"
#include "server-client/CallFactory.h"
#include "server-client/ErrorCodes.h"
#include "server-client/ServerTimeController.h"
#include "services/calls/BuildingCalls.h"
#include "services/user/UserController.h"

namespace Quendel
{
void BuildingSystem::Inject(Container& container)
{
    container.Fill(_rules, _buildingWarehouse, _charactersWarehouse, _gameStaticModel, _gameDynamicModel);
    container.Fill(_analyticsProvider, _userController, _serverTime, _callFactory, _messageBus, _clock, _random);
    // Only after the Fill above, which provides the bus.
    _messageBus->Subscribe<CallSuccessEvent>(this, &BuildingSystem::OnReply);
}

void BuildingSystem::Init()
{
    // The rules outlive a restart of the game's data, so the old templates and records go first.
    _rules->Clear();
    for (const auto& [id, row] : _gameStaticModel->All<BuildingStaticModel>())
        _rules->buildings_templates[id] = row;
    _rules->SetData(_gameDynamicModel->GetBuildingsArray());
    _rules->resources->InitWithArray(_gameStaticModel->GetResourcesArray());

    buildings.clear();
    // Follows the player's records, not the warehouse. A record the warehouse has no building for
    // is left out of the list.
    for (const auto& [id, record] : _gameDynamicModel->buildings)
        if (auto building = _buildingWarehouse->Find(id))
            buildings.push_back(std::move(building));
}

void BuildingSystem::UpdateTime()
{
    _rules->UpdateTime(_serverTime->GetServerTimestamp());
}

void BuildingSystem::UpdateResources()
{
    // The rules check costs against their own copy of the balances. It is overwritten from the
    // user's before each action; the user's are changed only when an operation is booked.
    for (const auto& [id, resource] : _gameStaticModel->All<ResourceStaticModel>())
        _rules->resources->Set(id, _userController->GetResourceAmount(id));
}

BuildingsController& BuildingSystem::CurrentRules()
{
    UpdateTime();
    UpdateResources();
    return *_rules;
}

int BuildingSystem::Refusal() const
{
    // Speaks of the latest operation only, so it has to be read before the rules run another.
    return _rules->lastOperation->errorCode;
}

template <class Call>
void BuildingSystem::Send(const Operation& done, const Report& report, Check check)
{
    const auto call = _callFactory->Create<Call>();
    // Decided at compile time, since only calls for new buildings are given a template. The main
    // building's call gets no id, because its id is its template's.
    if constexpr (std::derived_from<Call, CallNewBuildingBase>)
        call->SetStaticId(done.buildingTemplateId);
    if constexpr (!std::same_as<Call, CallCreateMainBuilding>)
        call->SetId(done.buildingDataId);
    Send(*call, done, report, std::move(check));
}

std::string BuildingSystem::GetNewBuildingId(const std::string& templateId)
{
    // Create recognises the main building by this equality of id and template id; others get a
    // generated id.
    return templateId == _rules->main_building_id ? templateId : RandomIdGenerator::GenerateNewId(*_clock, *_random);
}

int BuildingSystem::Create(const std::string& id, const std::string& templateId, bool spendResources)
{
    if (!CurrentRules().Create(id, templateId, spendResources))
        return Refusal();
    const auto done = ApplyResourceCosts(spendResources);
    // Possible only after the rules have accepted, since the record it shares out is the one they
    // have just made.
    AddBuilding(id);
    const Report report{"BUILDING_CREATE_FAILED", "create building of type " + templateId, "Build", NameOf(id)};
    if (id == _rules->main_building_id)
        Send<CallCreateMainBuilding>(done, report, SameConstruction(id));
    else
        Send<CallCreate>(done, report, SameConstruction(id));
    return done.errorCode;
}

int BuildingSystem::CreateInstantly(const std::string& id, const std::string& templateId, bool spendResources)
{
    if (!CurrentRules().CreateInstantly(id, templateId, spendResources))
        return Refusal();
    const auto done = ApplyResourceCosts(spendResources);
    AddBuilding(id);
    const std::string what = "create building of type " + templateId + " using premium";
    Send<CallCreateInstantly>(
        done, {"BUILDING_CREATE_INSTANTLY_FAILED", what, "Build", NameOf(id)}, SameConstruction(id));
    AddExperience(done.xp);
    return done.errorCode;
}

int BuildingSystem::Build(const std::string& id, int level, bool spendResources)
{
    // The rules get one more than the caller's level, while the failure text names the caller's:
    // level 1 goes to the rules as 2.
    if (!CurrentRules().Build(id, level + 1, spendResources))
        return Refusal();
    const auto done = ApplyResourceCosts(spendResources);
    const std::string what = "upgrade building " + Title(id) + " to level " + std::to_string(level);
    Send<CallLevelUp>(done, {"BUILDING_CREATE_FAILED", what, "Build", NameOf(id)}, SameConstruction(id));
    return done.errorCode;
}

int BuildingSystem::BuildInstantly(const std::string& id, int level, bool spendResources)
{
    if (!CurrentRules().BuildInstantly(id, level + 1, spendResources))
        return Refusal();
    const auto done = ApplyResourceCosts(spendResources);
    const std::string what = "upgrade building " + Title(id) + " to level " + std::to_string(level) + " using premium";
    Send<CallLevelUpInstantly>(
        done, {"BUILDING_BUILD_INSTANTLY_FAILED", what, "Build", NameOf(id)}, SameConstruction(id));
    AddExperience(done.xp);
    return done.errorCode;
}

// Takes a copy of the id: a caller may pass the one inside the building's own record, which can
// vanish with RemoveBuilding while the id is still needed.
int BuildingSystem::CancelBuild(std::string id)
{
    // Composed before the rules act, since they may drop the record and the title would lose its
    // template.
    const std::string what = "cancel construction of building " + Title(id);
    if (!CurrentRules().CancelBuild(id))
        return Refusal();
    const auto done = ApplyResourceRewards();
    // Cancelling can leave the rules without a record. The building must then leave the list, the
    // warehouse and the player's data as well.
    if (!_rules->GetData(id))
        RemoveBuilding(id);
    // Taken from the operation, as NameOf would need the record that may be gone.
    const std::string& templateId = done.buildingTemplateId;
    const Report report{"BUILDING_CANCEL_FAILED", what, "Cancel", templateId, ResourceEvent::EType::Addition};
    Send<CallCancelLevelUp>(done, report, SameConstruction(id));
    return done.errorCode;
}

int BuildingSystem::FinishBuild(const std::string& id, bool spendResources)
{
    if (!CurrentRules().FinishBuild(id))
        return Refusal();
    const auto done = ApplyResourceCosts(spendResources);
    // Without an item type in the report, success sends no resource events.
    Send<CallFinishLevelUp>(done, {"BUILDING_FINISH_FAILED", "finish construction of building " + Title(id)});
    AddExperience(done.xp);
    return done.errorCode;
}

int BuildingSystem::FinishBuildInstantly(const std::string& id, bool spendResources)
{
    if (!CurrentRules().FinishBuildInstantly(id, spendResources))
        return Refusal();
    const auto done = ApplyResourceCosts(spendResources);
    const std::string what = "finish building " + Title(id) + " using premium";
    const Report report{"BUILDING_FINISH_INSTANTLY_FAILED", what, "Build", NameOf(id)};
    Send<CallFinishLevelUpInstantly>(done, report, SameConstruction(id));
    AddExperience(done.xp);
    return done.errorCode;
}

int BuildingSystem::BoostProduction(const std::string& id)
{
    if (!CurrentRules().BoostProduction(id))
        return Refusal();
    const auto done = ApplyResourceCosts(true);
    const std::string what = "boost production of building " + Title(id);
    // Boosting changes neither level nor construction, so the reply is tested for the boost
    // itself.
    Send<CallBoost>(done, {"BUILDING_BOOST_FAILED", what, "Boost", "BOOST-" + NameOf(id)},
        [](const BuildingDynamicModel* record) { return record && record->bIsBoosted != 0; });
    return done.errorCode;
}

int BuildingSystem::CollectResources(const std::string& id)
{
    const auto building = _buildingWarehouse->Find(id);
    if (!building)
        return 0;
    BuildingsController& rules = CurrentRules();
    // Brings production up to the present time first, so that the amount collected includes it.
    // The template decides which of the two ways applies.
    building->Template->produce_when_full ? rules.ProduceResources(id) : rules.ProduceCombinedResources(id);
    const int amount = rules.CollectResources(id);
    // Not booked through ApplyResourceRewards: nothing is listed as moved, so OnReply adds nothing
    // for this call.
    const Operation done{*rules.lastOperation};
    const std::string what = "collect resources from building " + Title(id);
    Send<CallCollect>(
        done, {"BUILDING_COLLECT_FAILED", what, "Collect", building->TemplateId(), ResourceEvent::EType::Addition});
    return amount;
}

int BuildingSystem::ProduceAndCollectResources(const std::string& id)
{
    if (!CurrentRules().GetData(id))
        return 0;
    // Sent ahead of the collect call, and with the id alone, as no resources change hands in this
    // step.
    Send<CallProduce>(
        {{.buildingDataId = id}}, {"BUILDING_PRODUCE_FAILED", "produce resources from building " + Title(id)});
    return CollectResources(id);
}

bool BuildingSystem::CheckBuildCompletion(const std::string& id)
{
    return _rules->CheckBuildCompletion(id);
}

int BuildingSystem::CalculateBuildRemainingTime(const std::string& id, int level)
{
    UpdateTime();
    return _rules->CalculateBuildRemainingTime(id, level);
}

int BuildingSystem::CalculateRemainingBoostTime(const std::string& id)
{
    UpdateTime();
    return _rules->CalculateRemainingBoostTime(id);
}

bool BuildingSystem::UpdateBoostState(const std::string& id)
{
    return CurrentRules().UpdateBoostState(id);
}

int BuildingSystem::GetMaxCapacity(const std::string& resourceName) const
{
    return WarehouseCapacity(*_rules, resourceName);
}

int BuildingSystem::GetPremiumForResource(const std::string& resourceName, int amount) const
{
    return _rules->resources->CalculateConversionToPremium(resourceName, amount);
}

BuildingSystem::Operation BuildingSystem::ApplyResourceCosts(bool spendResources)
{
    // A copy, because spending below may wake a watcher of the balance whose own action would
    // replace the last operation.
    Operation done{*_rules->lastOperation};
    for (size_t i = 0; spendResources && i < done.resources.size(); ++i)
    {
        // Signed as the balance sees it: a cost of 50 is noted as -50. If nothing is to be spent,
        // the list stays empty.
        done.moved.push_back({done.resources[i], -done.amounts[i]});
        _userController->SpendResource(done.resources[i], done.amounts[i]);
    }
    return done;
}

BuildingSystem::Operation BuildingSystem::ApplyResourceRewards()
{
    Operation done{*_rules->lastOperation};
    for (size_t i = 0; i < done.resources.size(); ++i)
    {
        const std::string& resource = done.resources[i];
        const int balance = _userController->GetResourceAmount(resource);
        // The amount that fits is worked out from the present balance, and the same figure is
        // noted and added. It can differ from the operation's amount, so a later correction must
        // use this one.
        done.moved.push_back({resource, RefundThatFits(*_rules, resource, done.amounts[i], balance)});
        _userController->AddResourceAmount(resource, done.moved.back().amount);
    }
    return done;
}

void BuildingSystem::AddExperience(int xp)
{
    // Without a main character, or one in the warehouse, the experience is dropped silently.
    const CharacterDynamicModel* main = _gameDynamicModel->GetMainCharacter();
    if (const auto user = main ? _charactersWarehouse->Find(main->id) : nullptr)
        user->Data->xp.Set(user->Data->xp.Get() + xp);
}

void BuildingSystem::AddBuilding(const std::string& id)
{
    const auto record = _rules->GetData(id);
    // The building holds the template by a bare pointer and does not keep it alive, but it shares
    // ownership of the record.
    const auto building = std::make_shared<Building>(_rules->GetTemplate(record->templateId).get(), record);
    _gameDynamicModel->buildings.Set(id, record);
    _buildingWarehouse->RegisterAndResolve(id, building);
    buildings.push_back(building);
}

void BuildingSystem::RemoveBuilding(const std::string& id)
{
    // Has to come before Unregister, because the warehouse is asked which building to erase.
    std::erase(buildings, _buildingWarehouse->Find(id));
    _buildingWarehouse->Unregister(id);
    _gameDynamicModel->buildings.Remove(id);
}

std::string BuildingSystem::Title(const std::string& id) const
{
    const auto record = _rules->GetData(id);
    return id + "(" + (record ? record->templateId : "") + ")";
}

std::string BuildingSystem::NameOf(const std::string& id) const
{
    // Needs a record and a template that the rules still hold; neither is tested, unlike in Title.
    return _rules->GetTemplate(_rules->GetData(id)->templateId)->name;
}

BuildingSystem::Check BuildingSystem::SameConstruction(const std::string& id)
{
    // Copies the record as it is now, since the shared one may change before the answer. Success
    // is tracked only if template, level and construction state then still agree; the flags are
    // compared as zero or not zero.
    if (const auto left = _rules->GetData(id))
        return [expected = *left](const BuildingDynamicModel* record) {
            return record && record->templateId == expected.templateId && record->level == expected.level &&
                (record->bIsBuilding != 0) == (expected.bIsBuilding != 0);
        };
    return [this, id](const BuildingDynamicModel*) { // a reply can't say that a record is gone
        if (!_rules->GetData(id))
            _gameDynamicModel->buildings.Remove(id); // but an earlier one may have brought it back
        return true;
    };
}

void BuildingSystem::Send(CallBuildingsBase& call, const Operation& done, const Report& report, Check check)
{
    const auto onOk = [=, this](CallBuildingsBase& answered) {
        // Once answered, the server's balances include this call. If its entry stayed, OnReply
        // would count its amounts twice.
        _underWay.erase(answered.weak_from_this());
        if (!report.itemType.empty() && (!check || check(_gameDynamicModel->buildings.Find(done.buildingDataId))))
            TrackBuildingEvents(done, report);
    };
    // A failure takes back neither the operation nor the resources here; it only forgets the call
    // and reports the error.
    const auto onFail = [this, report](CallBuildingsBase& failed) {
        _underWay.erase(failed.weak_from_this());
        const auto message = "Failed to " + report.failure + " with error code " + std::to_string(failed.errorCode);
        _analyticsProvider->SendEvent(ErrorEvent{report.failureName, ErrorEvent::ESeverity::Error, message});
    };
    // Entered before the call is made: an answer that came during Call would find nothing to
    // erase, and the entry would be added after it. The key is a weak pointer, so this table does
    // not keep a call alive.
    _underWay[call.weak_from_this()] = done.moved;
    // The time the rules worked with, not a new reading of the clock, so the server is told the
    // moment at which the operation was judged.
    call.SetTime(_rules->time);
    call.Call(this, onOk, onFail);
}

/// The balances in a reply know nothing yet of the calls that are still under way.
void BuildingSystem::OnReply(const CallSuccessEvent& event)
{
    // A call that was destroyed without an answer never reached its handlers; its entry is removed
    // here.
    std::erase_if(_underWay, [](const auto& entry) { return entry.first.expired(); });
    if (_underWay.empty())
        return;
    std::vector<BuildingCost> unknown; // first, since who watches a balance may send the next call
    for (const auto& [call, moved] : _underWay)
        unknown.insert(unknown.end(), moved.begin(), moved.end());
    const JsonValue reply = JsonValue::Parse(event.Reply);
    const JsonValue* player = reply.Find("player");
    const JsonValue* balances = player ? player->Find("resources") : nullptr;
    // If a reply says 100 while a call that spent 30 is under way, -30 is added and the balance is
    // 70. A resource the reply doesn't name is skipped, as its local balance already counts the
    // move.
    for (const auto& [resource, amount] : unknown)
        if (balances && balances->Find(resource))
            _userController->AddResourceAmount(resource, amount);
}

void BuildingSystem::TrackBuildingEvents(const BuildingOperationRecord& operation, const Report& report)
{
    // Resources and amounts are matched by index, so both lists need the same length. Amounts go
    // out as the operation holds them; the report's flow tells gain from cost, and zero amounts
    // make no event.
    for (size_t i = 0; i < operation.resources.size(); ++i)
        if (operation.amounts[i] != 0)
            _analyticsProvider->SendEvent(ResourceEvent{
                report.flow, report.itemType, report.itemId, operation.amounts[i], operation.resources[i]});
}
} // namespace Quendel
