#include "campus/managers/ManagerView.h"
#include "campus/people/PeopleVisuals.h"
#include "engine/look/Figure.h"
#include "engine/objects/GameObject.h"

namespace Quendel
{
namespace
{
/// Beside a ManagerView: dresses the figure in it when that is first shown.
class ManagerLook : public Component
{
    void Start() override
    {
        const TavrinVisualSettings::PeopleVisuals managers{
            .peopleType = eTavrinPeopleType::Teacher, .prefabPrefix = ManagerView::avatarPrefix};
        object.FindBelow<Figure>()->look =
            object.Services().Get<TavrinPeopleVisualPrefabsService>().Load(managers, object.Get<ManagerView>().Id());
    }
};

const Registered<ManagerLook> managerLook;
} // namespace
} // namespace Quendel
