/*
 * Runs one lesson as a graph on a child object of its own and leaves the record of completion to
 * the progress service. Initialize must come before Start, Stop or SendEvent, which use the graph
 * unchecked.
 */
#include "campus/tutorial/TutorialController.h"

#include "campus/tutorial/TavrinTutorialProgressService.h"
#include "engine/objects/GameObject.h"
#include "world/graphs/Fsm.h"

namespace Quendel
{
void TutorialController::Inject(Container& container)
{
    container.Fill(_progress);
}

bool TutorialController::IsCompleted() const
{
    return _progress->IsCompleted(_id);
}

void TutorialController::Initialize(std::string id, GameObject& parent)
{
    _id = std::move(id);
    GameObject& view = parent.AddChild(_id);
    view.SetActive(false);
    _fsm = &view.Add<Fsm>();
    _fsm->SetGraph("tutorial/" + _id, false);
}

void TutorialController::Start()
{
    _fsm->object.SetActive(true);
    _fsm->Initialize();
    _fsm->ResetVariables();
    _fsm->Enable();
    // After ResetVariables, which would otherwise wipe out what the lesson sets here.
    SetVariables(*_fsm);
    _isPlaying = true;
}

void TutorialController::Stop()
{
    _isPlaying = false;
    _fsm->object.SetActive(false);
    _fsm->Disable();
}

void TutorialController::Finish()
{
    Stop();
    _progress->Complete(_id);
}

void TutorialController::Dispose()
{
    // A controller that was never initialized has no graph to stop or destroy.
    if (!_fsm)
        return;
    Stop();
    _fsm->object.Destroy();
}

void TutorialController::SendEvent(std::string_view eventId)
{
    _fsm->SendEvent(eventId);
}
} // namespace Quendel
