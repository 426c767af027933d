/*
 * Draws the overlay's widgets with Dear ImGui, each from the value it is given, and returns the
 * value after this frame's input. Nothing is stored here, so the calls belong inside the draw
 * function of a pass and the caller keeps the results. Number fields are text fields: the value is
 * written out, edited as text and read back, and the old value stays if the text is no number. The
 * library knows a control by its label, which is why the labels carry "##" and "###" marks.
 */
#include "base-game/overlay/GameEditorUI.h"

#include "base-game/overlay/GameEditor.h"
#include "engine/data/Text.h"

#include <imgui/imgui.h>
#include <imgui/imgui_stdlib.h>

#include <cfloat>
#include <utility>

namespace Quendel::GameEditorUI
{
namespace
{
constexpr float indent = 12;
// To the library a tiny negative width means up to the right edge.
const ImVec2 wholeRow(-FLT_MIN, 0);

/// Writes the label, and returns the name for the control that fills the rest of its row.
std::string BeginRow(const std::string& label)
{
    Label(label);
    SameRow();
    ImGui::SetNextItemWidth(wholeRow.x);
    // What follows "##" is not shown but still counts for the control's identity.
    return "##" + label;
}

bool LeftButton(const std::string& text)
{
    ImGui::PushStyleVar(ImGuiStyleVar_ButtonTextAlign, {0, 0.5f});
    const bool isPressed = ImGui::Button(text.c_str(), wholeRow);
    ImGui::PopStyleVar();
    return isPressed;
}

void Separator(float height)
{
    const ImVec2 at = ImGui::GetCursorScreenPos();
    const ImVec2 size(ImGui::GetContentRegionAvail().x, height);
    ImGui::GetWindowDrawList()->AddRectFilled(
        at, {at.x + size.x, at.y + size.y}, ImGui::GetColorU32(ImGuiCol_Separator), 2);
    // Drawing into the list moves no cursor, so this claims the space; otherwise the next widget
    // would cover the bar.
    ImGui::Dummy(size);
}

void KeepOnly(std::string& text, std::string_view letters)
{
    std::erase_if(text, [&](char letter) { return letters.find(letter) == letters.npos; });
}
} // namespace

void Box(const std::string& text)
{
    // Always drawn as selected, for the filled background of a heading; clicks on it are ignored.
    ImGui::Selectable(text.c_str(), true);
}

void Label(const std::string& text)
{
    ImGui::AlignTextToFramePadding();
    // Passed through "%s", so that a percent sign in the text is not taken for a format.
    ImGui::TextWrapped("%s", text.c_str());
}

bool Button(const std::string& text)
{
    return ImGui::Button(text.c_str());
}

void SameRow()
{
    ImGui::SameLine();
}

void SeparatorWide()
{
    Separator(10);
}

void SeparatorMedium()
{
    Separator(8);
}

void SeparatorThin()
{
    Separator(4);
}

std::string TextField(const std::string& label, std::string value)
{
    ImGui::InputText(BeginRow(label).c_str(), &value);
    return value;
}

int IntField(const std::string& label, int value)
{
    return ReadInt(TextField(label, std::to_string(value)), value);
}

float FloatField(const std::string& label, float value)
{
    const std::string shown = FloatText(value);
    const std::string typed = TextField(label, shown);
    // Text that was not edited must not be read back, as it shows only seven decimals: 0.000000001
    // is shown as ".0" and would turn into 0.
    return typed == shown ? value : ReadFloat(typed, value);
}

bool Toggle(const std::string& label, bool value)
{
    ImGui::Checkbox(BeginRow(label).c_str(), &value);
    return value;
}

float Slider(const std::string& label, float value, float minValue, float maxValue)
{
    ImGui::SliderFloat(BeginRow(label).c_str(), &value, minValue, maxValue, "%.3f");
    return value;
}

bool StartCollapse(const std::string& label, bool open)
{
    // With "###" the identity comes from the label alone, so the button remains the same one when
    // its arrow changes.
    const bool isPressed = LeftButton((open ? "▼ " : "▷ ") + label + "###" + label);
    ImGui::Indent(indent);
    ImGui::PushID(label.c_str());
    // A press turns the state around: open and pressed gives false, closed and pressed gives true.
    return open != isPressed;
}

void EndCollapse()
{
    ImGui::PopID();
    ImGui::Unindent(indent);
}

int ListPicker(const std::string& label, int pick, const std::vector<std::string>& names, bool& isOpen)
{
    // The list must not be empty, because at(0) would then throw.
    if (pick < 0 || pick >= std::ssize(names))
        pick = 0;
    // The "#" and the "##" from BeginRow join to "###", which keeps the button's identity when the
    // pick changes. BeginRow also draws the label, before the button, as it is part of the
    // argument.
    if (ImGui::Button((names.at(pick) + "#" + BeginRow(label)).c_str(), wholeRow))
        isOpen = !isOpen;
    // The number of rows is fixed before the loop, so a pick that closes the list still lets the
    // remaining rows be drawn in this frame.
    for (int i = 0, rows = isOpen ? std::ssize(names) : 0; i < rows; ++i)
    {
        Label(i == pick ? " > " : " - ");
        SameRow();
        if (LeftButton(names[i] + "##" + label + std::to_string(i)))
        {
            pick = i;
            isOpen = false;
        }
    }
    return pick;
}

std::string ListPicker(
    const std::string& label, const std::string& pick, const std::vector<std::string>& names, bool& isOpen)
{
    // For a name that is not found the index equals the size, which the other picker turns into 0.
    return names.at(ListPicker(label, static_cast<int>(std::ranges::find(names, pick) - names.begin()), names, isOpen));
}

bool BackButton(GameEditor& editor)
{
    const bool isPressed = Button("Back");
    if (isPressed)
        editor.PopMenu();
    return isPressed;
}

std::string FloatText(float value)
{
    char digits[64];
    // By way of NumberText, as the float 3.14 itself would print as 3.1400001. The sign is left
    // off here and put in front at the end, so that -0.5 becomes "-.5".
    std::snprintf(digits, sizeof digits, "%.7f", std::abs(ParseNumber(NumberText(value)).value_or(0)));
    std::string text(digits + (digits[0] == '0' ? 1 : 0));
    // Cuts trailing zeros but keeps one digit after the point. In "2.0000000" the last other
    // character is the point at 1, so the maximum is 2 and the length 3: "2.0".
    text.resize(std::max(text.find_last_not_of('0'), text.find('.') + 1) + 1);
    return (value < 0 ? "-" : "") + text;
}

int ReadInt(std::string typed, int before)
{
    KeepOnly(typed, "-0123456789");
    const auto number = ParseInteger(typed);
    // The parsed integer can be wider than an int; one that does not fit is refused rather than
    // cut off.
    return number && std::in_range<int>(*number) ? static_cast<int>(*number) : before;
}

float ReadFloat(std::string typed, float before)
{
    KeepOnly(typed, "-.0123456789");
    const auto number = ParseNumber(typed);
    // Checked before the cast, since a double beyond the range of float has no defined result
    // there.
    return number && std::abs(*number) <= FLT_MAX ? static_cast<float>(*number) : before;
}
} // namespace Quendel::GameEditorUI
