/*
 * Keeps a line of waiting elements and tells them where to stand. QueueController holds the order
 * and the waiting times, and QueueView turns an index in the line into the world position of a
 * child object. Elements can join or be let in only while the queue is open. A place is told on
 * joining and again by AdvanceQueue, so after Dequeue or Remove the others stand still until that
 * call. Notices may change the line, so the loops that send them run over copies.
 */
#include "world/queues/Queue.h"

#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "engine/objects/GameObject.h"

#include <algorithm>
#include <utility>

namespace Quendel
{
const Registered<QueueView> queueView;

namespace
{
vec3 PositionOf(const GameObject* point)
{
    return point ? point->transform.WorldPosition() : QueueConstants::INVALID_QUEUE_POSITION;
}

quat RotationOf(const GameObject* point)
{
    return point ? point->transform.WorldRotation() : QueueConstants::INVALID_QUEUE_ROTATION;
}
} // namespace

void QueueView::Initialize()
{
    _points.clear();
    _entryPoint = nullptr;
    const std::vector<GameObject*> children = object.Children();
    for (GameObject* child : children)
    {
        const bool isEntry = child == children.back();
        (isEntry ? _entryPoint : _points.emplace_back()) = child;
        // The child is stored before it is named, so Capacity() already counts it and the first is
        // "01". A single child becomes the entry and leaves a capacity of 0.
        child->name = isEntry ? "Entry" : Padded(Capacity(), 2);
    }
}

GameObject* QueueView::Point(int slotIndex) const
{
    // Without points the upper bound would be -1, below the lower one, which std::clamp doesn't
    // allow. With three points, index 7 gives the third.
    return _points.empty() ? nullptr : _points[std::clamp(slotIndex, 0, Capacity() - 1)].Get();
}

vec3 QueueView::GetQueueWorldPosition(int slotIndex) const
{
    return PositionOf(Point(slotIndex));
}

quat QueueView::GetQueueWorldRotation(int slotIndex) const
{
    return RotationOf(Point(slotIndex));
}

vec3 QueueView::GetEntryWorldPoint() const
{
    return PositionOf(_entryPoint);
}

quat QueueView::GetEntryWorldRotation() const
{
    return RotationOf(_entryPoint);
}

std::vector<QueueController::Waiting>& QueueController::Line() const
{
    // Whoever is gone is dropped on reading, which is why _line is mutable. An index into _line
    // holds only after this has run.
    std::erase_if(_line, [](const Waiting& waiting) { return !waiting.element; });
    return _line;
}

void QueueController::Close()
{
    // Closed first, so an element that tries to join again from within OnCloseQueue is refused.
    _model.isOpen = false;
    const std::vector<Waiting> line = Line();
    for (auto waiting = line.rbegin(); waiting != line.rend(); ++waiting)
    {
        // An earlier notice may have removed or destroyed this element, and its own notice may
        // destroy it too, hence the second test below.
        if (waiting->element && IsEnqueued(*waiting->element))
            waiting->element->OnCloseQueue();
        if (waiting->element)
            Remove(*waiting->element);
    }
}

void QueueController::Tick(float deltaTime)
{
    // Without a time-out no time is counted, and GetTimeWaitingInQueue stays 0 for those in the
    // line.
    if (!_model.hasTimeOut)
        return;
    std::vector<Ref<Element>> timedOut;
    for (Waiting& waiting : Line())
    {
        waiting.time += deltaTime;
        // The mark is set only once the time is reached. With a time-out of 10, ticks of 9, 1 and
        // 1 put the element in the list on the second alone.
        if (waiting.time >= _model.timeOutDuration && !std::exchange(waiting.timedOut, true))
            timedOut.push_back(waiting.element);
    }
    for (const Ref<Element>& element : timedOut)
        if (element && IsEnqueued(*element))
            element->OnQueueWaitTimeOut();
}

bool QueueController::Enqueue(Element& element)
{
    // The first reason that applies is the one logged, so a closed queue that is also full says
    // that it is closed.
    const std::pair<bool, const char*> refusals[] = {{!IsOpen(), "Queue is closed, it must be openned first."},
        {IsFull(), "Queue is full."}, {IsEnqueued(element), "Element is already inside that queue."}};
    for (const auto& [applies, reason] : refusals)
        if (applies)
        {
            LogError(std::string("Unable to enqueue new element in queue. ") + reason);
            return false;
        }
    _line.push_back({&element});
    element.OnAssignQueuePosition(GetPosition(QueueCount() - 1));
    return true;
}

QueueController::Element* QueueController::Dequeue()
{
    Element* first = IsOpen() ? ElementAt(0) : nullptr;
    if (!first)
    {
        LogError(IsOpen() ? "No queue element to dequeue. Queue is empty."
                          : "Unable to dequeue new element in queue. Queue is closed, it must be openned first.");
        return nullptr;
    }
    // Out of the line before its notice, so that it may join again from within it: Enqueue refuses
    // those who are still inside.
    Remove(*first);
    first->OnFinishQueue();
    return first;
}

void QueueController::Remove(const Element& element)
{
    std::erase_if(_line, [&](const Waiting& waiting) { return waiting.element == &element; });
}

void QueueController::AdvanceQueue()
{
    // The index is looked up afresh for each. If the first leaves during its notice, the second is
    // told place 0.
    for (const Waiting& waiting : std::vector(Line()))
        if (const int index = waiting.element ? IndexOf(*waiting.element) : -1; index >= 0)
            waiting.element->OnAssignQueuePosition(GetPosition(index));
}

int QueueController::IndexOf(const Element& element) const
{
    const auto found =
        std::ranges::find_if(Line(), [&](const Waiting& waiting) { return waiting.element == &element; });
    return found == _line.end() ? QueueConstants::INVALID_INDEX : static_cast<int>(found - _line.begin());
}

QueueController::Element* QueueController::ElementAt(int index) const
{
    // QueueCount() drops those who are gone before _line is indexed, so the index counts the
    // living.
    return index >= 0 && index < QueueCount() ? _line[index].element.Get() : nullptr;
}

float QueueController::GetTimeWaitingInQueue(const Element& element) const
{
    const int index = IndexOf(element);
    return index < 0 ? QueueConstants::NO_TIME : _line[index].time;
}
} // namespace Quendel
