#pragma once

#include <string>

namespace Quendel
{
class Fields;

/// A row of the static data's "avatars": one look, as the pictures of content/ui/portraits/ that make its portrait.
/// The figure in the world is dressed from the same row.
struct AvatarStaticModel
{
    std::string id;
    std::string genre; // "female" or "male"
    /// Empty: not worn.
    std::string hat, jacket, glasses, tie, beard, hair, eyebrows, earring, shirt, mouth, body;

    void Describe(Fields& fields);
};
} // namespace Quendel
