#pragma once

#include <algorithm>
#include <vector>

namespace Quendel
{
/// The element for which `key` gives the least, and of equal ones the first. None, or a zero, of an empty list.
template <class T>
T LeastOf(const std::vector<T>& list, auto key)
{
    return list.empty() ? T() : *std::ranges::min_element(list, {}, key);
}
} // namespace Quendel
