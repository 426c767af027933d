#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasTweens.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/ScrollView.h"
#include "engine/canvas/Text.h"

namespace Quendel
{
namespace
{
/// The smallest whole view, that of the template SamplePanel: its button puts the typed name on its list.
class GuestList : public UIComponent
{
    void Describe(Fields& fields) override { fields("list", _list)("nameField", _nameField)("addButton", _addButton); }
    void Awake() override;
    void AddGuest();

    Ref<ScrollView> _list;
    Ref<InputField> _nameField;
    Ref<Button> _addButton;
};

const Registered<GuestList> guestList;

void GuestList::Awake()
{
    _addButton->onClick.Call(this, &GuestList::AddGuest);
    _nameField->onValueChanged.Call(
        this, [this](const std::string& name) { _addButton->SetInteractable(!name.empty()); });
}

void GuestList::AddGuest()
{
    _list->Content().object.Make("SampleGuest").FindBelow<Text>()->SetText(_nameField->GetText());
    _nameField->SetText("");
    TweenVerticalPosition(*_list, 0, theme.motions.Get("snap").seconds);
}
} // namespace
} // namespace Quendel
