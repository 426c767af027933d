#pragma once

#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
class InputField;

/// Where the player types the campus's name; the template `NameField` is one.
class BannerNameSelectionWidget : public BaseWidget
{
public:
    /// With the whole name, after every key.
    Event<std::string> onNameTyped;

    /// What is typed now is the name.
    void Focus();
    const std::string& CampusName() const { return _campusName; }

private:
    void Describe(Fields& fields) override;
    void SubscribeToEventsInternal() override;
    void DisposeInternal() override { onNameTyped.ForgetAll(); }
    void OnNameTyped(const std::string& name);

    Ref<InputField> _nameInputField;
    std::string _campusName;
};
} // namespace Quendel
