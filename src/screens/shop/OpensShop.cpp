/*
 * Lets a button open the shop at the section named in its markup. Awake hooks the button's click,
 * and Open then maps the section to a focus method that ShowAt calls on the shop menu.
 */
#include "screens/shop/ShopMenu.h"

namespace Quendel
{
namespace
{
enum class ShopSection
{
    Managers,
    Builders,
    Gems,
};

std::vector<std::string_view> Names(ShopSection)
{
    // The names follow the order of the enumerators, so a new section has to go in at the same
    // place in both.
    return {"managers", "builders", "gems"};
}

/// Its button opens the shop at a section: `<TavrinButton with="OpensShop" section="gems"/>`
class OpensShop : public Component
{
    void Describe(Fields& fields) override { fields("section", _section); }
    void Awake() override { object.Get<Button>().onClick.Call(this, &OpensShop::Open); }

    void Open()
    {
        ShopMenuController& shop = object.Services().Get<ShopMenuController>();
        switch (_section)
        {
        case ShopSection::Managers: shop.ShowAt(&ShopMenu::FocusOnManagers); break;
        case ShopSection::Builders: shop.ShowAt(&ShopMenu::FocusOnBuilders); break;
        case ShopSection::Gems: shop.ShowAt(&ShopMenu::FocusOnGems); break;
        }
    }

    ShopSection _section = ShopSection::Managers;
};

const Registered<OpensShop> opensShop;
} // namespace
} // namespace Quendel
