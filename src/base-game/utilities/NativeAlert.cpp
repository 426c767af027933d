/*
 * Looks up the translated title, message and buttons of two alerts and hands them to ShowAlert,
 * where they end: it logs one fixed line and leaves its arguments unused, so the callback is
 * neither called nor kept.
 */
#include "base-game/utilities/NativeAlert.h"

#include "engine/data/Log.h"
#include "engine/platform/Localization.h"

namespace Quendel::NativeAlert
{
void ShowAlert(const std::string&, const std::string&, const std::vector<std::string>&, const ButtonCallback&)
{
    LogWarning("ShowAlert");
}

void ShowDisconnectionAlert(const Localization& texts, const ButtonCallback& buttonCallback)
{
    ShowAlert(texts.Get("UI_DISCONNECTION_ALERT_TITLE"), texts.Get("UI_DISCONNECTION_ALERT_MESSAGE"),
        {texts.Get("UI_DISCONNECTION_ALERT_RETRY_BUTTON")}, buttonCallback);
}

void ShowQuitAlert(const Localization& texts, const ButtonCallback& buttonCallback)
{
    ShowAlert(texts.Get("UI_QUIT_ALERT_TITLE"), texts.Get("UI_QUIT_ALERT_MESSAGE"),
        {texts.Get("UI_QUIT_ALERT_POSITIVE_BUTTON"), texts.Get("UI_QUIT_ALERT_NEGATIVE_BUTTON")}, buttonCallback);
}
} // namespace Quendel::NativeAlert
