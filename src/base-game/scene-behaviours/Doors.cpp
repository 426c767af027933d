// A door that opens by itself:
//
//     <DoorSensor with="BoxCollider DoorView Animator" controller="Door" size="3 2 3"/>
//
// Its animator has the states "open" and "close". Who opens it has a DoorActivator, and a collider that is a body.

#include "engine/look/Animator.h"
#include "engine/objects/GameObject.h"
#include "engine/physics/Physics.h"

namespace Quendel
{
namespace
{
class DoorActivator : public Component
{};
const Registered<DoorActivator> doorActivator;

class DoorView : public Component
{
public:
    void Open() { Play("open"); }
    void Close() { Play("close"); }

private:
    void Describe(Fields& fields) override { fields.Optional("animator", _animator); }
    void Play(std::string_view state) { (_animator ? *_animator : object.Get<Animator>()).Play(state); }

    Ref<Animator> _animator;
};
const Registered<DoorView> doorView;

class DoorSensor : public Component
{
    void Describe(Fields& fields) override { fields.Optional("view", _view); }

    void Awake() override
    {
        if (!_view)
            _view = &object.Get<DoorView>();
        Collider& area = object.Get<Collider>();
        area.isTrigger = true;
        area.entered.Call(this, &DoorSensor::OnCharacterEnter);
        area.left.Call(this, &DoorSensor::OnCharacterExit);
    }
    /// The animator plays nothing before it is active.
    void Start() override { Refresh(); }

    void OnCharacterEnter(Collider* character)
    {
        if (!character->object.Find<DoorActivator>())
            return;
        _activators.push_back(character);
        Refresh();
    }

    void OnCharacterExit(Collider* character)
    {
        if (std::erase(_activators, character) > 0)
            Refresh();
    }

    void Refresh()
    {
        if (!_view || !object.IsActive())
            return;
        if (_activators.empty())
            _view->Close();
        else
            _view->Open();
    }

    Ref<DoorView> _view;
    std::vector<const Collider*> _activators; // each leaves before it is gone
};
const Registered<DoorSensor> doorSensor;
} // namespace
} // namespace Quendel
