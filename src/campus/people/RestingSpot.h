#pragma once

#include "engine/objects/Component.h"

namespace Quendel
{
class PeopleController;

/// A place outside all zones where one person may sit or stand for a while, looking along its object's forward:
///
///     <RestingSpot position="17.2 0 3.6" rotation="0 90 0" animation="sit"/>
///
/// It must lie on walkable ground.
class RestingSpot : public Component
{
public:
    std::string animation = "idle";
    /// Who is there, or on the way there.
    Ref<PeopleController> guest;

private:
    void Describe(Fields& fields) override;
};
} // namespace Quendel
