#pragma once

#include "base-game/InstantMenu.h"
#include "engine/canvas/RecycledList.h"

namespace Quendel
{
class BuildingSystem;
class Dropdown;
class GameStaticModel;
class Text;
class UserController;
struct Building;

/// The building tester: a developer runs each operation of the BuildingSystem by hand, and reads its result code.
/// While it is open it also finishes the constructions whose time is up. Its texts are not translated.
class CityBuildingMenu : public InstantMenu, public IListSource
{
    using Operation = int (BuildingSystem::*)(const std::string& id, const std::string& templateId, bool spend);

    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void SubscribeToEventsInternal() override;
    void Update(float) override;

    int GetNumberOfCells() const override;
    float GetCellSize(int) const override { return 200; }
    ListCell* GetCell(RecycledList& list, int dataIndex) override;

    void Select(std::shared_ptr<Building> building);
    void Create(Operation create);
    void ListenWithSelection(Button& button, std::function<void(const Building&)> action);
    void Cancel(const Building& building);
    void Collect(const Building& building);
    /// True for a success.
    bool ShowResult(int code);

    void AdvanceBuildings();
    void RefreshResources();
    void RefreshStats();
    void RefreshTimeLeft();

    Ref<RecycledList> _buildingsScroller;
    Ref<GameObject> _emptyNote;
    Ref<Dropdown> _templateIdDropdown;
    Ref<Text> _timeLeftLabel, _statsLabel, _resultLabel, _resourcesLabel;
    Ref<Button> _createButton, _createInstantlyButton, _buildButton, _buildInstantlyButton;
    Ref<Button> _cancelButton, _finishBuildInstantlyButton, _boostProductionButton, _collectResourcesButton;

    BuildingSystem* _buildingSystem = nullptr;
    GameStaticModel* _gameStaticModel = nullptr;
    UserController* _userController = nullptr;
    std::shared_ptr<Building> _selectedBuilding;
    std::optional<std::pair<int, int>> _shownSeconds; // of the construction and of the boost
};
} // namespace Quendel
