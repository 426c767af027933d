#include "engine/canvas/Dropdown.h"

#include "engine/canvas/Text.h"

namespace Quendel
{
namespace
{
const Registered<Dropdown> dropdown;
}

void Dropdown::Describe(Fields& fields)
{
    fields("button", _button)("captionLabel", _captionLabel);
    fields("list", _list)("options", _optionsHolder)("outside", _outside);
}

void Dropdown::Awake()
{
    _rows = Pool<Button>(*_optionsHolder, "DropdownOption");
    _button->onClick.Call(this, &Dropdown::Open);
    _outside->onClick.Call(this, &Dropdown::Close);
}

void Dropdown::SetOptions(std::vector<std::string> options)
{
    Close();
    _options = std::move(options);
    _value = 0;
    _captionLabel->SetText(CurrentText());
}

void Dropdown::Open()
{
    _rows.ReturnAll();
    for (int index = 0; index < std::ssize(_options); ++index)
    {
        Button& row = _rows.Take();
        row.object.name = "Option " + _options[index];
        Text& label = *row.object.FindBelow<Text>(Which::All);
        label.SetText(_options[index]);
        label.SetColor(theme.ParseColor(index == _value ? "sky" : "ink"));
        row.onClick.Forget(this);
        row.onClick.Call(this, [this, index] { Choose(index); });
    }
    _list->SetActive(!_options.empty());
}

void Dropdown::Choose(int index)
{
    Close();
    if (std::exchange(_value, index) == index)
        return;
    _captionLabel->SetText(CurrentText());
    onValueChanged(index);
}
} // namespace Quendel
