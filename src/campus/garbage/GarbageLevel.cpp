/*
 * Works out the share of garbage spots that are dirty and the level this amounts to, and reads the
 * penalty of that level from the garbage model.
 */
#include "campus/garbage/GarbageLevel.h"

#include "engine/objects/Container.h"
#include "world/garbage/Garbage.h"

namespace Quendel
{
void TavrinGarbageLevelService::Inject(Container& container)
{
    container.Fill(_garbage);
}

void TavrinGarbageLevelService::Refresh()
{
    // The division is between integers, so 1 of 3 gives 33. Without spots nothing is divided and
    // the former percentage stays.
    if (const size_t spots = _garbage->Find().size(); spots > 0)
        _dirtPercentage = static_cast<float>(_garbage->Find(&GarbageController::IsDirty).size() * 100 / spots);

    _level = 0;
    // The loop doesn't stop at a match, so the last threshold reached counts: with 10, 40 and 70,
    // 50 percent is level 2.
    if (const GarbageModel* model = _garbage->Model())
        for (int i = 0; i < model->row->levels; ++i)
            if (_dirtPercentage >= model->row->levelsThreshold.at(static_cast<size_t>(i)))
                _level = i + 1;
}

float TavrinGarbageLevelService::GetPenalty() const
{
    return _garbage->Model() ? _garbage->Model()->GetPenalty(_level) : 0;
}
} // namespace Quendel
