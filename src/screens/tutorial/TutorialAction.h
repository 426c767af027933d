#pragma once

#include "engine/objects/Container.h"
#include "world/graphs/Step.h"

namespace Quendel
{
/// A step of a lesson that acts at once.
class TutorialAction : public Step
{
private:
    virtual void Do() = 0;

    void OnEnter() final
    {
        Do();
        Finish();
    }
};

/// Only calls one operation of a service. It needs no class, but the name under which graphs know it:
///
///     const RegisteredStep<TutorialCall<TavrinHeader, &TavrinHeader::Hide>> hideHeader("HideHeader");
template <class Service, auto operation>
class TutorialCall : public TutorialAction
{
    void Inject(Container& container) override { container.Fill(_service); }
    void Do() override { (_service->*operation)(); }

    Service* _service = nullptr;
};
} // namespace Quendel
