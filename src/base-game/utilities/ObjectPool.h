#pragma once

#include "engine/objects/Pool.h"

namespace Quendel
{
/// A pool that a scene sets up, for views that don't know which template they show. Its children belong to it.
///
///     <ObjectPool id="buttons" prefab="SaleButton" initialElements="3"/>
class ObjectPool : public Component
{
public:
    Pool<GameObject> objects;

private:
    void Describe(Fields& fields) override;
    void Awake() override;
    void OnDestroy() override { objects.Dispose(); }

    std::string _prefab;
    int _initialElements = 0;
    bool _reparentOnFree = true;
    std::optional<vec3> _pooledPosition;
    Ref<GameObject> _pooledParent;
};
} // namespace Quendel
