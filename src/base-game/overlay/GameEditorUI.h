#pragma once

#include <string>
#include <vector>

namespace Quendel
{
class GameEditor;
}

/// The widgets of the overlay's menus. Each lays itself out, and returns what the input of this frame made of its
/// value; the menu keeps that, and passes it again in the next. A label occurs once in a menu.
namespace Quendel::GameEditorUI
{
void Box(const std::string& text);
void Label(const std::string& text);
bool Button(const std::string& text);
/// The next widget stands beside the last.
void SameRow();

void SeparatorWide();
void SeparatorMedium();
void SeparatorThin();

std::string TextField(const std::string& label, std::string value);
int IntField(const std::string& label, int value);
float FloatField(const std::string& label, float value);
bool Toggle(const std::string& label, bool value);
float Slider(const std::string& label, float value, float minValue, float maxValue);

/// Draw the content only if this returns true, and call EndCollapse in any case.
bool StartCollapse(const std::string& label, bool open);
void EndCollapse();

/// A pick that is not in the list is its first name.
int ListPicker(const std::string& label, int pick, const std::vector<std::string>& names, bool& isOpen);
std::string ListPicker(
    const std::string& label, const std::string& pick, const std::vector<std::string>& names, bool& isOpen);

bool BackButton(GameEditor& editor);

// What the number fields show, and make of a typed text: the value before, if the rest of it is no number.
std::string FloatText(float value);
int ReadInt(std::string typed, int before);
float ReadFloat(std::string typed, float before);
} // namespace Quendel::GameEditorUI
