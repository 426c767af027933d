/*
 * Leads a click to the platform's achievements, directly or by way of signing in, and keeps the
 * icon grey while the player is signed out. Both paths meet in ShowBadges, and closing the
 * achievements checks the sign-in state once more.
 */
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/data/Log.h"
#include "engine/platform/Preferences.h"
#include "services/sign-in/Authentication.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
namespace
{
/// Opens the platform's achievements, after signing in if need be. It shows only on a platform that has them.
class AchievementsButtonWidget : public BaseWidget
{
    void Describe(Fields& fields) override { fields("icon", _icon); }

    void InitializeInternal() override
    {
        object.Services().Fill(_authentication, _preferences);
        object.SetActive(_authentication->HasAchievements());
        RefreshIcon();
    }

    void SubscribeToEventsInternal() override
    {
        Listen(object.Get<Button>().onClick, this, &AchievementsButtonWidget::OnClicked);
    }

    void OnClicked()
    {
        if (_authentication->IsAuthenticated())
        {
            LogInfo("Showing badges!!");
            return ShowBadges();
        }
        // The answer may come after the widget is gone, so the callback holds a Ref and tests it
        // before use instead of capturing this.
        const auto onSuccess = [self = Ref<AchievementsButtonWidget>(this)](const std::string&) {
            if (self)
                self->ShowBadges();
        };
        _authentication->Authenticate(
            onSuccess, [](const std::string& error) { LogInfo("Signing in failed: " + error); });
    }

    void ShowBadges()
    {
        // After a fresh sign-in this is what takes the grey off the icon.
        RefreshIcon();
        _authentication->ShowAchievements([self = Ref<AchievementsButtonWidget>(this)] {
            if (self)
                self->OnBadgesClosed();
        });
    }

    /// The player may have signed off there.
    void OnBadgesClosed()
    {
        // Stores the state as it is now, so signing off there is remembered as well as staying
        // signed in.
        _preferences->SetBool(IAuthenticationSystem::hasBeenAuthenticatedKey, _authentication->IsAuthenticated());
        RefreshIcon();
    }

    void RefreshIcon() { _icon->grey = !_authentication->IsAuthenticated(); }

    IAuthenticationSystem* _authentication = nullptr;
    Preferences* _preferences = nullptr;
    Ref<Image> _icon;
};

const Registered<AchievementsButtonWidget> achievementsButtonWidget;
} // namespace
} // namespace Quendel
