/*
 * Dresses the tag for one stat: its label, background colour and icon all follow from a single id.
 */
#include "screens/widgets/CareerTagWidget.h"

#include "campus/stats/StatModel.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/data/Log.h"
#include "engine/data/Text.h"
#include "game-data/GameStaticModel.h"
#include "ui/UITools.h"

namespace Quendel
{
const Registered<CareerTagWidget> careerTagWidget;

void CareerTagWidget::Describe(Fields& fields)
{
    fields("typeIcon", _typeIcon)("typeLabel", _typeLabel);
}

void CareerTagWidget::SetCareer(std::string_view careerId)
{
    // Lower case serves the lookup and the colour key, and the label key is raised again. "Math"
    // gives math, career_math and UI_MATH_CAREER.
    const std::string id = ToLower(careerId);
    const auto* stat = object.Services().Get<GameStaticModel>().Find<TavrinStatStaticModel>(id);
    // Leaves before anything is set, so the tag never shows a mixture of two careers.
    if (!stat)
        return LogError("Couldn't find " + id + " on stat static models");
    _typeLabel->SetLabel("UI_" + ToUpper(id) + "_CAREER");
    object.Get<Image>().SetColor(theme.GetAssociatedColor("career_" + id));
    UI::ShowPicture(*_typeIcon, stat->icon);
}
} // namespace Quendel
