#pragma once

namespace Quendel
{
class Text;

/// "You need 120 more.", rounded up. The label is off while nothing is missing.
void ShowShortfall(Text& label, double missing);
} // namespace Quendel
