/*
 * Small containers that differ mainly in how they treat misuse: some throw on duplicates or absent
 * items, others answer with a default value. The expirable list keeps its elements and their state
 * in two vectors that must change in step. The priority queue is a binary heap in a vector, and
 * the tree and the linked queue wrap standard containers. Nothing here locks, so sharing one
 * between threads needs a lock outside.
 */
#pragma once

#include "core-runtime/formats/TextConversions.h"
#include "core-runtime/time/TimeProvider.h"
#include "engine/data/TypeName.h"

#include <algorithm>
#include <functional>
#include <list>
#include <set>
#include <stdexcept>

namespace Quendel
{
struct DuplicateItemException : std::logic_error
{
    using std::logic_error::logic_error;
};

struct ItemNotFoundException : std::logic_error
{
    using std::logic_error::logic_error;
};

/// For messages: a text or number itself, anything else by its type.
template <class T>
std::string ElementText(const T& element)
{
    // A std::string_view converts to a string only explicitly, so it is shown by its type.
    if constexpr (std::is_arithmetic_v<T> || std::is_convertible_v<T, std::string>)
        return FormatText("{0}", element);
    else
        return std::string(TypeName<T>());
}

/// A cache's list: each element is there once, is partial until it is set complete, and expires so many seconds after
/// its last update. Adding one twice throws, and so does asking about one that is absent.
template <class T>
class ExpirablePartialUniqueList
{
public:
    ExpirablePartialUniqueList(const ITimeProvider& timeProvider, int expirationDuration)
        : _timeProvider(&timeProvider), _expirationDuration(expirationDuration)
    {}

    void Add(const T& item) { Insert(Count(), item); }
    void Insert(size_t index, const T& item)
    {
        // Both checks come before the first change, so a refused item leaves the list as it was. A
        // duplicate is reported even when the index is wrong too.
        ExpectAbsent(item);
        if (index > Count())
            throw std::out_of_range("a list of " + std::to_string(Count()) + " has no place " + std::to_string(index));
        _list.insert(_list.begin() + index, item);
        // The same index as in _list: every lookup of an element's state relies on the two
        // matching.
        _info.insert(_info.begin() + index, NewInfo());
    }
    /// Another element starts as partial and fresh.
    void Set(size_t index, const T& item)
    {
        // Setting the element that is already there keeps its state and its age. An index outside
        // the list throws here.
        if (_list.at(index) == item)
            return;
        // The item may still stand at another index, which would break uniqueness.
        ExpectAbsent(item);
        _list[index] = item;
        _info[index] = NewInfo();
    }

    bool Remove(const T& item)
    {
        // The index is found before anything is erased, and the item is not read afterwards.
        // RemoveAt relies on this, since it passes a reference into the list itself.
        const int index = IndexOf(item);
        if (index >= 0)
        {
            _list.erase(_list.begin() + index);
            _info.erase(_info.begin() + index);
        }
        return index >= 0;
    }
    void RemoveAt(size_t index) { Remove(_list.at(index)); }
    void Clear()
    {
        _list.clear();
        _info.clear();
    }

    size_t Count() const { return _list.size(); }
    bool Contains(const T& item) const { return IndexOf(item) >= 0; }
    /// -1 if it is absent.
    int IndexOf(const T& item) const
    {
        const auto found = std::ranges::find(_list, item);
        return found == _list.end() ? -1 : static_cast<int>(found - _list.begin());
    }
    const T& operator[](size_t index) const { return _list.at(index); }
    auto begin() const { return _list.begin(); }
    auto end() const { return _list.end(); }

    // Like the other questions about an element, this searches the list from the start, so its
    // cost grows with the length.
    bool IsPartial(const T& element) const { return _info[PlaceOf(element)].isPartial; }
    bool IsComplete(const T& element) const { return !IsPartial(element); }
    void SetAsPartial(const T& element) { _info[PlaceOf(element)].isPartial = true; }
    void SetAsComplete(const T& element) { _info[PlaceOf(element)].isPartial = false; }

    int LastUpdateTime(const T& element) const { return _info[PlaceOf(element)].lastUpdateTime; }
    void SetAsUpdated(const T& element) { _info[PlaceOf(element)].lastUpdateTime = _timeProvider->Time(); }
    int CalculateTimeToExpire(const T& element) const
    {
        // Updated at 100 with a duration of 30, an element has 10 left at 120. At 130 it has 0,
        // which already counts as expired.
        return LastUpdateTime(element) - _timeProvider->Time() + _expirationDuration;
    }
    // Only tells; an expired element stays in the list until the caller removes it.
    bool IsExpired(const T& element) const { return CalculateTimeToExpire(element) <= 0; }

private:
    struct InfoNode
    {
        bool isPartial;
        int lastUpdateTime;
    };

    InfoNode NewInfo() const { return {true, _timeProvider->Time()}; }

    void ExpectAbsent(const T& item) const
    {
        if (Contains(item))
            throw DuplicateItemException("Element " + ElementText(item) + " is already present in list.");
    }

    size_t PlaceOf(const T& element) const
    {
        const int index = IndexOf(element);
        if (index < 0)
            throw ItemNotFoundException("Element " + ElementText(element) + " is not present in collection.");
        return static_cast<size_t>(index);
    }

