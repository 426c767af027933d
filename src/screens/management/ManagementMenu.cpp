/*
 * Passes the menu's life on to its three pages, which are initialized, refreshed and disposed of
 * with it. PreShow refreshes all of them, whichever is open, so that a change of page meets
 * current numbers. The students page alone is also told when the menu has hidden.
 */
#include "screens/management/ManagementMenu.h"

#include "screens/management/ManagementStatisticsSubmenu.h"
#include "screens/management/ManagementStudentsSubmenu.h"
#include "screens/management/ManagementSubmenu.h"
#include "screens/students/StudentWidgets.h"

namespace Quendel
{
const Registered<ManagementMenu> managementMenu;

void ManagementMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("admissionPage", _managementSubmenu)("statisticsPage", _managementStatisticsSubmenu);
    // The sheet is bound here for the sake of the back key; this menu neither initializes nor
    // disposes of it.
    fields("studentsPage", _managementStudentsSubmenu)("studentSheet", _studentSheet);
}

void ManagementMenu::InitializeInternal()
{
    _managementSubmenu->Initialize();
    _managementStatisticsSubmenu->Initialize();
    _managementStudentsSubmenu->Initialize();
}

void ManagementMenu::DisposeInternal()
{
    _managementSubmenu->Dispose();
    _managementStatisticsSubmenu->Dispose();
    _managementStudentsSubmenu->Dispose();
}

void ManagementMenu::PreShow()
{
    _managementSubmenu->Refresh();
    _managementStatisticsSubmenu->Refresh();
    _managementStudentsSubmenu->Refresh();
}

void ManagementMenu::PostHide()
{
    _managementStudentsSubmenu->PostHide();
}

/// The back key first takes away a student's sheet.
void ManagementMenu::OnCloseButtonClicked()
{
    if (_studentSheet->IsShown())
        _studentSheet->Hide();
    else
        TavrinMenu::OnCloseButtonClicked();
}
} // namespace Quendel
