/*
 * Reacts to the start and the end of each activity in the schedule. A start may ring a bell, and
 * an end is announced to everybody on the campus. Meals need more: their start opens the canteens'
 * queues, and their end closes them, empties the food and resets each student's mark of having
 * eaten. The announcement goes out before the canteens close.
 */
#include "campus-game/Wiring.h"
#include "campus/away/AwaySimulator.h"
#include "campus/schedule/Schedule.h"
#include "campus/schedule/ScheduleSounds.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "campus/zones/CanteenController.h"
#include "core-runtime/audio/Audio.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/platform/Settings.h"
#include "world/people/PeopleSystem.h"
#include "world/queues/Queue.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
namespace
{
/// What the start and the end of an activity bring.
class ScheduleEventsListener : public Wiring<Component>
{
    // Appended to the upper-cased name of the activity, so that eat ends with the event EAT_ENDED.
    static constexpr auto SCHEDULE_SUFFIX_EVENT = "_ENDED";

    void Awake() override
    {
        Get<TavrinScheduleService>().onScheduleStarts.Call(this, &ScheduleEventsListener::OnScheduleStarts);
        Get<TavrinScheduleService>().onScheduleEnds.Call(this, &ScheduleEventsListener::OnScheduleEnds);
    }

    void OnScheduleStarts(eScheduleType type)
    {
        if (type == eScheduleType::eat)
            OpenCanteens();
        // Activities that pass while time away is being simulated make no sound; the canteens open
        // regardless.
        if (!Get<TavrinAwaySimulatorService>().IsSimulating())
            RingBell(type);
    }

    void OnScheduleEnds(eScheduleType type)
    {
        // Without students on the campus nobody is told, but the canteens are still closed and
        // emptied below.
        if (Get<StudentSystem>().StudentsSpawned())
            TellEverybody(ToUpper(NameOf(type)) + SCHEDULE_SUFFIX_EVENT);
        if (type != eScheduleType::eat)
            return;
        CloseCanteens();
        EmptyTheFood();
        // The mark holds for one meal only; left standing, it would carry over into the next.
        for (StudentController* student : Get<StudentSystem>().Students())
            student->Model().AteOnCurrentSchedule = false;
    }

    void RingBell(eScheduleType type)
    {
        // An empty name means that this activity has no bell.
        if (const auto sound = Get<Settings>().Get<ScheduleSoundSettings>().FindSound(type); !sound.empty())
            Get<SoundService>().PlaySound(sound);
    }

    void TellEverybody(const std::string& event)
    {
        const std::vector<PeopleController*> all = Get<PeopleSystem>().Find();
        // An event can remove people while the loop runs. The copied references let each person be
        // checked just before their turn, where plain pointers could dangle.
        for (const Ref<PeopleController> person : std::vector<Ref<PeopleController>>(all.begin(), all.end()))
            if (person && person->GetFsm())
                person->SendEvent(event);
            else if (person)
                LogInfo("Fsm null at this point for person: " + std::to_string(person->Id()));
    }

    void OpenCanteens()
    {
        for (CanteenController* canteen : Canteens())
            if (canteen->HasQueue())
                canteen->Queue().Controller()->Open();
    }

    void CloseCanteens()
    {
        for (CanteenController* canteen : Canteens())
        {
            if (canteen->HasQueue())
                canteen->Queue().Controller()->Close();
            // Students are told even where the canteen has no queue, since this goes by who is
            // assigned to it.
            for (auto* student : canteen->AssignedPeople().FindPeopleAssignedForType(eTavrinPeopleType::Student))
                student->SendEvent(PeopleConstants::QUEUE_CLOSE);
        }
    }

    void EmptyTheFood()
    {
        // The search finds every zone run by a canteen controller, and only those of this one type
        // lose their food.
        for (CanteenController* canteen : Canteens())
            if (canteen->ZoneType() == TavrinZonesConstants::CANTEEN_TYPE)
                canteen->Consumable().Set(0);
    }

    std::vector<CanteenController*> Canteens() { return Get<ZonesSystem>().Find<CanteenController>(); }
};

const Registered<ScheduleEventsListener> scheduleEventsListener;
} // namespace
} // namespace Quendel
