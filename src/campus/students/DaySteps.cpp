/*
 * Supplies the steps from which a student's behaviour is put together, each a small class
 * registered by a constant object beside it. Steps share their results through the student's model
 * and associated zone: one step picks a zone, another records the arrival and its time, and a
 * payout step turns the stay into stats. A payout therefore needs the zone still associated and,
 * where it depends on time, the start already recorded.
 */
#include "campus/students/StudentControllerAction.h"
#include "campus/students/StudentSettings.h"
#include "campus/zones/ClassRoomController.h"
#include "campus/zones/ZoneStats.h"
#include "engine/data/LeastOf.h"
#include "engine/data/Log.h"
#include "engine/physics/Physics.h"
#include "world/zones/ZonesSystem.h"

#include <cmath>
#include <span>

// The steps of a student's day: classes, meals, free time and extra time.
namespace Quendel
{
namespace
{
std::vector<TavrinZoneController*> UsableZones(const ZonesSystem& zones, std::span<const std::string_view> types)
{
    return zones.Find<TavrinZoneController>([types](const TavrinZoneController& zone) {
        return std::ranges::count(types, zone.ZoneType()) > 0 && zone.IsUsable();
    });
}

/// Gives the student a part of what a stay in its zone brings.
class PayoutStep : public StudentControllerAction
{
protected:
    void Pay(eStatType stat, float amount) const
    {
        // Rounds to the nearest whole point, by default with halves to the even number, so 2.5
        // pays 2 and 0.5 pays nothing. What is rounded off isn't carried over to the next payout.
        if (const int rounded = static_cast<int>(std::lrint(amount)); rounded != 0)
            Student().Stats().ModifyStat(stat, rounded, true);
    }

    void PayEnergyAndMotivation(float part) const
    {
        // A student may have lost the zone by now, and then gets nothing.
        if (!Zone())
            return;
        Pay(eStatType::Energy, part * Zone()->Stats().TotalEnergyStatWithBonus());
        Pay(eStatType::Motivation, part * Zone()->Stats().TotalMotivationWithBonus());
    }
};

/// Frees its slot and its zone.
class ResetStudentState : public StudentControllerAction
{
    void Do() override
    {
        Student().Slot().FreeCurrentSlot();
        Student().ZoneAssociated().FreeZone();
    }
};
const RegisteredStep<ResetStudentState> resetStudentState;

class IsStudentNearTheAssignedZone_StudentControllerAction : public ConditionalStudentControllerAction
{
    bool Condition() override
    {
        // With nothing to walk to, the student counts as having arrived; otherwise one whose zone
        // is gone would never be near it.
        const TavrinZoneView* view = Zone() ? Zone()->View() : nullptr;
        if (!view || !view->EntryPoint())
            return true;
        // Being anywhere inside the zone's box is enough; the entry point itself needn't be
        // reached.
        if (const Collider* plot = view->object.Find<BoxCollider>())
            return plot->Contains(Student().View()->Position());
        LogError("The zone has no collider assigned.");
        return true;
    }
};
const RegisteredStep<IsStudentNearTheAssignedZone_StudentControllerAction> isStudentNearTheAssignedZone;

// Classes

class IsStudentSkippingClass : public ConditionalStudentControllerAction
{
    bool Condition() override
    {
        const auto& settings = Setting<ClassroomSettings>();
        // The chance is rolled only below the threshold, so a student exactly on it never skips.
        return Stat(eStatType::Motivation) < settings.motivationThreshold && Chance(settings.skipClassProbability);
    }
};
const RegisteredStep<IsStudentSkippingClass> isStudentSkippingClass;

class PlayFrustrationAnimation : public StudentControllerAction
{
    void Do() override
    {
        Student().Stats().ShowStatLow(eStatType::Motivation);
        Student().Animation().PlayAnimation("Frustration");
    }
};
const RegisteredStep<PlayFrustrationAnimation> playFrustrationAnimation;

/// Any with a teacher, but never the one in which the student last was. It may be full. Without one nothing changes.
class FindClassroomToStudy : public StudentControllerAction
{
    void Do() override
    {
        const std::string& last = Student().Model().lastAssociatedZoneId;
        // If the only suitable classroom is the one last visited, the list is empty and the
        // student keeps the present association. A graph can't take this step as proof that a new
        // room was found.
        const auto classrooms = Get<ZonesSystem>().Find<ClassRoomController>([&](const ClassRoomController& room) {
            return room.CanHold(eClasses::Now) && room.Id() != last && room.NextTeacher();
        });
        if (!classrooms.empty())
            Student().ZoneAssociated().AssociateZone(Get<Random>().Pick(classrooms));
    }
};
const RegisteredStep<FindClassroomToStudy> findClassroomToStudy;

class SetStudentFoundClassState : public StudentControllerAction
{
    // Ties the value to the name "state"; Read fetches it when the step runs.
    void Describe(Fields& fields) override { fields("state", _state); }
    void Do() override { Student().Model().HasFoundProperClass = Read(_state); }

