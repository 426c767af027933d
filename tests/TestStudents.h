#pragma once

#include "TestGame.h"

#include "campus/admission/StudentSpawnService.h"
#include "campus/students/StudentController.h"
#include "campus/students/StudentSystem.h"
#include "core-runtime/time/TimeService.h"
#include "engine/look/Figure.h"
#include "world/graphs/Fsm.h"

namespace Quendel
{
/// Ends the element of a step that asks, for LivingCampus::Ask.
inline const std::string answers = R"( YesEvent="YES" NoEvent="NO"/>)";

inline bool IsSeen(const TavrinPeopleController& person)
{
    return !person.View()->object.FindAll<Figure>().empty();
}

struct WithProfile
{
    TestFolder profile;
};

/// A running game for the tests that watch its people: `LivingCampus campus(TestSave("grown"), 800);`
class LivingCampus : public WithProfile, public TestGame
{
public:
    static constexpr double hour = 15; // seconds

    LivingCampus(TestSave save, int time, int seed = 1) : TestGame(profile, {.seed = seed})
    {
        clock.frame = 0.1;
        save.gameTime = time;
        Start(save);
    }

    int Time() { return Get<TimeService>().GameTime(); }
    /// Until the clock next passes this time, doing something after each frame.
    void PlayTo(int time, const std::function<void()>& afterFrame = nullptr)
    {
        for (int left = TimeService::CalculateDuration(Time(), time); left > 0;)
        {
            frames.RunOne();
            if (afterFrame)
                afterFrame();
            const int stillLeft = TimeService::CalculateDuration(Time(), time);
            left = stillLeft > left ? 0 : stillLeft;
        }
    }

    const std::vector<StudentController*>& Students() { return Get<StudentSystem>().Students(); }
    int CountStudents(const std::function<bool(StudentController&)>& passes)
    {
        return static_cast<int>(std::ranges::count_if(Students(), [&](auto* student) { return passes(*student); }));
    }

    /// One more, who stands in the middle of the avenue and does nothing.
    StudentController& NewStudent()
    {
        StudentController& student = *Get<StudentSpawnService>().SpawnStudent(0);
        student.Navigation().Teleport({0, 0, 12}, quat(1, 0, 0, 0));
        return student;
    }

    /// Has it do these steps in a graph of their own. Gives "Yes" or "No" if they sent YES or NO, else "Ask".
    std::string Ask(StudentController& student, const std::string& steps)
    {
        const std::string name = "Test" + std::to_string(++_graphs);
        files.Write("graphs/student/Student_" + name + ".xml",
            R"(<Graph start="Ask"><String name="AssociatedZoneId"/><On event="YES" to="Yes"/><On event="NO" to="No"/>
               <State id="Yes"/><State id="No"/><State id="Ask">)" +
                steps + "</State></Graph>");
        if (Fsm& last = student.GetFsm()->Innermost(); last.Parent())
            last.Disable();
        student.View()->object.Get<AsyncLoadedFsm>().EnableSubFsm(name);
        student.GetFsm()->Tick(0);
        student.GetFsm()->Tick(0);
        return std::string(student.GetFsm()->Innermost().StateName());
    }

private:
    int _graphs = 0;
};
} // namespace Quendel
