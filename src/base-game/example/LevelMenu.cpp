/*
 * Shows a thousand levels in a list that asks for its rows as it needs them. The menu fills its
 * data once and gives itself to the scroller as the source; the scroller then asks it for the
 * count, the row size and the cells, and a cell's view receives the data at its index. A click on
 * any row enters the same scene, whatever its level.
 */
#include "base-game/InstantMenu.h"
#include "base-game/mvc/View.h"
#include "core-runtime/kernel/Kernel.h"
#include "engine/canvas/RecycledList.h"
#include "engine/canvas/Text.h"

namespace Quendel
{
namespace
{
constexpr int levelCount = 1000;
constexpr int levelSceneId = 2;

struct LevelData
{
    std::string text;
};

class LevelCellView : public MVC::View<LevelData>
{
    void Describe(Fields& fields) override { fields("button", _button)("text", _text); }
    void Awake() override
    {
        _button->onClick.Call(this, [this] { object.Services().Get<Kernel>().EnterScene(levelSceneId); });
    }
    void Show(LevelData& level) override { _text->SetText(level.text); }

    Ref<Button> _button;
    Ref<Text> _text;
};

/// A long list, of which only the rows in view exist. They are made from the template that `cellPrefab` names, which
/// has a LevelCellView; without one the list shows nothing.
class LevelMenu : public InstantMenu, public IListSource
{
    void Describe(Fields& fields) override
    {
        Menu::Describe(fields);
        fields("scroller", _scroller)("cellPrefab", _cellPrefab);
    }

    void InitializeInternal() override
    {
        // The UI system initialises its menus again after a dispose. Without this check the list
        // would grow from 1000 to 2000 rows.
        if (!_dataList.empty())
            return;
        for (int level = 0; level < levelCount; ++level)
            _dataList.push_back(std::make_shared<LevelData>("Level " + std::to_string(level)));
        _scroller->SetSource(this);
        _scroller->ReloadData();
    }

    int GetNumberOfCells() const override { return static_cast<int>(_dataList.size()); }
    float GetCellSize(int) const override { return 100; }

    ListCell* GetCell(RecycledList& list, int dataIndex) override
    {
        if (_cellPrefab.empty())
            return nullptr;
        ListCell& cell = list.TakeCell(_cellPrefab);
        // The cell may have shown another level before, so it is given its data whenever it is
        // taken.
        cell.object.Get<LevelCellView>().UpdateView(_dataList[dataIndex]);
        return &cell;
    }

    Ref<RecycledList> _scroller;
    std::string _cellPrefab;
    std::vector<std::shared_ptr<LevelData>> _dataList;
};

const Registered<LevelCellView> levelCellView;
const Registered<LevelMenu> levelMenu;
} // namespace
} // namespace Quendel
