#pragma once

#include "core-runtime/collections/Collections.h"
#include "engine/data/Log.h"
#include "engine/objects/Service.h"

#include <map>
#include <memory>
#include <typeinfo>
#include <utility>

namespace Quendel
{
/// "Quendel::CharacterWarehouse"
std::string FullClassName(const std::type_info& type);

/// The live objects of one kind by id. A kind whose objects refer to others derives from it and overrides
/// ResolveReferences; an object is pending from its registration until that has once succeeded.
template <class T>
class DataWarehouse : public Service
{
public:
    using Elements = std::vector<std::shared_ptr<T>>;

    /// An id that is taken keeps its first object.
    virtual void Register(const std::string& id, std::shared_ptr<T> model)
    {
        if (_places.contains(id))
        {
            LogWarning("#Warehouse# Model element with id " + id + " is already in warehouse " + Name());
            return;
        }
        const size_t place = TakePlace();
        _places[id] = place;
        _elements[place] = model;
        _failedElements.Enqueue(std::move(model));
    }

    void RegisterAndResolve(const std::string& id, std::shared_ptr<T> model)
    {
        Register(id, std::move(model));
        Resolve(id);
    }

    void Unregister(const std::string& id)
    {
        const auto found = _places.find(id);
        if (found == _places.end())
        {
            LogWarning("#Warehouse# Model elemen with id " + id + " is not registered in the warehouse " + Name());
            return;
        }
        _failedElements.Remove(std::exchange(_elements[found->second], nullptr));
        _freePlaces.push_back(found->second);
        _places.erase(found);
    }

    void Clear()
    {
        _places.clear();
        _elements.clear();
        _freePlaces.clear();
        _failedElements.Clear();
    }

    /// None if the id is absent.
    std::shared_ptr<T> Find(std::string_view id) const
    {
        const auto found = _places.find(id);
        return found == _places.end() ? nullptr : _elements[found->second];
    }

    /// In the order of registration, except that a newcomer takes the place that was freed last.
    /// The list is a copy, so who walks it may change the warehouse.
    Elements Find(const std::function<bool(const T&)>& filter) const
    {
        Elements found;
        for (const auto& element : _elements)
            if (element && filter(*element))
                found.push_back(element);
        return found;
    }

    Elements All() const
    {
        return Find([](const T&) { return true; });
    }

    /// Links the object to those it refers to. False if one of them is missing.
    virtual bool ResolveReferences(T& /*model*/) { return true; }

    /// Links one object, then retries the pending ones. True if that one was linked, or none stays pending.
    bool Resolve(const std::string& id)
    {
        const auto model = Find(id);
        if (!model)
            return false;
        const bool isResolved = ResolveReferences(*model);
        _failedElements.Remove(model);
        if (!isResolved)
            _failedElements.Enqueue(model);
        return ResolveFailed() || isResolved;
    }

    /// Links every object anew.
    bool ResolveAllReferences()
    {
        _failedElements.Clear();
        for (const auto& model : All())
            _failedElements.Enqueue(model);
        return ResolvePending();
    }

    /// A second pass finds what the first one linked further down the queue.
    bool ResolvePending() { return ResolveFailed() || ResolveFailed(); }

    /// Tries each pending object once.
    bool ResolveFailed()
    {
        for (const auto& model : std::exchange(_failedElements, {}))
            if (!ResolveReferences(*model))
                _failedElements.Enqueue(model);
        return _failedElements.Count() == 0;
    }

    const LinkedQueue<std::shared_ptr<T>>& FailedElements() const { return _failedElements; }

private:
    std::string Name() const { return FullClassName(typeid(*this)); }

    size_t TakePlace()
    {
        if (_freePlaces.empty())
        {
            _elements.emplace_back();
            return _elements.size() - 1;
        }
        const size_t place = _freePlaces.back();
        _freePlaces.pop_back();
        return place;
    }

    std::map<std::string, size_t, std::less<>> _places;
    Elements _elements; // none in a freed place
    std::vector<size_t> _freePlaces;
    LinkedQueue<std::shared_ptr<T>> _failedElements;
};
} // namespace Quendel
