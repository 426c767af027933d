#include "engine/canvas/RecycledList.h"

#include "engine/canvas/ScrollView.h"

#include <algorithm>

namespace Quendel
{
namespace
{
const Registered<RecycledList> recycledList;
}

RecycledList::RecycledList() : _scroll(object.Need<ScrollView>()) {}

void RecycledList::Describe(Fields& fields)
{
    fields("content", _content);
}

void RecycledList::ReloadData()
{
    FreeRowsOutside(0, 0);
    _first = _end = 0;
    _tops = {0};
    for (int index = 0, count = _source ? _source->GetNumberOfCells() : 0; index < count; ++index)
        _tops.push_back(_tops.back() + _source->GetCellSize(index));
    _content->SetHeight(_tops.back());
    _scroll.SetOffset(std::clamp(_scroll.Offset(), 0.0f, _scroll.Range()));
    ShowRowsInView();
}

ListCell& RecycledList::TakeCell(std::string_view templateName)
{
    for (ListCell* cell : _cells)
        if (cell && !cell->object.IsSetActive() && cell->cellIdentifier == templateName)
        {
            cell->object.SetActive(true);
            return *cell;
        }
    ListCell& cell = _content->object.Make(templateName).Need<ListCell>();
    cell.cellIdentifier = templateName;
    _cells.emplace_back(&cell);
    return cell;
}

void RecycledList::ShowRowsInView()
{
    if (!_source || !IsActive())
        return;
    const float top = _scroll.Offset();
    const auto rowsEnd = _tops.end() - 1;
    const int first = std::max(0, static_cast<int>(std::upper_bound(_tops.begin(), rowsEnd, top) - _tops.begin()) - 1);
    const int end = static_cast<int>(std::lower_bound(_tops.begin(), rowsEnd, top + rect.Size().y) - _tops.begin());
    if (first == _first && end == _end)
        return;

    FreeRowsOutside(first, end);
    for (int index = first; index < end; ++index)
        if (index < _first || index >= _end)
            ShowRow(index);
    _first = first;
    _end = end;
}

void RecycledList::FreeRowsOutside(int first, int end)
{
    for (ListCell* cell : _cells)
        if (cell && (cell->dataIndex < first || cell->dataIndex >= end))
            cell->object.SetActive(false);
}

void RecycledList::ShowRow(int index)
{
    ListCell* cell = _source->GetCell(*this, index);
    if (!cell)
        return;
    cell->dataIndex = index;
    cell->rect.Change([&](Placement& wanted) {
        wanted.x = {Distance(), Distance()};
        wanted.y = {Distance{0, _tops[index]}};
        wanted.height = {Length::Fixed, _tops[index + 1] - _tops[index]};
    });
}
} // namespace Quendel
