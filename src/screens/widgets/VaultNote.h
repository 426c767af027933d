#pragma once

#include "engine/canvas/RectTransform.h"

namespace Quendel
{
class Text;

/// What the vault has no room for is lost, so wherever money waits to be taken, this tells how much of it fits. It is
/// off while all of it does.
///
///     <VaultNote id="vaultNote"/>
///     _vaultNote->SetReward(prize);
class VaultNote : public UIComponent
{
public:
    /// Follows the purse from now on.
    void SetReward(double amount);
    /// For an amount that is shown beside a vault of its own.
    void SetReward(double amount, double room);

private:
    void Describe(Fields& fields) override;

    Ref<Text> _label;
    std::string _partKey = "UI_VAULT_FITS_FORMAT";
    std::string _fullKey = "UI_VAULT_FULL_TEXT";
};
} // namespace Quendel
