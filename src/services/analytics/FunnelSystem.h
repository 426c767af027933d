#pragma once

#include "engine/objects/Service.h"

#include <string>
#include <vector>

namespace Quendel
{
class Fields;
class UserModel;

struct FunnelSettings
{
    std::vector<std::string> funnelNames;

    void Describe(Fields& fields);
};

/// The group that the server has put this player in, to compare what the groups buy.
class FunnelSystem : public Service
{
public:
    bool HasFunnel() const;
    /// Empty without one.
    std::string FunnelId() const;

private:
    void Inject(Container& container) override;

    const FunnelSettings* _settings = nullptr;
    const UserModel* _userModel = nullptr;
};
} // namespace Quendel
