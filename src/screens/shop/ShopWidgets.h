#pragma once

#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
class CanvasGroup;
class ShopService;
class TavrinButton;
class Text;
struct TavrinInAppStaticModel;

/// An offer for real money: `<ShopBaseWidget inApp="gems_small">`, with the parts `buyButton`, `priceLabel` and, if it
/// likes, `gemsLabel`. Those for packs, managers, builders and no ads derive from it.
class ShopBaseWidget : public BaseWidget
{
public:
    /// It is there only while it is on offer.
    virtual void Refresh();
    virtual void PostShow() {}
    virtual void PostHide() {}

protected:
    // Who overrides these calls them too.
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    virtual bool IsAvailable();

    const TavrinInAppStaticModel* _staticModel = nullptr;
    Ref<TavrinButton> _buyButton;

private:
    void SubscribeToEventsInternal() override;

    ShopService* _shopService = nullptr;
    std::string _inAppStaticId;
    Ref<Text> _gemsLabel;
    Ref<Text> _priceLabel;
};

/// The section of the teacher spins. It is shut while there is no room for a teacher.
class ShopSpinsTabWidget : public UIComponent
{
public:
    void Refresh();

private:
    void Describe(Fields& fields) override;

    Ref<CanvasGroup> _canvasGroup;
    Ref<GameObject> _descriptionTab;
    Ref<GameObject> _alertTab;
};
} // namespace Quendel
