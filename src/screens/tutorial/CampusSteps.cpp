/*
 * Turns the camera to a zone or a person, and fills a faculty with students. The steps name their
 * settings in Describe, receive their services in Inject and use both in Do. They share no state
 * with one another and work through the services alone. The spawning step has a fixed order: it
 * records the number, creates the students, places them and asks for the report last.
 */
#include "campus/accounting/Accounting.h"
#include "campus/admission/Admission.h"
#include "campus/admission/StudentSpawnService.h"
#include "campus/statistics/TavrinStatisticsFacade.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/data/Random.h"
#include "screens/tutorial/TutorialAction.h"
#include "world/camera/CameraService.h"
#include "world/graphs/Fsm.h"
#include "world/people/PeopleSystem.h"
#include "world/zones/ZonesSystem.h"

// What a lesson does on the campus: it leads the eye there, and brings the first students.
namespace Quendel
{
namespace
{
/// Shows the zone where the dean doesn't stand before it: from `low` to `high`, in shares of the screen. The player may
/// still move on.
class LockCameraOnZone : public TutorialAction
{
    void Describe(Fields& fields) override
    {
        fields("ZoneId", _zoneId)("low", _low)("high", _high)("closest", _closest);
    }
    void Inject(Container& container) override { container.Fill(_cameraService, _zonesSystem); }
    void Do() override
    {
        constexpr float seconds = 0.5f;
        const TavrinZoneView& view = *_zonesSystem->Find<TavrinZoneController>(Read(_zoneId))->View();
        _cameraService->Frame(view.Outskirts(), _low, _high, _closest, seconds);
    }

    CameraService* _cameraService = nullptr;
    ZonesSystem* _zonesSystem = nullptr;
    GraphValue<std::string> _zoneId;
    // The two corners leave a band of 90% of the width and 32% of the height. On a screen of 1000
    // by 2000 it runs from 50 to 950 across and from 1120 to 1760 along the height.
    vec2 _low{0.05f, 0.56f};
    vec2 _high{0.95f, 0.88f};
    float _closest = 0.2f;
};
const RegisteredStep<LockCameraOnZone> lockCameraOnZone;

/// Follows the person of this id, or the first of this type.
class LockCameraOnPerson : public TutorialAction
{
    void Describe(Fields& fields) override
    {
        fields("searchByType", _searchByType)("peopleId", _peopleId)("peopleType", _peopleType);
    }
    void Inject(Container& container) override { container.Fill(_cameraService, _peopleSystem); }
    void Do() override
    {
        // People without a view are passed over, as the camera would have no object to follow.
        // `_searchByType` decides whether the type or the id counts, and the other setting is
        // ignored. If nobody fits, the camera is left as it was.
        const PeopleController* found = _peopleSystem->FindFirst([this](const PeopleController& person) {
            return person.BaseView() && (_searchByType ? IsOfType(person) : person.Id() == Read(_peopleId));
        });
        if (found)
            _cameraService->LockOnElement(found->BaseView()->object);
    }
    bool IsOfType(const PeopleController& person) const
    {
        // The cast is not checked at run time: it relies on the people here having a
        // TavrinPeopleModel.
        return static_cast<const TavrinPeopleModel&>(person.Model()).peopleType == _peopleType;
    }

    CameraService* _cameraService = nullptr;
    PeopleSystem* _peopleSystem = nullptr;
    bool _searchByType = false;
    GraphValue<int> _peopleId;
    eTavrinPeopleType _peopleType{};
};
const RegisteredStep<LockCameraOnPerson> lockCameraOnPerson;

/// New students step out of a faculty, one after another. They bring along all who are enrolled already.
class SpawnStudentsOnFaculty : public TutorialAction
{
    // The delay is written to the student's own graph under this name, so the two must agree.
    static constexpr auto FSM_DELAY_NAME = "ShowDelay";
    static constexpr float SECONDS_BETWEEN = 0.2f;

    void Describe(Fields& fields) override
    {
        fields("studentCount", _studentCount)("useAdmission", _useAdmission)("facultyId", _facultyId);
    }
    void Inject(Container& container) override
    {
        container.Fill(
            _accountingService, _admissionService, _random, _spawn, _statistics, _studentSystem, _zonesSystem);
    }
    void Do() override
    {
        // With `_useAdmission` the number comes from the current admissions, and `_studentCount`
        // is not read.
        const int count = _useAdmission ? _admissionService->GetCurrentAdmissions().admissions : Read(_studentCount);
        _statistics->SetEnrolledStudentsThisYear(count);
        for (int i = 0; i < count; ++i)
            _spawn->SpawnStudent(0);
        // This runs even when the count is 0, so students who were enrolled before are still
        // brought to the faculty.
        LetAppear();
        // The report comes last, when the enrolled number is set and the new students exist.
        _accountingService->GenerateReport();
    }
    void LetAppear()
    {
        const auto places =
            _zonesSystem->Find(Read(_facultyId))->Slots().FindSlots(SlotOf(eSlotType::TeacherSpawnPoint));
        float delay = 0;
        // The loop walks over its own copy, so a change to the system's list on the way can't
        // upset it.
        for (StudentController* student : std::vector(_studentSystem->Students()))
        {
            // Hidden first, so that nobody is seen jumping to the faculty. The place is drawn anew
            // for each student from the full list, so two may share one.
            student->View()->Hide();
            const BaseSlotView& place = *_random->Pick(places)->View();
            student->Navigation().Teleport(place.Position(), place.Rotation());
            // The delay must be in the graph before the event wakes it. The first student gets 0,
            // the second 0.2 and the tenth 1.8 seconds.
            student->GetFsm()->SetFloat(FSM_DELAY_NAME, delay);
            student->SendEvent("TramWakeUp");
            delay += SECONDS_BETWEEN;
        }
    }

    AccountingService* _accountingService = nullptr;
    Random* _random = nullptr;
    StudentAdmissionService* _admissionService = nullptr;
    StudentSystem* _studentSystem = nullptr;
    StudentSpawnService* _spawn = nullptr;
    TavrinStatisticsFacade* _statistics = nullptr;
    ZonesSystem* _zonesSystem = nullptr;
    GraphValue<int> _studentCount;
    bool _useAdmission = false;
    GraphValue<std::string> _facultyId;
};
const RegisteredStep<SpawnStudentsOnFaculty> spawnStudentsOnFaculty;
} // namespace
} // namespace Quendel
