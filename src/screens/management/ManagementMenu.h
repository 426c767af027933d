#pragma once

#include "ui/shell/TavrinMenu.h"

namespace Quendel
{
class ManagementMenuController;
class ManagementStatisticsSubmenu;
class ManagementStudentsSubmenu;
class ManagementSubmenu;
class StudentFullInfoScreenWidget;

/// The campus's administration: admission, the books, and the best students. Each page is a widget that holds its own
/// services. The open page stays open for the next time.
class ManagementMenu : public MenuView<ManagementMenuController>
{
private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void DisposeInternal() override;
    void PreShow() override;
    void PostHide() override;
    void OnCloseButtonClicked() override;

    Ref<ManagementSubmenu> _managementSubmenu;
    Ref<ManagementStatisticsSubmenu> _managementStatisticsSubmenu;
    Ref<ManagementStudentsSubmenu> _managementStudentsSubmenu;
    Ref<StudentFullInfoScreenWidget> _studentSheet;
};

class ManagementMenuController : public MenuController<ManagementMenu>
{};
} // namespace Quendel
