#pragma once

#include "engine/objects/Service.h"

namespace Quendel
{
class SaveService;
class TavrinZoneController;

/// The building that the player has tapped. It stays selected until the last menu has closed.
class ZoneSelectService : public Service
{
public:
    void Select(TavrinZoneController& zone);
    /// Saves the game, if a building was selected.
    void Deselect();
    bool IsEdificeSelected() const;

private:
    void Inject(Container& container) override;

    SaveService* _save = nullptr;
    Ref<TavrinZoneController> _edificeSelected;
};

void InstallSelection(Container& container);
} // namespace Quendel
