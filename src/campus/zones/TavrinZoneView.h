#pragma once

#include "campus/zones/TavrinSlotView.h"
#include "world/zones/ZoneView.h"

#include <array>

namespace Quendel
{
class BoxCollider;
class Particles;
class QueueView;
class Shapes;

/// Part of a zone's scenery that shows only while the zone is broken.
class ZoneBreakEffect : public Component
{};

/// How far the camera may go while a building is selected: four markers like those of CameraInsideVolume3d. They lie
/// by the compass, whichever way the building is turned.
class CameraPlanes : public Component
{
public:
    /// Left, right, bottom, top.
    const std::array<Ref<GameObject>, 4>& GetPlanes() const { return _planes; }

private:
    void Describe(Fields& fields) override;
    void Awake() override;

    std::array<Ref<GameObject>, 4> _planes;
};

/// A zone of the campus in the scene. `shape` names its model, which also has the zone's places for people:
///
///     <TavrinZoneView id="T_LIBRARY" shape="Library" position="-16 0 -25"> … </TavrinZoneView>
///
/// Its optional parts are found by their ids: entryPoint, queueView, zoomPoint, cameraPlanes, roomShadow,
/// selectIndicator, and the pivots of its signs.
/// Scenes use it through the templates of content/templates/campus/zones.xml, which bring those along.
class TavrinZoneView : public ZoneView
{
public:
    TavrinZoneView();

    void Initialize() override;

    int OrderInMenu() const { return _orderInMenu; }
    bool QueueShouldStartOpen() const { return _queueShouldStartOpen; }
    /// Each may be none.
    GameObject* EntryPoint() const { return _entryPoint; }
    QueueView* Queue() const { return _queueView; }
    CameraPlanes* GetCameraPlanes() const { return _cameraPlanes; }
    GameObject* BuildCrossPivot() const { return _buildCrossPivot; }
    GameObject* BubbleTeacherPivot() const { return _bubbleTeacherPivot; }
    /// The corners of its collider, if it says `marksCorners`.
    const std::vector<Ref<GameObject>>& IndoorSelectionPivots() const { return _indoorSelectionPivots; }
    /// What a menu keeps in the picture: the corners of its floor and walls, and its zoom point unless the roof is off.
    std::vector<vec3> Outskirts() const;
    /// Where the progress of a construction shows.
    vec3 BuildIndicatorPosition() const;
    float BuildIndicatorScale() const { return _buildIndicatorScale; }

    /// Its model has an opened form. A roof that was taken off is back whenever the scenery changes.
    bool HasRoof() const { return _hasRoof; }
    bool IsRoofBeingShown() const { return _hasRoof && !_isOpened; }
    void SetRoofShown(bool shown);
    /// Its model stands under the roof of the zone around it, unlike the canteen's tables.
    bool IsIndoors() const { return _isIndoors; }

    /// The level whose slots it offers: at 0 only those of the builders.
    void SetLevel(int level);
    void RefreshSlots() override;

    /// A first construction is a bare site. During any other the model stays, in the `scaffold` that it names.
    void ShowBuilding() override;
    void UnloadAllBuildingScaffoldViews();
    /// What is hidden can't be tapped, but keeps its slots.
    void Show() override;
    void Hide() override;
    void SetBroken(bool broken);
    void SetShadowPlaneActive(bool active);
    void SetSelectorIndicatorActive(bool active);
    void PlayBuildingFinishedFX();

    /// A menu speaks of the zone: it is outlined, or as an empty plot shows its first level as a ghost. That lasts
    /// through constructions, until either of the two is hidden.
    void ShowPlaceholder() override { SetMark(Mark::Placeholder); }
    void HidePlaceholder() override { SetMark(Mark::None); }
    void ShowSelectionHighlight() override { SetMark(Mark::Highlight); }
    void HideSelectionHighlight() override { SetMark(Mark::None); }

    void OnUseStarted() override { OnStartUsing(); }
    void OnUseFinished() override { OnFinishUsing(); }
    /// Models have a look for each level.
    void SetVisualOverrides(const std::vector<int>&) override {}

protected:
    void Describe(Fields& fields) override;
    void Inject(Container& container) override;
    void OnLevelShown() override;

private:
    enum class Mark
    {
        None,
        Highlight,
        Placeholder,
    };

    void SetMark(Mark mark);
    void AddCornerPivots();
    void PutUpScaffold();
    void PlaceSlots();
    void AddSlotsOn(const GameObject& parent);
    void DressScenery();
    void FitCollider();
    void InitializeFSM();

    std::string _shape;
    int _orderInMenu = 0;
    bool _queueShouldStartOpen = false;
    float _buildIndicatorScale = 1;
    Ref<GameObject> _entryPoint;
    Ref<QueueView> _queueView;
    Ref<GameObject> _buildIndicatorPivot;
    Ref<GameObject> _buildCrossPivot;
    Ref<GameObject> _bubbleTeacherPivot;
    bool _marksCorners = false;
    std::vector<Ref<GameObject>> _indoorSelectionPivots;
    Ref<GameObject> _roomShadow;
    Ref<GameObject> _selectIndicator;
    Ref<CameraPlanes> _cameraPlanes;
    Ref<Particles> _buildingFinishedEffect; // made when it is first needed
    Ref<GameObject> _brokenSign; // so is this; it stays when the scenery is hidden
    Ref<GameObject> _scaffold; // with the builders' slots below it

    Shapes* _shapes = nullptr;
    Ref<BoxCollider> _collider;
    float _height = 0; // of the collider, while the building stands and is closed
    std::vector<Ref<TavrinSlotView>> _placeSlots; // one for each place of the model
    Ref<GameObject> _dressed; // the scenery that _isOpened speaks of
    Ref<Fsm> _initializedFsm;
    Mark _mark = Mark::None;
    bool _hasRoof = false;
    bool _isIndoors = false;
    bool _isOpened = false;
    bool _isSite = false;
};
} // namespace Quendel
