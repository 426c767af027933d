#pragma once

#include "engine/objects/Service.h"

#include <map>
#include <string>

namespace Quendel
{
class Fields;
class GraduateSystem;
class TavrinPeopleVisualPrefabsService;

/// Where it competes is in the competitions' block.
struct GraduatePersistentModel
{
    std::string id;
    std::map<std::string, int> stats; // by name: "Science"
    bool removeWhenLeavesCompetition = false;
    int visualId = 0;
    int nameId = 0;

    void Describe(Fields& fields);
};

struct GraduatesPersistentModel
{
    std::vector<GraduatePersistentModel> graduates;

    void Describe(Fields& fields);
};

class GraduatePersistentGeneratorService : public Service
{
public:
    GraduatesPersistentModel Save() const;
    /// Before the competitions, which name them.
    void Load(const GraduatesPersistentModel& saved);

private:
    void Inject(Container& container) override;

    GraduateSystem* _graduates = nullptr;
    TavrinPeopleVisualPrefabsService* _visuals = nullptr;
};
} // namespace Quendel
