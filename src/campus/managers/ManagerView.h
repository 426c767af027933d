#pragma once

#include "engine/objects/Component.h"

namespace Quendel
{
/// A manager's figure on the campus: `<ManagerView manager="PROFITS_ACCOUNTANT">`, and inside it what is to be seen.
class ManagerView : public Component
{
public:
    /// Before a manager's id, it names the row of "avatars" that its figure and its portrait are made from.
    static constexpr const char* avatarPrefix = "manager_";

    const std::string& Id() const { return _id; }
    /// One who is locked is not there at all.
    void ShowUnlocked(bool isUnlocked);

private:
    void Describe(Fields& fields) override;

    std::string _id;
};
} // namespace Quendel
