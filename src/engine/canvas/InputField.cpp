#include "engine/canvas/InputField.h"

#include "engine/canvas/FilteredInputModule.h"
#include "engine/canvas/drawing/Fonts.h"
#include "engine/canvas/drawing/Painter.h"
#include "engine/data/Letters.h"
#include "engine/platform/Input.h"

namespace Quendel
{
namespace
{
const Registered<InputField> inputField;

constexpr float height = 112;
constexpr float border = 4;
constexpr float margin = 36;
const vec2 caretSize(4, 48);
constexpr float blinkSeconds = 1;
} // namespace

InputField::InputField()
{
    rect.Change([](Placement& wanted) { wanted.width = {Length::Fill, 1}; });
    rect.SetHeight(height);
}

void InputField::Describe(Fields& fields)
{
    Selectable::Describe(fields);
    fields("text", _text)("characterLimit", characterLimit);
}

void InputField::Inject(Container& container)
{
    container.Fill(_module, _fonts, _input);
}

void InputField::SetText(const std::string& text)
{
    const std::string taken = characterLimit > 0 ? FirstLetters(text, characterLimit) : text;
    _sinceTyping = 0;
    if (taken != std::exchange(_text, taken))
        onValueChanged(taken);
}

void InputField::Focus()
{
    _module->Select(&object);
}

void InputField::OnSelect()
{
    _isFocused = true;
    _sinceTyping = 0;
    if (!IsInteractable())
        Unfocus();
}

void InputField::Unfocus()
{
    if (_isFocused)
        _module->Select(nullptr);
}

void InputField::OnDisable()
{
    Selectable::OnDisable();
    Unfocus();
}

void InputField::Update(float seconds)
{
    if (!_isFocused || !IsInteractable())
        return;
    _sinceTyping += seconds;
    Type(_input->ThisFrame().text);
    for (const Key key : _input->ThisFrame().keys)
        if (key == Key::Backspace)
            SetText(FirstLetters(_text, CountLetters(_text) - 1));
        else if (key == Key::Enter)
            Unfocus();
}

void InputField::Type(std::string_view typed)
{
    while (!typed.empty())
    {
        const std::string letter = FirstLetters(typed, 1);
        typed.remove_prefix(letter.size());
        if (static_cast<unsigned char>(letter.front()) >= ' ')
            SetText(_text + letter);
    }
}

void InputField::Paint(Painter& painter)
{
    const Color fill = theme.ParseColor(Interactable() ? "paper" : "mist");
    const Color rim = theme.ParseColor(_isFocused ? "sky" : "line");
    painter.Box({fill, theme.measures.Get("card"), border, rim}, vec2(0), painter.Size());
    painter.Cut({margin - border, 0}, painter.Size() - vec2(2 * (margin - border), 0));
    PaintLine(painter);
}

/// A text that is too long shows its end while it is typed.
void InputField::PaintLine(Painter& painter)
{
    const TextStyle& style = theme.texts.Get("label");
    const vec2 size = painter.Size();
    const float width = _fonts->Width(style.font, _text) * style.size;
    const float left = _isFocused ? std::min(margin, size.x - margin - caretSize.x - width) : margin;

    Painter::Pen pen{style.font, style.size, size.y};
    pen.colors = Gradient(style.color);
    painter.Letters(_text, {left, 0}, pen);

    if (_isFocused && std::fmod(_sinceTyping, blinkSeconds) < blinkSeconds / 2)
        painter.Box({theme.ParseColor("sky")}, {left + width + 2, (size.y - caretSize.y) / 2}, caretSize);
}
} // namespace Quendel
