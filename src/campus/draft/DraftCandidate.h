#pragma once

#include "campus/stats/StatModel.h"
#include "campus/stats/StatType.h"

namespace Quendel
{
enum class eTavrinPeopleType;

struct DraftCandidateModel
{
    StatModels Stats; // "cache" is the wage that it asks for
    int nameId = 0;
    int visualId = 0;
};

/// Somebody who has applied, and is no person on the campus yet. It answers one offer, for good.
class DraftCandidateController : public Referable
{
public:
    /// Draws a look and a name, and the stats unless they are given. Without a generator type it is the usual one.
    DraftCandidateController(Container& services, eTavrinPeopleType type, const std::string& generatorType,
        std::optional<StatModels> stats = std::nullopt);

    const eTavrinPeopleType type;
    const std::string generatorType;
    DraftCandidateModel Model;
    bool hired = false;
    bool offerReceived = false;
    int offerReceivedAmount = 0;

    /// New stats, of its own generator type unless another is given.
    void Reroll(const std::string& otherGeneratorType = "");
    int GenerateRandomName() const;

    float GetHiringChance(int offer) const;
    /// It has had none yet, and there is a desk for it.
    bool AwaitsOffer() const;
    /// True if it has joined the staff now, at this wage. The answer is saved at once, so that no restart undoes it.
    bool MakeOffer(int offer);

    /// 0 for one that it lacks.
    int GetStat(eStatType stat) const;
    eRarityType Rarity() const { return static_cast<eRarityType>(GetStat(eStatType::Rarity)); }
    // Its best subject; Science if it knows none. Of equal ones the first: as subjects are listed, or in its own stats.
    eStatType GetMainStat() const;
    eStatType GetMainAcademicStat() const;

private:
    Container& _services;
};
} // namespace Quendel
