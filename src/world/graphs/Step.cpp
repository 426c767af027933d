#include "world/graphs/Step.h"

#include "engine/objects/GameObject.h"
#include "world/graphs/Fsm.h"

#include <utility>

namespace Quendel
{
void Step::Finish()
{
    if (!std::exchange(_finished, true) && !HasEnded() && !_run->IsBusy())
        Send("FINISHED");
}

void Step::Send(std::string_view event)
{
    if (!HasEnded())
        _graph->RaiseEvent(event);
}

GraphVariable& Step::Variable(int index) const
{
    return _graph->_variables[index];
}

/// For a run of this graph. Without one it only reads the variables.
std::unique_ptr<Step> Step::CopyFor(Fsm& graph, GraphRun* run) const
{
    std::unique_ptr<Step> copy = _copy(*this);
    copy->_graph = &graph;
    copy->_run = run;
    copy->_ended = !run;
    return copy;
}

bool Step::HasEnded() const
{
    return _ended || _graph->object.IsDestroyed();
}
} // namespace Quendel
