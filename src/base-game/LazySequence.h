#pragma once

#include <functional>
#include <iterator>
#include <optional>

namespace Quendel
{
/// A range that works out each element only when a walk reaches it. Every walk starts anew.
template <class T>
class LazySequence
{
public:
    /// Gives the next element of one walk, and none at its end.
    using Walk = std::function<std::optional<T>()>;

    class Cursor
    {
    public:
        explicit Cursor(Walk walk) : _walk(std::move(walk)), _element(_walk()) {}

        const T& operator*() const { return *_element; }
        void operator++() { _element = _walk(); }
        bool operator==(std::default_sentinel_t) const { return !_element; }

    private:
        Walk _walk;
        std::optional<T> _element;
    };

    explicit LazySequence(std::function<Walk()> startWalk) : _startWalk(std::move(startWalk)) {}

    Cursor begin() const { return Cursor(_startWalk()); }
    std::default_sentinel_t end() const { return {}; }

private:
    std::function<Walk()> _startWalk;
};
} // namespace Quendel
