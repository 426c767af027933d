#pragma once

#include "engine/objects/Component.h"
#include "engine/objects/Service.h"
#include "world/zones/ZoneBuild.h"

namespace Quendel
{
class ProgressBadge;
class Scenes;

/// The badge over a building site, from the template of the same name.
class TavrinZoneBuildJobView : public Component, public IZoneBuildJobView
{
public:
    void BindTo(ZoneController& zone) override;
    void ShowProgress(float progress) override;

private:
    void Describe(Fields& fields) override;

    Ref<ProgressBadge> _badge;
};

/// Constructions are few, so each gets a new badge.
class TavrinZoneBuildJobViewsPool : public Service, public IZoneBuildJobViewsPool
{
public:
    IZoneBuildJobView& Spawn() override;
    void Despawn(IZoneBuildJobView& view) override;

private:
    void Inject(Container& container) override;

    Scenes* _scenes = nullptr;
};
} // namespace Quendel
