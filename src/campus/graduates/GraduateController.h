#pragma once

#include "campus/stats/StatType.h"
#include "engine/objects/Ref.h"

#include <map>
#include <memory>

namespace Quendel
{
class CompetitionController;

struct GraduateModel
{
    std::string ID;
    std::map<eStatType, int> Stats; // as they were when the student finished
    bool RemoveWhenLeavesCompetition = false; // a later year has taken its place
    int visualId = 0;
    int nameId = 0;

    // Its competition writes these three.
    Ref<CompetitionController> competition;
    int score = 0;
    int position = 0; // 0 is the best
};

/// A former student whom the player can enter in competitions, or the rival in one.
class GraduateController : public Referable
{
public:
    GraduateController(std::string id, std::map<eStatType, int> stats);

    GraduateModel& Model() { return _model; }
    const GraduateModel& Model() const { return _model; }

    /// For Unknown that of its best subject.
    int GetStatValue(eStatType stat) const;
    std::map<eStatType, int> GetAcademicStats() const;
    /// Of several that are equally high, the first.
    eStatType GetHighestAcademicStat() const;
    /// The mean of the six subjects.
    float GetAcademicMedian() const;

private:
    GraduateModel _model;
};

/// The campus and a competition each keep a graduate, and either may let go first.
using GraduatePtr = std::shared_ptr<GraduateController>;
} // namespace Quendel
