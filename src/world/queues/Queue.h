#pragma once

#include "engine/data/Math.h"
#include "engine/objects/Component.h"

#include <vector>

namespace Quendel
{
namespace QueueConstants
{
constexpr int INVALID_INDEX = -1;
constexpr float NO_TIME = -1;
constexpr vec3 INVALID_QUEUE_POSITION{999};
constexpr quat INVALID_QUEUE_ROTATION{999, 999, 999, 999};
} // namespace QueueConstants

/// Somebody who can wait in a queue. It is a Referable too, and leaves the queue when it is gone.
class IQueueEventsListener
{
public:
    virtual ~IQueueEventsListener() = default;
    virtual void OnAssignQueuePosition(vec3 worldPoint) = 0;
    virtual void OnFinishQueue() = 0;
    virtual void OnCloseQueue() = 0;
    virtual void OnQueueWaitTimeOut() = 0;
};

/// The places of a queue are its object's children, the head of the line first. The last child is its entry.
class QueueView : public Component
{
public:
    /// Looks at the children again, and names them "01", "02" … "Entry".
    void Initialize();

    int Capacity() const { return static_cast<int>(_points.size()); }
    /// An index beyond either end gives that end.
    vec3 GetQueueWorldPosition(int slotIndex) const;
    quat GetQueueWorldRotation(int slotIndex) const;
    vec3 GetEntryWorldPoint() const;
    quat GetEntryWorldRotation() const;

private:
    void Awake() override { Initialize(); }
    GameObject* Point(int slotIndex) const;

    Ref<GameObject> _entryPoint;
    std::vector<Ref<GameObject>> _points;
};

struct QueueModel
{
    explicit QueueModel(int capacity) : capacity(capacity) {}
    QueueModel(int capacity, float timeOutDuration)
        : capacity(capacity), hasTimeOut(true), timeOutDuration(timeOutDuration)
    {}

    int capacity;
    bool isOpen = false;
    bool hasTimeOut = false;
    float timeOutDuration = 0;
};

/// A line: first in, first out. Those who wait may join and leave it from within any notice.
class QueueController : public Referable
{
public:
    using Element = IQueueEventsListener;

    QueueController(const QueueModel& model, QueueView& view) : _model(model), _view(&view) {}
    virtual ~QueueController() = default;

    void Initialize() { _view->Initialize(); }
    /// Empties it without telling anybody.
    void Dispose() { _line.clear(); }
    void Open() { _model.isOpen = true; }
    /// Tells and removes everybody, the last first.
    void Close();
    /// Whoever has waited as long as the time-out is told once, and stays.
    void Tick(float deltaTime);

    /// Logs why if it is refused.
    bool Enqueue(Element& element);
    /// Lets the first in. The others keep their places until AdvanceQueue.
    Element* Dequeue();
    /// Without a notice.
    void Remove(const Element& element);
    /// Tells everybody their place.
    void AdvanceQueue();

    int QueueCount() const { return static_cast<int>(Line().size()); }
    int Capacity() const { return _model.capacity; }
    bool IsOpen() const { return _model.isOpen; }
    bool IsFull() const { return QueueCount() >= Capacity(); }
    bool IsEnqueued(const Element& element) const { return IndexOf(element) >= 0; }
    /// INVALID_INDEX if it isn't in the line.
    int IndexOf(const Element& element) const;
    Element* ElementAt(int index) const;
    float GetTimeWaitingInQueue(const Element& element) const;

    vec3 GetPosition(int index) const { return _view->GetQueueWorldPosition(index); }
    vec3 GetEntryPosition() const { return _view->GetEntryWorldPoint(); }
    quat GetEntryRotation() const { return _view->GetEntryWorldRotation(); }

private:
    struct Waiting
    {
        Ref<Element> element;
        float time = 0;
        bool timedOut = false;
    };

    /// Without those who are gone.
    std::vector<Waiting>& Line() const;

    QueueModel _model;
    Ref<QueueView> _view;
    mutable std::vector<Waiting> _line;
};
} // namespace Quendel
