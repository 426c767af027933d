/*
 * Fills a pool in Awake from the fields that a scene sets, below the pooled parent or else below
 * its own object.
 */
#include "base-game/utilities/ObjectPool.h"

namespace Quendel
{
const Registered<ObjectPool> objectPool;

void ObjectPool::Describe(Fields& fields)
{
    fields("prefab", _prefab)("initialElements", _initialElements)("reparentOnFree", _reparentOnFree);
    fields("pooledPosition", _pooledPosition).Optional("pooledParent", _pooledParent);
}

void ObjectPool::Awake()
{
    objects = Pool<GameObject>(_pooledParent ? *_pooledParent : object, _prefab);
    // Set before ReturnAll and Reserve, so that both find it.
    objects.pooledPosition = _pooledPosition;
    objects.ReturnAll(); // parks those that were there
    // Cast to size_t, a negative count would become a huge one.
    objects.Reserve(static_cast<size_t>(std::max(_initialElements, 0)));
    objects.reparentOnFree = _reparentOnFree;
}
} // namespace Quendel
