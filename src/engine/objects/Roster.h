#pragma once

#include "engine/objects/Ref.h"

#include <vector>

namespace Quendel
{
/// Components of one kind in the order in which they came, for the service that looks after them. Nobody has to leave.
template <class T>
class Roster
{
public:
    void Add(T& member)
    {
        if (_members.size() == _members.capacity())
            std::erase_if(_members, [](const Ref<T>& other) { return !other; });
        _members.push_back(&member);
    }

    /// `visit` must not add anybody.
    template <class Visit>
    void ForEachActive(Visit visit) const
    {
        for (const Ref<T>& entry : _members)
            if (T* member = entry.Get(); member && member->IsActive())
                visit(*member);
    }

private:
    std::vector<Ref<T>> _members;
};
} // namespace Quendel
