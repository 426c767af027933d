#pragma once

#include "engine/data/Math.h"
#include "engine/objects/Component.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Quendel
{
class Random;
class SlotController;
class ZoneController;

/// A place for one person in the scene: a seat, a desk, a spot to stand on. The person faces where it does.
class BaseSlotView : public Component
{
public:
    std::string animationName = "defaultAnimation";
    /// Where the person stands who uses the slot from a distance, or none.
    Ref<GameObject> remotePoint;
    /// Another slot of the zone that must be in use before this one can be, or none.
    Ref<BaseSlotView> slotDependency;

    /// What the slot is for; the game gives the numbers their meaning.
    virtual int Type() const { return 0; }
    /// In the world.
    vec3 Position() const;
    quat Rotation() const;

protected:
    void Describe(Fields& fields) override;
};

struct SlotModel
{
    static constexpr int NO_PERSON_ID = -1;

    int id = 0; // its index in the zone
    int type = 0;
    int personId = NO_PERSON_ID;
    bool isPersonInSlot = false;
};

/// A slot is free, then held by a person, then occupied when that person has arrived.
///
/// New scenery may drop it at any time: remember it through a Ref, and use it only while it has a view.
class SlotController : public Referable
{
public:
    static constexpr int NO_SLOT_ID = -1;

    SlotController(ZoneController& ownerZone, const SlotModel& model);
    virtual ~SlotController() = default;

    ZoneController& OwnerZone() const { return _ownerZone; }
    const std::string& ZoneType() const;
    int Id() const { return _model.id; }
    /// 0 without a view.
    int Type() const { return _view ? _view->Type() : 0; }
    BaseSlotView* View() const { return _view; }

    bool IsFree() const { return _model.personId == SlotModel::NO_PERSON_ID; }
    int PersonId() const { return _model.personId; }
    bool IsPersonInSlot() const { return _model.isPersonInSlot; }
    bool CanStartUsing() const { return _model.isPersonInSlot && HasDependenciesReady(); }
    bool HasDependenciesReady() const;
    /// The slot that this one depends on, or none.
    SlotController* LinkedSlot() const;

    /// Replaces whoever held it: ask IsFree first.
    void Associate(int personId);
    void Free();
    void OnPersonReachesSlot() { _model.isPersonInSlot = true; }
    void OnPersonLeavesSlot() { _model.isPersonInSlot = false; }

    void BindView(BaseSlotView& view) { _view = &view; }
    void UnbindView() { _view = nullptr; }

private:
    friend class ZoneSlotsSubController;

    ZoneController& _ownerZone;
    SlotModel _model;
    Ref<BaseSlotView> _view;
};

using SlotFilter = std::function<bool(const SlotController&)>;

/// The slots of one zone: one for each slot view that the zone's view offers, addressed by their index.
class ZoneSlotsSubController
{
public:
    explicit ZoneSlotsSubController(ZoneController& zone);

    const std::vector<std::shared_ptr<SlotController>>& All() const { return _slots; }

    /// Each gives none if there is no such slot.
    SlotController* FindSlot(int slotIndex) const;
    SlotController* FindSlot(const BaseSlotView& view) const;
    SlotController* FindSlot(const SlotFilter& filter) const;
    SlotController* GetRandomSlot(const SlotFilter& filter) const;
    std::vector<SlotController*> FindSlots(const SlotFilter& filter) const;
    bool HasSlot(const SlotFilter& filter) const { return FindSlot(filter) != nullptr; }

    /// Follows the view. Only a slot that keeps both its view and its index keeps its person; nobody is told.
    void RefreshSlots();

private:
    std::shared_ptr<SlotController> Take(const BaseSlotView& view);

    ZoneController& _zone;
    Random& _random;
    std::vector<std::shared_ptr<SlotController>> _slots;
};
} // namespace Quendel
