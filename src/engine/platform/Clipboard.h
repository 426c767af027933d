#pragma once

#include "engine/objects/Service.h"

#include <string>

namespace Quendel
{
/// The desktop's clipboard. Without a window the text stays in the game.
class Clipboard : public Service
{
public:
    void SetText(std::string text);
    /// What the game copied last.
    const std::string& GetText() const { return _text; }

private:
    std::string _text;
};
} // namespace Quendel
