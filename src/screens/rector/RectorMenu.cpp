/*
 * Lets the player pick one of a numbered set of portraits and keeps the pick. The controller asks
 * the service how many there are, the view hands that count to its selection widget, and the base
 * menu has the widget refreshed once the menu is open. Accepting reads the index back from the
 * widget.
 */
#include "screens/rector/RectorMenu.h"

#include "campus/zones/Rector.h"
#include "game-data/save/SaveService.h"
#include "ui/widgets/PaginationScroll.h"

namespace Quendel
{
namespace
{
const Registered<RectorMenu> rectorMenu;

constexpr auto ICON_RECTOR_NAME = "sprite_rector_";
} // namespace

void RectorMenu::Describe(Fields& fields)
{
    IdentityMenu::Describe(fields);
    fields("rectorSelection", _rectorSelection);
}

void RectorMenu::InitializeInternal()
{
    _rectorSelection->Initialize();
}

void RectorMenu::DisposeInternal()
{
    _rectorSelection->Dispose();
}

void RectorMenu::SubscribeToEventsInternal()
{
    Listen(_acceptButton->onClick, &Controller(), &RectorMenuController::OnAcceptButtonClicked);
}

void RectorMenu::SetData(int rectorsCount)
{
    _rectorSelection->SetData(rectorsCount, ICON_RECTOR_NAME);
}

void RectorMenu::RefreshPickers()
{
    _rectorSelection->Refresh();
}

int RectorMenu::SelectedRector() const
{
    return _rectorSelection->SelectedIndex();
}

void RectorMenuController::Inject(Container& container)
{
    container.Fill(_rectorService, _save);
}

void RectorMenuController::Show()
{
    View().SetData(_rectorService->TotalRectorsCount());
    ShowMenu();
}

void RectorMenuController::OnAcceptButtonClicked()
{
    _rectorService->SetRector(View().SelectedRector());
    // Comes after SetRector, so that the new choice is part of what is saved.
    _save->Save();
    HideMenu();
}
} // namespace Quendel