    GraphValue<bool> _state;
};
const RegisteredStep<SetStudentFoundClassState> setStudentFoundClassState;

class HasStudentFoundClass : public ConditionalStudentControllerAction
{
    bool Condition() override { return Student().Model().HasFoundProperClass; }
};
const RegisteredStep<HasStudentFoundClass> hasStudentFoundClass;

class SetStudentInClassState : public StudentControllerAction
{
    void Describe(Fields& fields) override { fields("isInClass", _isInClass); }

    void Do() override
    {
        // One step serves for both arriving and leaving. The flag and the time change together, so
        // a student who isn't in class has no start time left over from an earlier one.
        Student().Model().HasArrivedToClass = Read(_isInClass);
        Student().Model().StartClassTime = Read(_isInClass) ? Now() : StudentModel::NO_TIME;
    }

    GraphValue<bool> _isInClass;
};
const RegisteredStep<SetStudentInClassState> setStudentInClassState;

class NeedToGoToBathroom : public ConditionalStudentControllerAction
{
    // Rolled anew at each call, so the more often a graph asks, the likelier a break becomes.
    bool Condition() override { return Chance(Setting<ClassroomSettings>().bathroomBreakProbability); }
};
const RegisteredStep<NeedToGoToBathroom> needToGoToBathroom;

// Meals

class DoTheStudentAteOnCurrentScheduleAction : public ConditionalStudentControllerAction
{
    bool Condition() override { return Student().Model().AteOnCurrentSchedule; }
};
const RegisteredStep<DoTheStudentAteOnCurrentScheduleAction> doTheStudentAteOnCurrentSchedule;

class SetStudentAteAction : public StudentControllerAction
{
    // Sets the flag that DoTheStudentAteOnCurrentScheduleAction reads, so a graph can tell that
    // this meal is done.
    void Do() override { Student().Model().AteOnCurrentSchedule = true; }
};
const RegisteredStep<SetStudentAteAction> setStudentAte;

class ApplyEatStats : public PayoutStep
{
    // A meal pays the zone's full amount, however long the student stayed.
    void Do() override { PayEnergyAndMotivation(1); }
};
const RegisteredStep<ApplyEatStats> applyEatStats;

// Free time

/// The nearest gym for one who is bored but not tired, or else the nearest garden, or none.
class FindClosestFreeTimeZone : public StudentControllerAction
{
    void Do() override
    {
        using namespace TavrinZonesConstants;
        const auto& settings = Setting<FreeTimeSettings>();
        // Both comparisons are strict, so a student exactly on either threshold doesn't look for a
        // gym.
        const bool wantsGym = Stat(eStatType::Motivation) < settings.motivationThresholdForGym &&
            Stat(eStatType::Energy) > settings.energyThresholdForGym;
        TavrinZoneController* gym = wantsGym ? Closest(AllowedHighEnergyFreeTimeZoneTypes) : nullptr;
        // The second search also serves a student who wanted a gym when none is usable. Unlike the
        // steps for classrooms and libraries, this one associates whatever comes out, so an old
        // zone isn't kept when nothing is found.
        Student().ZoneAssociated().AssociateZone(gym ? gym : Closest(AllowedFreeTimeZoneTypes));
    }

    TavrinZoneController* Closest(std::span<const std::string_view> types) const
    {
        // Measures the straight line and not the way to walk, up to the entry point or, without
        // one, to the zone's own position. The student's position is taken once, so all zones are
        // compared from the same place.
        const auto distance = [at = Student().View()->Position()](const TavrinZoneController* zone) {
            const GameObject* entry = zone->View()->EntryPoint();
            return glm::distance(at, (entry ? entry->transform : zone->View()->transform).WorldPosition());
        };
        return LeastOf(UsableZones(Get<ZonesSystem>(), types), distance);
    }
};
const RegisteredStep<FindClosestFreeTimeZone> findClosestFreeTimeZone;

class SetStudentInFreeZoneState : public StudentControllerAction
{
    void Describe(Fields& fields) override { fields("state", _state); }

