#include "engine/support/LocalSupport.h"

#include "engine/Container.h"
#include "engine/Files.h"
#include "engine/Localization.h"
#include "engine/support/Browser.h"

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
