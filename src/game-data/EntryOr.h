#pragma once

#include <type_traits>
#include <vector>

namespace Quendel
{
/// The lists of a record run side by side, and data may leave one of them short.
template <class T>
T EntryOr(const std::vector<T>& list, int index, std::type_identity_t<T> missing = T())
{
    return index >= 0 && static_cast<size_t>(index) < list.size() ? list[static_cast<size_t>(index)] : missing;
}
} // namespace Quendel
