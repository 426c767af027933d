#pragma once

#include "engine/objects/Service.h"

#include <string_view>
#include <vector>

namespace Quendel
{
class GameObject;
class TavrinZoneController;
class ZonesSystem;

/// The signs over a zone: a cross while it can be built, markers while it is a room of the selected building, and a
/// bubble while it is a classroom that no teacher comes to. Each is a template of templates/campus/signs.xml, which
/// stands on a pivot of the zone's view for as long as it shows. A game without a ZoneSelectService shows none.
class ZoneWidgetsSubController
{
public:
    explicit ZoneWidgetsSubController(TavrinZoneController& zone) : _zone(zone) {}
    void Dispose();

    /// Money and builders don't matter to the cross.
    void RefreshZoneBuildCross();
    void HideBuildCross();
    bool IsBuildCrossShown() const;

    void RefreshIndoorSelection();
    void HideIndoorSelection();
    bool IsIndoorSelectionShown() const { return !_markers.empty(); }

    void RefreshBubbleProfessor();
    void HideBubbleTeacher();
    bool IsBubbleTeacherShown() const;

    /// The crosses and markers of its rooms.
    void RefreshChildrenWidgets();
    void HideChildrenBuildCross();
    void HideChildrenIndoorSelection();
    /// A classroom's own, or those of a faculty's classrooms.
    void RefreshChildrenTeacherBubble();

private:
    bool ShowsSigns() const;
    bool CanBeBuilt() const;
    bool IsRoomOfSelectedEdifice() const;
    bool LacksTeacher() const;

    TavrinZoneController& _zone;
    Ref<GameObject> _cross;
    Ref<GameObject> _bubble;
    std::vector<Ref<GameObject>> _markers;
};

/// Refreshes the signs of all zones. The crosses follow the statistics by themselves, since any may be a prerequisite.
class TavrinCommonService : public Service
{
public:
    void RefreshBuildableZones();
    void RefreshIndoorSelectionZones();
    void RefreshTeacherBubbles();

private:
    void Inject(Container& container) override;
    std::vector<TavrinZoneController*> BuildableZones() const;

    ZonesSystem* _zones = nullptr;
};
} // namespace Quendel
