#pragma once

#include "engine/objects/Ref.h"

#include <functional>

namespace Quendel
{
/// For an answer that may come late: `chests.StartOpen(id, {this, [this] { ShowTimer(); }});`
/// It does nothing once its owner is gone, or if it was left empty.
template <class... Arguments>
class OwnedCallback
{
public:
    OwnedCallback() = default;
    OwnedCallback(Referable* owner, std::function<void(Arguments...)> action)
        : _owner(owner), _action(std::move(action))
    {}

    void operator()(Arguments... arguments) const
    {
        if (_owner && _action)
            _action(arguments...);
    }

private:
    Ref<Referable> _owner;
    std::function<void(Arguments...)> _action;
};
} // namespace Quendel
