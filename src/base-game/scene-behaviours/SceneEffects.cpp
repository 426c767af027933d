// Components that only scenes name: they change how the world looks, and no code calls them.

#include "engine/look/ShaderGlobals.h"
#include "engine/objects/GameObject.h"

#include <array>
#include <cmath>

namespace Quendel
{
namespace
{
/// Runs through the times of day, for a scene without the game's clock.
class SetDayCycleTime : public Component
{
    void Describe(Fields& fields) override
    {
        fields("isAnimated", _isAnimated)("secondsPerDay", _secondsPerDay);
        if (_secondsPerDay <= 0)
            fields.Fail("needs secondsPerDay above 0");
    }
    void Inject(Container& container) override { container.Fill(_globals); }

    void Update(float seconds) override
    {
        if (!_isAnimated)
            return;
        _timeElapsed = std::fmod(_timeElapsed + seconds, _secondsPerDay);
        _globals->SetFloat("_CyclePosition", _timeElapsed / _secondsPerDay);
    }

    ShaderGlobals* _globals = nullptr;
    bool _isAnimated = true;
    float _secondsPerDay = 10;
    float _timeElapsed = 0;
};
const Registered<SetDayCycleTime> setDayCycleTime;

/// The four planes that cut off clipped materials: plane1Position, plane1Rotation and so on. Unturned, one faces up.
class SetMaskPlanes : public Component
{
    void Describe(Fields& fields) override
    {
        for (size_t i = 0; i < _planes.size(); ++i)
        {
            const std::string name = "plane" + std::to_string(i + 1);
            fields(name + "Position", _planes[i].position)(name + "Rotation", _planes[i].degrees);
        }
    }

    void Start() override
    {
        auto& globals = object.Services().Get<ShaderGlobals>();
        for (size_t i = 0; i < _planes.size(); ++i)
        {
            const std::string name = "_Plane" + std::to_string(i + 1);
            globals.SetVector(name + "Position", vec4(_planes[i].position, 0));
            globals.SetVector(name + "Normal", vec4(quat(glm::radians(_planes[i].degrees)) * vec3(0, 1, 0), 0));
        }
    }

    struct MaskPlane
    {
        vec3 position{0};
        vec3 degrees{0};
    };
    std::array<MaskPlane, 4> _planes;
};
const Registered<SetMaskPlanes> setMaskPlanes;

/// Keeps its object turning around an axis of its own.
class Rotate : public Component
{
    void Describe(Fields& fields) override { fields("RotationSpeed", _degreesPerSecond)("Axis", _axis); }
    void Update(float seconds) override
    {
        const quat turn(glm::radians(_axis * _degreesPerSecond * seconds));
        transform.SetRotation(glm::normalize(transform.Rotation() * turn));
    }

    float _degreesPerSecond = 0;
    vec3 _axis{0};
};
const Registered<Rotate> rotate;
} // namespace
} // namespace Quendel
