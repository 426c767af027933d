#pragma once

#include "engine/objects/Service.h"

#include <string>
#include <vector>

namespace Quendel
{
class CallFactory;
class Fields;
class Preferences;
class ServerTimeController;
class UserModel;

/// Milestones that are reported to the server once for each installation, with the player's variant of each test.
/// Such a test is a dimension; whoever assigns the variants writes each into the preferences, under the dimension's
/// name.
namespace Goals
{
struct GoalsSettings
{
    bool dimensionsEnabled = false;
    std::vector<std::string> dimensions;

    void Describe(Fields& fields);
};

/// The game's say in whether the dimensions count.
class IDimensionBypassService
{
public:
    virtual ~IDimensionBypassService() = default;
    virtual bool DimensionsEnabled() const = 0;
};

/// Says what the settings say.
class DummyDimensionBypassService : public Service, public IDimensionBypassService
{
public:
    bool DimensionsEnabled() const override { return _settings->dimensionsEnabled; }

private:
    void Inject(Container& container) override;

    const GoalsSettings* _settings = nullptr;
};

/// When it is made in the first minutes of a new player, it tells the server of their variants.
class GoalSystem : public Service
{
public:
    /// False if it was reached before. A report that fails is not sent again.
    bool Reach(const std::string& goalId);
    bool HasReached(const std::string& goalId) const;

private:
    void Inject(Container& container) override;
    void Awake() override { SetupDimensions(); }

    void SetupDimensions();
    bool IsFirstSession() const;
    std::vector<std::string> GetDimensions() const;
    bool IsDimensionSetup(const std::string& dimension) const;
    /// Empty unless the server has been told of it.
    std::string GetVariant(const std::string& dimension) const;
    void Report(const std::string& goalId);

    Preferences* _preferences = nullptr;
    CallFactory* _callFactory = nullptr;
    ServerTimeController* _serverTime = nullptr;
    UserModel* _userModel = nullptr;
    IDimensionBypassService* _dimensionBypassService = nullptr;
    const GoalsSettings* _settings = nullptr;
};

/// The game binds an IDimensionBypassService beside it.
void InstallGoals(Container& container);
} // namespace Goals
} // namespace Quendel
