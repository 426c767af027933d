/*
 * Ties a student's stats, career and saved state together. Each minute the stats drift first; once
 * an hour a student with low motivation may then give up, which marks the model, counts it in the
 * year's statistics and tells the StudentSystem's listeners. Class results arrive as changes to
 * the same stats. Saving and loading copy the career and the stats by name, and loading brings
 * doubtful numbers back into range.
 */
#include "campus/students/StudentController.h"

#include "campus/bonuses/BonusRuntimeModel.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/students/StudentSettings.h"
#include "campus/students/StudentSystem.h"
#include "core-runtime/time/TimeService.h"
#include "engine/data/Random.h"
#include "engine/platform/Settings.h"

#include <cmath>

namespace Quendel
{
namespace
{
constexpr int longestCareer = 1000; // years; a save may say anything

/// Research makes students faster.
class StudentView : public TavrinPeopleView
{
    float Speed() const override
    {
        // Read at each call, so new research counts without any change to the view.
        const auto& bonuses = object.Services().Get<BonusRuntimeModel>();
        return TavrinPeopleView::Speed() * bonuses.StudentSpeedBonus.PercentageBonus();
    }
};
const Registered<StudentView> studentView;
} // namespace

void StudentPersistentModel::Describe(Fields& fields)
{
    TavrinPeoplePersistentModel::Describe(fields);
    fields("CompletedAcademicYears", CompletedAcademicYears)("GaveUpStudies", GaveUpStudies)("Stats", Stats);
    fields("StatFractions", StatFractions);
}

void StudentController::InitializeInternal()
{
    TavrinPeopleController::InitializeInternal();
    _stats.Initialize();
}

void StudentController::DisposeInternal()
{
    TavrinPeopleController::DisposeInternal();
    _stats.Dispose();
}

void StudentController::OnUnifiedTimeElapsed(int unifiedTime)
{
    _stats.OnUnifiedTimeElapsed(unifiedTime);
    // True one minute past each full hour, after the drift above, so the check sees this minute's
    // motivation.
    if (unifiedTime % TimeService::UNIFIED_HOUR == 1)
        CheckMotivation();
}

void StudentController::CheckMotivation()
{
    const auto& settings = Services().Get<Settings>().Get<StudentSettings>();
    const int motivation = _stats.GetStat(eStatType::Motivation);
    if (!IsEnrolled() || motivation >= settings.GiveUpThreshold)
        return;
    // Falls evenly as motivation rises. With a threshold of 15 and probabilities from 0.05 down to
    // 0, a motivation of 0 gives 0.05, 6 gives 0.03 and 12 gives 0.01. The return above keeps
    // motivation below the threshold here.
    const float probability = std::lerp(settings.GiveUpMaxProbability, settings.GiveUpMinProbability,
        static_cast<float>(motivation) / static_cast<float>(settings.GiveUpThreshold));
    if (Services().Get<Random>().Number() < probability)
        GiveUp();
}

void StudentController::GiveUp()
{
    Model().GaveUp = true;
    // Whoever has already graduated is marked, but neither counted nor announced. For others the
    // count rises before the event, so listeners read the new number.
    if (_calendar.Graduate())
        return;
    auto& statistics = Services().Get<TavrinStatisticsFacade>();
    statistics.SetGivenUpStudentsThisYear(statistics.GetGivenUpStudentsThisYear() + 1);
    Services().Get<StudentSystem>().onStudentGaveUp();
}

void StudentController::ApplyClassResults(
    eStatType subject, float attendance, int learned, int motivation, float fatigue)
{
    // An hourly change of -4 at an attendance of 0.5 and a fatigue of 1.5 costs 3 energy. What was
    // learned is added as given, so attendance has to be in it already.
    const float energy = _stats.GetDeltaPerHourStat(eStatType::Energy) * attendance * fatigue;
    if (learned > 0)
        _stats.ModifyStat(subject, learned, true);
    // In the default rounding mode halves go to the even number: 5 at half attendance is 2.5 and
    // becomes 2, while 7 gives 3.5 and becomes 4.
    _stats.ModifyStat(eStatType::Motivation, std::lrint(static_cast<float>(motivation) * attendance), false);
    _stats.ModifyStat(eStatType::Energy, std::lrint(energy), false);
}

StudentPersistentModel StudentController::GenerateSaveModel() const
{
    const StudentModel& model = Model();
    StudentPersistentModel saved{TavrinPeoplePersistentModel::Of(model)};
    saved.CompletedAcademicYears = model.CompletedAcademicYears;
    saved.GaveUpStudies = model.GaveUp;
    // Stats are keyed by name, not by their number in the enum. A fraction of zero is left out.
    for (const eStatType type : GetCharacterStats())
        if (const StatController* stat = _stats.StatsService().GetStat(type))
        {
            saved.Stats[std::string(NameOf(type))] = stat->Value();
            if (stat->Fraction() > 0)
                saved.StatFractions[std::string(NameOf(type))] = stat->Fraction();
        }
    return saved;
}

void StudentController::Load(const StudentPersistentModel& saved)
{
    StudentModel& model = Model();
    // A saved -3 becomes 0 and 5000 becomes 1000. A name outside the range falls back to 0.
    model.CompletedAcademicYears = std::clamp(saved.CompletedAcademicYears, 0, longestCareer);
    model.nameId = saved.nameId > 0 && saved.nameId < StudentModel::MAX_NAMES ? saved.nameId : 0;
    model.GaveUp = saved.GaveUpStudies;
    // Stats that don't exist yet are skipped, so they have to be created before Load. One that the
    // save lacks keeps the value it has.
    for (const eStatType type : GetCharacterStats())
        if (StatController* stat = _stats.StatsService().GetStat(type))
        {
            if (const int* value = saved.Stats.Find(NameOf(type)))
                stat->SetValue(*value);
            if (const float* fraction = saved.StatFractions.Find(NameOf(type)))
                stat->SetFraction(*fraction);
        }
}

float Attendance(int startTime, int endTime, int durationForTotal)
{
    const int elapsed = TimeService::CalculateDuration(startTime, endTime);
    // Staying longer earns nothing extra. An elapsed 55 of 110 gives 0.5. A total of 0 is met by
    // an elapsed 0, so it isn't divided by.
    return elapsed >= durationForTotal ? 1 : static_cast<float>(elapsed) / static_cast<float>(durationForTotal);
}
} // namespace Quendel
