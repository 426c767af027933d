/*
 * Gives the draft a form that can be saved: the candidates of each type with their stats and
 * offers, and the counters that time the rolls. The structs nest, and each has a Describe of its
 * own for its level. The service turns the live draft into this form with Save and takes it back
 * with Load.
 */
#pragma once

#include "engine/data/OrderedMap.h"
#include "engine/objects/Service.h"

#include <memory>
#include <string>

namespace Quendel
{
class DraftCandidateController;
class DraftSystem;
class Fields;
class TavrinDraftService;

struct DraftCandidatePersistentModel
{
    struct DraftStatModel
    {
        int value = 0;
        int delta = 0; // its deltaPoints

        void Describe(Fields& fields);
    };

    OrderedMap<std::string, DraftStatModel> stats; // by id: "science"
    std::string generatorType;
    int type = 0;
    bool hired = false;
    bool offerReceived = false;
    int offerReceivedAmount = 0;
    int visualId = 0;
    int nameId = 0;

    void Describe(Fields& fields);
};

/// Its keys are the numbers of people types.
struct DraftPersistentModel
{
    OrderedMap<int, std::vector<DraftCandidatePersistentModel>> candidates;
    OrderedMap<int, int> lastRollTime;
    OrderedMap<int, int> rollsByVideoDone;
    int lastResetTimeStamp = 0;

    void Describe(Fields& fields);
};

class DraftPersistentGeneratorService : public Service
{
public:
    DraftPersistentModel Save() const;
    /// Only teachers are taken, since nobody else could answer an offer.
    void Load(const DraftPersistentModel& saved);

private:
    void Inject(Container& container) override;
    // The caller becomes the sole owner, which suits the lists of unique pointers that
    // DraftSystem::LoadCandidates takes over.
    std::unique_ptr<DraftCandidateController> LoadTeacher(const DraftCandidatePersistentModel& saved) const;

    // Kept because a DraftCandidateController is constructed with the container.
    Container* _services = nullptr;
    DraftSystem* _draftSystem = nullptr;
    TavrinDraftService* _draftService = nullptr;
};
} // namespace Quendel
