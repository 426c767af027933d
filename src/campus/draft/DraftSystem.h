#pragma once

#include "campus/draft/DraftCandidate.h"

#include <map>
#include <memory>

namespace Quendel
{
struct DraftSettings
{
    int draftSalaryStepIncrease = 1; // what one click adds to an offer, or takes from it

    void Describe(Fields& fields);
};

/// Those who have applied, by their type. Hired or refused, each stays until all of its type are replaced.
class DraftSystem : public Service
{
public:
    using Candidates = std::vector<std::unique_ptr<DraftCandidateController>>;
    using CandidatesByType = std::map<eTavrinPeopleType, Candidates>;

    void GenerateCandidates(int amount, eTavrinPeopleType type, const std::string& generatorType);
    void LoadCandidates(CandidatesByType candidates) { _candidates = std::move(candidates); }

    const CandidatesByType& GetCandidates() const { return _candidates; }
    /// Empty for a type that was never generated.
    std::vector<DraftCandidateController*> GetCandidates(eTavrinPeopleType type) const;

private:
    void Inject(Container& container) override { _services = &container; }

    Container* _services = nullptr;
    CandidatesByType _candidates;
};

void InstallDraft(Container& container);
} // namespace Quendel