    void Do() override
    {
        // On leaving only the flag changes. The start time stays and is overwritten on the next
        // arrival.
        Student().Model().HasArrivedToFreeZone = Read(_state);
        if (Read(_state))
            Student().Model().StartFreeTime = Now();
    }

    GraphValue<bool> _state;
};
const RegisteredStep<SetStudentInFreeZoneState> setStudentInFreeZoneState;

/// For the time since its arrival or the last payout, but at most an hour.
class ApplyEnergyAndMotivationStats_StudentControllerAction : public PayoutStep
{
    void Do() override
    {
        constexpr int hour = TimeService::MINUTES_IN_HOUR;
        // Reading the start also moves it to now, so no minute is paid twice. After an arrival at
        // 1000, a payout at 1030 gives half of the zone's amount; the next at 1200 covers 90
        // minutes but pays for 60, and the other 30 are lost.
        const int start = std::exchange(Student().Model().StartFreeTime, Now());
        const int minutes = TimeService::ToMinutes(TimeService::CalculateDuration(start, Now()));
        // The minutes become a float before the division, as whole numbers would give 0 for less
        // than an hour.
        PayEnergyAndMotivation(static_cast<float>(std::min(minutes, hour)) / hour);
    }
};
const RegisteredStep<ApplyEnergyAndMotivationStats_StudentControllerAction> applyEnergyAndMotivationStats;

// Extra time

class IsStudentSkippingExtracurricular : public ConditionalStudentControllerAction
{
    bool Condition() override
    {
        // No chance is involved here, unlike with classes: below the threshold a student always
        // skips.
        return Stat(eStatType::Motivation) < Setting<ExtracurricularSettings>().motivationThreshold;
    }
};
const RegisteredStep<IsStudentSkippingExtracurricular> isStudentSkippingExtracurricular;

/// Any library; without one nothing changes.
class FindExtraBuilding : public StudentControllerAction
{
    void Do() override
    {
        const auto zones = UsableZones(Get<ZonesSystem>(), TavrinZonesConstants::AllowedExtraTimeZoneTypes);
        // Without a usable library the earlier association stays, so the zone may still be one
        // from another part of the day.
        if (!zones.empty())
            Student().ZoneAssociated().AssociateZone(Get<Random>().Pick(zones));
    }
};
const RegisteredStep<FindExtraBuilding> findExtraBuilding;

class SetStudentInExtraTime : public StudentControllerAction
{
    void Describe(Fields& fields) override { fields("isInExtraZone", _isInExtraZone); }

    void Do() override
    {
        // As with classes, leaving clears the start time. ApplyExtraStats reads that time, so it
        // has to run before this step is used for leaving.
        Student().Model().HasArrivedToExtraZone = Read(_isInExtraZone);
        Student().Model().StartExtraTime = Read(_isInExtraZone) ? Now() : StudentModel::NO_TIME;
    }

    GraphValue<bool> _isInExtraZone;
};
const RegisteredStep<SetStudentInExtraTime> setStudentInExtraTime;

/// A zone without a subject of its own teaches any.
class ApplyExtraStats : public PayoutStep
{
    void Do() override
    {
        if (!Zone())
            return;
        constexpr auto subjects = GetAcademicStats();
        // A name that is no stat gives Unknown, and then a subject is picked at random for each
        // payout, not once for the zone.
        const eStatType own = ToStat(Zone()->Model().row.mainStat);
        // The same part applies to the subject, energy and motivation. The start time isn't moved
        // on as in free time, so a second run during one stay would count the same time again; a
        // graph should use this step once for each stay.
        const float part = Attendance(
            Student().Model().StartExtraTime, Now(), Setting<ExtracurricularSettings>().timeForTotalLearning);
        Pay(own == eStatType::Unknown ? Get<Random>().Pick(subjects) : own,
            part * static_cast<float>(Zone()->Stats().TotalExtraStatWithBonus()));
        PayEnergyAndMotivation(part);
    }
};
const RegisteredStep<ApplyExtraStats> applyExtraStats;
} // namespace
} // namespace Quendel
