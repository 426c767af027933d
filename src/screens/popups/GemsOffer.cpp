/*
 * Fills in the offers to finish a running job for gems, for constructions and for research. The
 * two offers for a job that blocks another start from the plain OfferToFinish and replace only
 * what differs, so a change to the plain offer reaches them too.
 */
#include "screens/popups/GemsOffer.h"

#include "campus/builders/Construction.h"
#include "campus/research/InvestigationSystem.h"
#include "campus/zones/TavrinZoneController.h"

namespace Quendel
{
GemsOffer OfferToFinish(TavrinZoneController& zone)
{
    return {
        .job = JobOf(zone),
        .icon = "icon_complete_construction",
        .popupTitle = "UI_USE_GEMS",
        .title = "UI_COMPLETE_CONSTRUCTION_TITLE",
        .description = "UI_COMPLETE_CONSTRUCTION_DESC",
    };
}

GemsOffer OfferToFreeBuilders(TavrinZoneController& other)
{
    GemsOffer offer = OfferToFinish(other);
    offer.popupTitle = "UI_BUILDERS_BUSY";
    offer.description = "UI_COMPLETE_OTHER_BUILDING_DESC";
    // A zone inside another is named with its parent, as in "Library, Reading Room"; one without a
    // parent gives just its own name.
    offer.elementName = other.HasParent() ? other.Parent()->Name() + ", " + other.Name() : other.Name();
    return offer;
}

GemsOffer OfferToFinish(InvestigationController& research)
{
    return {
        .job = JobOf(research),
        .icon = "icon_investigation",
        .popupTitle = "UI_USE_GEMS",
        .title = "UI_COMPLETE_INVESTIGATION_TITLE",
        .description = "UI_COMPLETE_INVESTIGATION_DES",
    };
}

GemsOffer OfferToFreeLab(InvestigationController& other)
{
    GemsOffer offer = OfferToFinish(other);
    // Shows the blocking research's own icon in place of the general one.
    offer.icon = other.Model().StaticModel.icon;
    offer.popupTitle = "UI_INVESTIGATORS_BUSY";
    offer.description = "UI_COMPLETE_OTHER_INVESTIGATION_DESC";
    offer.elementName = other.Name();
    return offer;
}
} // namespace Quendel
