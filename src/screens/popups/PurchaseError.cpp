/*
 * Builds the content of the popup for a failed purchase; only the message depends on whether the
 * server answered, while title and button stay the same.
 */
#include "screens/popups/PurchaseError.h"

#include "engine/platform/Localization.h"

namespace Quendel
{
BinaryChoice PurchaseError(const Localization& texts, bool isUnanswered)
{
    return {
        .title = texts.Get("UI_CONNECTION_ERROR_TITLE"),
        .message = texts.Get(isUnanswered ? "UI_PURCHASE_UNANSWERED_DESCRIPTION" : "UI_PURCHASE_ERROR_DESCRIPTION"),
        .buttonText = texts.Get("UI_RETURN"),
        .opensByItself = true,
    };
}
} // namespace Quendel
