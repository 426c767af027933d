#pragma once

#include "engine/objects/Ref.h"

#include <string>
#include <utility>
#include <vector>

namespace Quendel
{
class Fsm;

struct GraphEvent
{
    std::string name;
    Ref<Fsm> to;
    int disposals; // of that graph when this was sent: since then it may serve somebody else
    bool descends; // to the innermost enabled graph at or below it
};

/// Brings events to graphs: at once, but what a step sends, to whichever graph, waits until the step returns.
class GraphEvents
{
public:
    static void Send(GraphEvent event)
    {
        if (_waiting)
            _waiting->push_back(std::move(event));
        else
            Deliver(event);
    }

    /// Runs a step's own code, and delivers what it has sent. The code must not throw.
    template <class Code>
    static void CallStep(Code code)
    {
        std::vector<GraphEvent> sent;
        std::vector<GraphEvent>* outer = std::exchange(_waiting, &sent);
        code();
        _waiting = outer;
        for (const GraphEvent& event : sent)
            Deliver(event);
    }
    static bool IsStepRunning() { return _waiting != nullptr; }

private:
    static void Deliver(const GraphEvent& event);
    static void Bring(const GraphEvent& event);

    static inline std::vector<GraphEvent>* _waiting = nullptr; // only while a step's code runs
    static inline int _depth = 0; // how many events, each sent because of the one before, are being delivered
    static inline bool _isEndless = false; // they were too many, and until the first has returned all others vanish
};
} // namespace Quendel
