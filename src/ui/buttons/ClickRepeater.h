#pragma once

namespace Quendel
{
class Fields;

/// When a button that is held clicks again: after a pause, and then faster and faster. Times are seconds.
class ClickRepeater
{
public:
    /// At the press.
    void Begin();
    /// Whether the next click is due, so long after the last. If it is, it counts as made.
    bool TakeClick(double sinceLastClick);

    /// Of this press.
    int ClicksCount() const { return _clicksCount; }
    float ClickDelay() const { return _clickDelay; }

    void Describe(Fields& fields);

private:
    float _secondClickDelay = 0.5f;
    float _startClicksDelay = 0.2f;
    float _finalClicksDelay = 0.05f;
    int _clicksForFinalDelay = 25;

    int _clicksCount = 0;
    float _clickDelay = 0;
};
} // namespace Quendel
