#pragma once

#include "ui/popups/BinaryChoicePopup.h"

namespace Quendel
{
class Localization;

/// After a purchase has failed: says that nothing was paid or, if the server never answered, that nothing is lost.
BinaryChoice PurchaseError(const Localization& texts, bool isUnanswered);
} // namespace Quendel
