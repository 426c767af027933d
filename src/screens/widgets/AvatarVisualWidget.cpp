/*
 * Builds a portrait out of the layers named in a person's static model, and finds the localized
 * name that goes with it.
 */
#include "screens/widgets/AvatarVisualWidget.h"

#include "campus/people/AvatarStaticModel.h"
#include "engine/canvas/Image.h"
#include "engine/data/Text.h"
#include "engine/platform/Localization.h"

namespace Quendel
{
const Registered<AvatarVisualWidget> avatarVisualWidget;

void AvatarVisualWidget::SetData(const AvatarStaticModel* model)
{
    if (!model)
        return;
    // The order is the order of the layers: the body lies at the back and the hat in front.
    std::vector<std::string> backToFront{model->body, model->mouth, model->shirt, model->eyebrows, model->glasses,
        model->earring, model->hair, model->beard, model->tie, model->jacket, model->hat};
    // Parts that the person lacks are dropped, so that joining leaves no stray spaces between the
    // names.
    std::erase(backToFront, "");
    object.Get<Image>().SetSprite(Join(backToFront, " "));
}

std::string PersonName(Component& asking, const AvatarStaticModel* avatar, int nameId)
{
    // A genre of "female" and the number 7 give NAME_FEMALE_07.
    const std::string key = "NAME_" + (avatar ? ToUpper(avatar->genre) : "MALE") + "_" + Padded(nameId, 2);
    return asking.object.Services().Get<Localization>().Get(key, "NAMES");
}
} // namespace Quendel
