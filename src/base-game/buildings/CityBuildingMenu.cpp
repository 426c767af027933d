/*
 * Shows the player's buildings as a selectable list, runs building operations from its buttons and
 * writes the outcome to a label. InitializeInternal fetches the services that the rest relies on.
 * Select is the one place that changes the selection, and it also reloads the rows. Each frame
 * Update advances the buildings, finishing constructions and ending boosts, and then brings the
 * remaining time up to date. Balances are refreshed by subscription instead.
 */
#include "base-game/buildings/CityBuildingMenu.h"

#include "base-game/buildings/BuildingSystem.h"
#include "engine/canvas/Dropdown.h"
#include "engine/canvas/Text.h"
#include "engine/data/Text.h"
#include "game-data/GameStaticModel.h"
#include "rules/resources/ResourcesWarehouse.h"
#include "server-client/ErrorCodes.h"
#include "services/user/UserController.h"

namespace Quendel
{
namespace
{
const std::string noSelection = "NO BUILDING SELECTED";

// A row that the list uses again for other buildings, so SetData and SetCallback have to replace
// everything that the last one left.
class BuildingCellView : public UIComponent
{
public:
    void SetData(const Building& building, bool isSelected)
    {
        _text->SetText("Building " + building.Id());
        _templateLabel->SetText(building.TemplateId());
        _selectedMark->SetActive(isSelected);
    }

    /// Until the row is switched off.
    void SetCallback(std::function<void()> callback) { _callback = std::move(callback); }

private:
    void Describe(Fields& fields) override
    {
        fields("button", _button)("text", _text)("templateLabel", _templateLabel)("selectedMark", _selectedMark);
    }
    void Awake() override { _button->onClick.Call(this, &BuildingCellView::OnCellViewClick); }
    // The callback holds its building; dropping it keeps an idle row from selecting it or keeping
    // it alive.
    void OnDisable() override { _callback = nullptr; }

    void OnCellViewClick()
    {
        if (const auto callback = _callback) // a copy: it may have the row used anew
            callback();
    }

