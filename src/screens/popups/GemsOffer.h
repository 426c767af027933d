#pragma once

#include "campus/money/GemsJob.h"

namespace Quendel
{
class InvestigationController;
class TavrinZoneController;

/// What the popup says that offers to finish a job for gems. Its texts are keys of the sheet "UI".
struct GemsOffer
{
    GemsJob job;
    std::string icon;
    std::string popupTitle;
    std::string title;
    std::string description;
    std::string elementName; // words, not a key; empty if the player knows which job it is
};

// The construction or the research that the player looks at.
GemsOffer OfferToFinish(TavrinZoneController& zone);
GemsOffer OfferToFinish(InvestigationController& research);
// Another one, which keeps the builders or the lab busy.
GemsOffer OfferToFreeBuilders(TavrinZoneController& other);
GemsOffer OfferToFreeLab(InvestigationController& other);
} // namespace Quendel
