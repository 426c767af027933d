#pragma once

#include "engine/objects/Container.h"

namespace Quendel
{
/// A Component, Service or Task that writes down an order, one line a step: `Get<ZonesSystem>().Tick(seconds);`
/// Only this floor asks the container as it goes; a feature takes what it needs in its Inject.
template <class Base>
class Wiring : public Base
{
protected:
    /// From Awake on.
    template <class T>
    T& Get() const
    {
        return _container->Get<T>();
    }

private:
    void Inject(Container& container) final { _container = &container; }

    Container* _container = nullptr;
};
} // namespace Quendel
