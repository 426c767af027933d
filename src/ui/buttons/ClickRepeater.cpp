/*
 * Counts the clicks of one press and works out from that count how long the next has to wait.
 */
#include "ui/buttons/ClickRepeater.h"

#include "engine/data/Fields.h"

#include <algorithm>
#include <cmath>

namespace Quendel
{
void ClickRepeater::Describe(Fields& fields)
{
    fields("secondClickDelay", _secondClickDelay)("startClicksDelay", _startClicksDelay);
    fields("finalClicksDelay", _finalClicksDelay)("clicksForFinalDelay", _clicksForFinalDelay);
}

void ClickRepeater::Begin()
{
    _clicksCount = 0;
    _clickDelay = _startClicksDelay;
}

bool ClickRepeater::TakeClick(double sinceLastClick)
{
    constexpr double rounding = 1e-6; // or three frames of a sixtieth would be less than 0.05
    const bool isSecond = _clicksCount == 1;
    if (sinceLastClick + rounding < (isSecond ? _secondClickDelay : _clickDelay))
        return false;
    ++_clicksCount;
    const float share = std::min(1.0f, static_cast<float>(_clicksCount) / static_cast<float>(_clicksForFinalDelay));
    // With the defaults the second click waits 0.5 s and the third 0.2. The fourth waits 0.2 -
    // 0.15 * 3 / 25 = 0.182, and from the twenty-sixth on it is 0.05.
    _clickDelay = isSecond ? _startClicksDelay : std::lerp(_startClicksDelay, _finalClicksDelay, share);
    return true;
}
} // namespace Quendel
