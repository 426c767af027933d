#include "engine/outside/support/LocalSupport.h"

#include "engine/objects/Container.h"
#include "engine/outside/support/Browser.h"
#include "engine/platform/Files.h"
#include "engine/platform/Localization.h"

namespace Quendel
{
void LocalSupport::Inject(Container& container)
{
    container.Fill(_browser, _files, _texts);
}

void LocalSupport::ShowPage()
{
    const std::string translated = "help/" + ToLower(_texts->Language()) + ".html";
    _browser->OpenOwnPage(_files->Find(translated) ? translated : "help/en.html");
}
} // namespace Quendel
