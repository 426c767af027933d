#pragma once

#include <string>

namespace Quendel
{
struct Notification;

/// Hands it to the desktop's notification service, and returns at once. Where none runs, nothing happens.
/// `icon` is the path of a picture.
void ShowOnDesktop(const std::string& appName, const std::string& icon, const Notification& notification);
} // namespace Quendel