    Ref<Button> _button;
    Ref<Text> _text;
    Ref<Text> _templateLabel;
    Ref<GameObject> _selectedMark;
    std::function<void()> _callback;
};

const Registered<BuildingCellView> buildingCellView;
const Registered<CityBuildingMenu> cityBuildingMenu;
} // namespace

void CityBuildingMenu::Describe(Fields& fields)
{
    Menu::Describe(fields);
    fields("buildingsScroller", _buildingsScroller)("emptyNote", _emptyNote)("templateIdDropdown", _templateIdDropdown);
    fields("timeLeftLabel", _timeLeftLabel)("statsLabel", _statsLabel);
    fields("resultLabel", _resultLabel)("resourcesLabel", _resourcesLabel);
    fields("createButton", _createButton)("createInstantlyButton", _createInstantlyButton);
    fields("buildButton", _buildButton)("buildInstantlyButton", _buildInstantlyButton);
    fields("cancelButton", _cancelButton)("finishBuildInstantlyButton", _finishBuildInstantlyButton);
    fields("boostProductionButton", _boostProductionButton)("collectResourcesButton", _collectResourcesButton);
}

void CityBuildingMenu::InitializeInternal()
{
    object.Services().Fill(_buildingSystem, _gameStaticModel, _userController);
    _buildingsScroller->SetSource(this);
    _buildingSystem->Init();
    _templateIdDropdown->SetOptions(_gameStaticModel->All<BuildingStaticModel>().Ids());
    _resultLabel->SetText("");
    Select(nullptr);

    // Clears what an earlier initialization subscribed, so that a change does not refresh the
    // label more than once.
    _userController->UnSubscribeLocal(this);
    for (const std::string& id : _gameStaticModel->All<ResourceStaticModel>().Ids())
        _userController->SubscribeLocal(this, id, [this](int) { RefreshResources(); }); // some change only by a reply
}

void CityBuildingMenu::SubscribeToEventsInternal()
{
    BuildingSystem* system = _buildingSystem;
    Listen(_createButton->onClick, [this] { Create(&BuildingSystem::Create); });
    Listen(_createInstantlyButton->onClick, [this] { Create(&BuildingSystem::CreateInstantly); });
    ListenWithSelection(*_buildButton,
        [=, this](const Building& building) { ShowResult(system->Build(building.Id(), building.Level(), true)); });
    ListenWithSelection(*_buildInstantlyButton, [=, this](const Building& building) {
        ShowResult(system->BuildInstantly(building.Id(), building.Level(), true));
    });
    ListenWithSelection(*_finishBuildInstantlyButton,
        [=, this](const Building& building) { ShowResult(system->FinishBuildInstantly(building.Id(), true)); });
    ListenWithSelection(*_boostProductionButton,
        [=, this](const Building& building) { ShowResult(system->BoostProduction(building.Id())); });
    ListenWithSelection(*_cancelButton, std::bind_front(&CityBuildingMenu::Cancel, this));
    ListenWithSelection(*_collectResourcesButton, std::bind_front(&CityBuildingMenu::Collect, this));
    Select(_selectedBuilding); // the rows lose their callbacks while the menu is closed
}

void CityBuildingMenu::ListenWithSelection(Button& button, std::function<void(const Building&)> action)
{
    Listen(button.onClick, [this, action] {
        // A copy, which keeps the building alive through the action. Cancel, for one, reads its
        // level after the system may have dropped it, and then clears the selection.
        const auto building = _selectedBuilding;
        if (!building)
            return _resultLabel->SetText("ERROR: " + noSelection);
        action(*building);
        RefreshStats();
    });
}

int CityBuildingMenu::GetNumberOfCells() const
{
    return static_cast<int>(_buildingSystem->buildings.size());
}

ListCell* CityBuildingMenu::GetCell(RecycledList& list, int dataIndex)
{
    if (dataIndex >= GetNumberOfCells()) // somebody else has cancelled one
        return nullptr;
    const auto building = _buildingSystem->buildings[dataIndex];
    ListCell& cell = list.TakeCell("BuildingCellView");
    cell.object.name = "Cell " + std::to_string(dataIndex);
    auto& view = cell.object.Get<BuildingCellView>();
    view.SetData(*building, building == _selectedBuilding);
    // Holds the building and not its index, which shifts when another is removed.
    view.SetCallback([this, building] { Select(building); });
    return &cell;
}

// Taken by value, so Select(_selectedBuilding) keeps the selection and just reloads the rows, as
// after a creation. The reload is needed even for a mere change of selection, because GetCell sets
// the marks.
void CityBuildingMenu::Select(std::shared_ptr<Building> building)
{
    _selectedBuilding = std::move(building);
    _emptyNote->SetActive(_buildingSystem->buildings.empty());
    _buildingsScroller->ReloadData();
    RefreshStats();
    if (!_selectedBuilding)
        _timeLeftLabel->SetText(noSelection);
    // Makes the next Update write the time even if the numbers are the same: after a spell without
    // a selection, 0 and 0 would otherwise leave the old text standing.
    _shownSeconds.reset();
}

void CityBuildingMenu::Create(Operation create)
{
    const std::string templateId = _templateIdDropdown->CurrentText();
    if (ShowResult((_buildingSystem->*create)(_buildingSystem->GetNewBuildingId(templateId), templateId, true)))
        Select(_selectedBuilding);
}

void CityBuildingMenu::Cancel(const Building& building)
{
    // Below 0 the first construction was never finished, so the cancel has removed the building
    // and it must not stay selected. At level 0 or more only an upgrade has ended, and the
    // selection stays.
    if (ShowResult(_buildingSystem->CancelBuild(building.Id())) && building.Level() < 0)
        Select(nullptr);
}

void CityBuildingMenu::Collect(const Building& building)
{
    // This returns an amount and no error code, so ShowResult does not apply. The balances follow
    // only with the reply.
    const int amount = _buildingSystem->CollectResources(building.Id());
    _resultLabel->SetText("SUCCESS, resources collected: " + std::to_string(amount) +
        ", resource id: " + building.GetResourceProduced(building.Level()));
}

bool CityBuildingMenu::ShowResult(int code)
{
    const bool succeeded = code == ErrorCodes::BuildingsNone;
    _resultLabel->SetText(succeeded ? "SUCCESS" : "ERROR: " + std::to_string(code));
    return succeeded;
}

void CityBuildingMenu::Update(float)
{
    // Frames may come before InitializeInternal has filled the services.
    if (!_buildingSystem)
        return;
    AdvanceBuildings();
    if (_selectedBuilding)
        RefreshTimeLeft();
}

void CityBuildingMenu::AdvanceBuildings()
{
    // Has to come first: CheckBuildCompletion judges by the time that this sets.
    _buildingSystem->UpdateTime();
    // By index, with the size read anew and the building held by a copy, so the loop stays valid
    // if the list changes while a finish is carried out.
    for (size_t i = 0; i < _buildingSystem->buildings.size(); ++i)
    {
        const auto building = _buildingSystem->buildings[i];
        if (building->IsBuilding() && _buildingSystem->CheckBuildCompletion(building->Id()))
        {
            // If this is refused the building is still under construction, so it is tried again in
            // the next frame.
            ShowResult(_buildingSystem->FinishBuild(building->Id(), true));
            if (building == _selectedBuilding)
                RefreshStats();
        }
        else if (building->IsBoosted())
            _buildingSystem->UpdateBoostState(building->Id());
    }
}

void CityBuildingMenu::RefreshResources()
{
    std::vector<std::string> balances;
    for (const std::string& id : _gameStaticModel->All<ResourceStaticModel>().Ids())
        balances.push_back(id + ": " + std::to_string(_userController->GetResourceAmount(id)));
    _resourcesLabel->SetText(Join(balances, ", "));
}

void CityBuildingMenu::RefreshStats()
{
    const Building* building = _selectedBuilding.get();
    _statsLabel->SetText(!building ? noSelection
                                   : building->Id() + ", template: " + building->TemplateId() +
                ", level: " + std::to_string(building->Level()));
}

void CityBuildingMenu::RefreshTimeLeft()
{
    const Building& building = *_selectedBuilding;
    // The time is asked for the level under construction, one above the present: 0 for a new
    // building, which is at -1.
    const int build =
        building.IsBuilding() ? _buildingSystem->CalculateBuildRemainingTime(building.Id(), building.Level() + 1) : 0;
    const int boost = building.IsBoosted() ? _buildingSystem->CalculateRemainingBoostTime(building.Id()) : 0;
    // The exchange stores the new pair and returns the old, so the label is rewritten only when a
    // number changes, as from 9 and 0 to 8 and 0. After a reset the empty value equals no pair, so
    // the text is written.
    if (std::exchange(_shownSeconds, std::pair(build, boost)) != std::pair(build, boost))
        _timeLeftLabel->SetText(
            "BUILD TIME LEFT: " + std::to_string(build) + "s, BOOST TIME LEFT: " + std::to_string(boost) + "s");
}
} // namespace Quendel
