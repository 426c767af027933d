#pragma once

#include "engine/data/Math.h"
#include "engine/objects/Service.h"

#include <map>
#include <string>

namespace Quendel
{
/// Values that the whole world is drawn with. It reads:
///
///     _CyclePosition                    the time of day, from 0 (midnight) to 1; until it is set, ten in the morning
///     _Plane1Position, _Plane1Normal    and so on to 4: a material that is `clipped` shows only where all normals
///     point
class ShaderGlobals : public Service
{
public:
    void SetFloat(std::string_view name, float value) { SetVector(name, vec4(value, 0, 0, 0)); }
    float GetFloat(std::string_view name, float unset = 0) const { return GetVector(name, vec4(unset)).x; }

    void SetVector(std::string_view name, vec4 value)
    {
        if (const auto found = _values.find(name); found != _values.end())
            found->second = value;
        else
            _values.emplace(name, value);
    }
    vec4 GetVector(std::string_view name, vec4 unset = vec4(0)) const
    {
        const auto found = _values.find(name);
        return found == _values.end() ? unset : found->second;
    }

private:
    std::map<std::string, vec4, std::less<>> _values;
};
} // namespace Quendel
