#pragma once

#include <string>
#include <vector>

namespace Quendel
{
class GameObject;

struct ScreenReport
{
    int templates = 0;
    int pictures = 0;
    /// Templates that can't stand without the arguments or the content that another template or a scene gives them.
    std::vector<std::string> onlyThroughUsers;
    std::vector<std::string> problems;
};

/// Makes every template of the content below `parent`, whose services its views then find, and destroys it again.
/// A problem is a template that fails (a view's field without its part, an unknown style), a label without a text, and,
/// on a phone or a tablet, a text or a row that doesn't fit, also in parts that start hidden.
///
/// Writes NAME.png of each that has rectangles into the folder, and NAME.tablet.png of those that fill the screen.
/// Without a folder it draws nothing.
ScreenReport CheckScreens(GameObject& parent, const std::string& folder);
} // namespace Quendel
