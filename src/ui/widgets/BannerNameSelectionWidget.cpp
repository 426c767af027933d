/*
 * Mirrors the text of an input field into a stored name and passes each change on to listeners, as
 * long as the widget is subscribed.
 */
#include "ui/widgets/BannerNameSelectionWidget.h"

#include "engine/canvas/InputField.h"

namespace Quendel
{
const Registered<BannerNameSelectionWidget> bannerNameSelectionWidget;

void BannerNameSelectionWidget::Describe(Fields& fields)
{
    fields("nameInputField", _nameInputField);
}

void BannerNameSelectionWidget::SubscribeToEventsInternal()
{
    Listen(_nameInputField->onValueChanged, this, &BannerNameSelectionWidget::OnNameTyped);
}

void BannerNameSelectionWidget::Focus()
{
    _nameInputField->Focus();
}

void BannerNameSelectionWidget::OnNameTyped(const std::string& name)
{
    // Stored before the event goes out, so a listener that reads CampusName() gets the new name.
    _campusName = name;
    onNameTyped(name);
}
} // namespace Quendel
