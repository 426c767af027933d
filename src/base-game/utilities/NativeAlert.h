#pragma once

#include <functional>
#include <string>
#include <vector>

namespace Quendel
{
class Localization;
}

/// Where a dialog of the operating system would be asked for. None is shown and no callback comes: each of these only
/// logs a warning. To ask the player something, open a popup.
namespace Quendel::NativeAlert
{
using ButtonCallback = std::function<void(const std::string& button)>;

void ShowAlert(const std::string& title, const std::string& message, const std::vector<std::string>& buttons,
    const ButtonCallback& buttonCallback);
void ShowDisconnectionAlert(const Localization& texts, const ButtonCallback& buttonCallback);
void ShowQuitAlert(const Localization& texts, const ButtonCallback& buttonCallback);
} // namespace Quendel::NativeAlert
