#include "world/graphs/GraphEvents.h"

#include "engine/data/Log.h"
#include "engine/objects/GameObject.h"
#include "world/graphs/Fsm.h"

namespace Quendel
{
void GraphEvents::Deliver(const GraphEvent& event)
{
    if (_isEndless || !event.to)
        return;
    if (_depth == GraphRun::maxTransitions)
    {
        _isEndless = true;
        return LogError(event.to->Name() + " and its neighbours go on calling one another, last by " + event.name);
    }
    ++_depth;
    Bring(event);
    if (--_depth == 0)
        _isEndless = false;
}

void GraphEvents::Bring(const GraphEvent& event)
{
    for (int starts = 0; event.to && event.to->_disposals == event.disposals; ++starts)
    {
        const Fsm& graph = event.descends ? event.to->Innermost() : *event.to;
        const std::shared_ptr<GraphRun> run = graph._run;
        if (!run)
            return;
        if (run->HasStarted())
            return run->React(event.name);
        if (starts == GraphRun::maxTransitions)
            return LogError(graph.Name() + " and its neighbours start one another without end, before " + event.name);
        run->Start(); // it may enable a graph below it, or hand back to the one above: the event is for that one then
    }
}
} // namespace Quendel