    std::vector<T> _list;
    std::vector<InfoNode> _info; // one for each element
    // Not owned: the provider must outlive the list.
    const ITimeProvider* _timeProvider;
    int _expirationDuration;
};

/// Gives out first what compares lowest. An empty one gives T's default value.
template <class T>
class PriorityQueue
{
public:
    /// Negative when a comes before b.
    using Compare = std::function<int(const T& a, const T& b)>;

    explicit PriorityQueue(Compare compare) : _compare(std::move(compare)) {}

    PriorityQueue& Enqueue(T value)
    {
        _heap.push_back(std::move(value));
        // The new value climbs from the end while it comes before its parent, which for index i is
        // at (i - 1) / 2: from 4 to 1 to 0. Equal values don't pass each other here, yet they need
        // not come out in the order they came: a, b, c, all equal, leave as a, c, b.
        for (size_t at = _heap.size() - 1; at > 0 && IsBefore(at, (at - 1) / 2); at = (at - 1) / 2)
            std::swap(_heap[at], _heap[(at - 1) / 2]);
        return *this;
    }

    PriorityQueue& EnqueueArray(const std::vector<T>& values)
    {
        for (const T& value : values)
            Enqueue(value);
        return *this;
    }

    T Dequeue()
    {
        // A stored default value looks the same to the caller, so IsEmpty has to be asked where
        // that matters.
        if (IsEmpty())
            return T();
        // The last value takes the front place, so that the vector shrinks at its end. It then
        // sinks to where it belongs: with numbers in rising order, 1, 2, 4, 3 becomes 3, 2, 4 and
        // then 2, 3, 4.
        std::swap(_heap.front(), _heap.back());
        T first = std::move(_heap.back());
        _heap.pop_back();
        for (size_t at = 0, child = 1; child < _heap.size(); at = child, child = 2 * at + 1)
        {
            // The child that comes first must rise, as it ends up above the other one.
            if (child + 1 < _heap.size() && IsBefore(child + 1, child))
                ++child;
            if (!IsBefore(child, at))
                break;
            std::swap(_heap[at], _heap[child]);
        }
        return first;
    }

    T Peek() const { return IsEmpty() ? T() : _heap.front(); }
    bool IsEmpty() const { return _heap.empty(); }
    size_t Length() const { return _heap.size(); }
    void Clear() { _heap.clear(); }

    /// In the order in which they would come out.
    std::vector<T> ToArray() const
    {
        std::vector<T> all;
        // Empties a copy, since the heap's own order is only partly sorted. This queue is left as
        // it was, at the cost of copying each value.
        for (PriorityQueue rest = *this; !rest.IsEmpty();)
            all.push_back(rest.Dequeue());
        return all;
    }
    std::string ToString() const { return "[" + ToReadableString(ToArray(), ",") + "]"; }

private:
    bool IsBefore(size_t a, size_t b) const { return _compare(_heap[a], _heap[b]) < 0; }

    std::vector<T> _heap;
    Compare _compare;
};

/// Sorted values, each once. Inserting one twice throws, and so does removing one that is absent. What isn't found
/// comes as T's default value.
template <class T>
class BinaryTree
{
public:
    void Insert(const T& data)
    {
        // The set refuses a value when neither it nor a stored one is less than the other, so T
        // needs only operator< for this.
        if (!_nodes.insert(data).second)
            throw DuplicateItemException("Duplicated item " + ElementText(data));
    }
    void Remove(const T& data)
    {
        if (_nodes.erase(data) == 0)
            throw ItemNotFoundException("Not found" + ElementText(data));
    }
    void RemoveMin()
    {
        // Unlike Remove, this does nothing when there is nothing to remove.
        if (!IsEmpty())
            _nodes.erase(_nodes.begin());
    }
    void Clear() { _nodes.clear(); }

    // Gives a copy of the stored value, which may differ from the argument in whatever operator<
    // ignores. With int, a result of 0 may mean either a stored 0 or none.
    T Find(const T& data) const { return _nodes.contains(data) ? *_nodes.find(data) : T(); }
    T FindMin() const { return IsEmpty() ? T() : *_nodes.begin(); }
    T FindMax() const { return IsEmpty() ? T() : *_nodes.rbegin(); }
    size_t Count() const { return _nodes.size(); }
    bool IsEmpty() const { return _nodes.empty(); }

private:
    std::set<T> _nodes;
};

/// First in, first out, and anyone may leave early.
template <class T>
class LinkedQueue
{
public:
    void Enqueue(T item) { _list.push_back(std::move(item)); }
    /// These two throw if it is empty.
    const T& Peek() const { return _list.empty() ? throw std::out_of_range("the queue is empty") : _list.front(); }
    T Dequeue()
    {
        // Copied before the pop, because Peek returns a reference into the node that pop_front
        // destroys. If the queue is empty, Peek throws and nothing has changed.
        T first = Peek();
        _list.pop_front();
        return first;
    }

    /// The first that is equal. False if there is none.
    bool Remove(const T& item)
    {
        const auto found = std::ranges::find(_list, item);
        if (found == _list.end())
            return false;
        // Later equal items stay, and so does the order of the rest.
        _list.erase(found);
        return true;
    }
    void Clear() { _list.clear(); }
    size_t Count() const { return _list.size(); }
    auto begin() const { return _list.begin(); }
    auto end() const { return _list.end(); }

private:
    // A list, so that leaving from the middle moves no other item and keeps iterators to the
    // others valid.
    std::list<T> _list;
};
} // namespace Quendel
