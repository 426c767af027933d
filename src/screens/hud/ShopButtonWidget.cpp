/*
 * Opens the shop at the section that the layout names, or at its top if the layout names none.
 */
#include "screens/shop/ShopMenu.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
namespace
{
enum class ShopSection
{
    Top,
    Managers,
    Builders,
    Gems,
};

// The names stand in the order of the enumerators, from Top with "top" to Gems with "gems", so a
// new section needs its name at the same place. The argument's value is not read; its type selects
// the overload.
std::vector<std::string_view> Names(ShopSection)
{
    return {"top", "managers", "builders", "gems"};
}

/// Its button opens the shop: `<TavrinButton with="ShopButtonWidget" section="gems"/>`
class ShopButtonWidget : public BaseWidget
{
    void Describe(Fields& fields) override { fields("section", _section); }
    void SubscribeToEventsInternal() override { Listen(object.Get<Button>().onClick, this, &ShopButtonWidget::Open); }

    void Open()
    {
        ShopMenuController& shop = object.Services().Get<ShopMenuController>();
        switch (_section)
        {
        case ShopSection::Top: shop.ShowMenu(); break;
        case ShopSection::Managers: shop.ShowAt(&ShopMenu::FocusOnManagers); break;
        case ShopSection::Builders: shop.ShowAt(&ShopMenu::FocusOnBuilders); break;
        case ShopSection::Gems: shop.ShowAt(&ShopMenu::FocusOnGems); break;
        }
    }

    ShopSection _section = ShopSection::Top;
};

const Registered<ShopButtonWidget> shopButtonWidget;
} // namespace
} // namespace Quendel
