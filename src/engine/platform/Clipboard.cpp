#include "engine/platform/Clipboard.h"

#include <SDL.h>

namespace Quendel
{
void Clipboard::SetText(std::string text)
{
    _text = std::move(text);
    if (SDL_WasInit(SDL_INIT_VIDEO))
        SDL_SetClipboardText(_text.c_str());
}
} // namespace Quendel
