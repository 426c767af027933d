#pragma once

#include "engine/objects/Service.h"

#include <string>

namespace Quendel
{
class CompetitionFactory;
class CompetitionService;
class CompetitionSystem;
class Fields;
class GraduateSystem;
class ServerTimeController;

struct CompetitionPersistentModel
{
    int startTimestamp = 0;
    int endTimestamp = 0;
    int duration = 0;
    std::string type;
    std::vector<std::string> mainStats; // by name: "Science"
    double cost = 0;
    double prize = 0;
    float difficulty = 0;
    int userPrestige = 0;
    int competitorCap = 0;
    std::vector<std::string> competitors; // ids; the rival's too, though it is drawn anew with each load
    int highScore = 0;

    void Describe(Fields& fields);
};

struct CompetitionsPersistentModel
{
    std::vector<CompetitionPersistentModel> competitions;
    int lastGenerationTimestamp = 0;

    void Describe(Fields& fields);
};

class CompetitionPersistentGeneratorService : public Service
{
public:
    CompetitionsPersistentModel Save() const;
    /// After the graduates. Competitors who aren't among them are left out.
    void Load(const CompetitionsPersistentModel& saved);

private:
    void Inject(Container& container) override;
    void LoadCompetition(const CompetitionPersistentModel& saved);

    Container* _services = nullptr;
    CompetitionSystem* _system = nullptr;
    CompetitionService* _service = nullptr;
    CompetitionFactory* _factory = nullptr;
    GraduateSystem* _graduates = nullptr;
    ServerTimeController* _clock = nullptr;
};
} // namespace Quendel
