#include "core-runtime/formats/NumberFormat.h"
#include "engine/canvas/Text.h"
#include "game-data/currency/GemsController.h"
#include "screens/hud/ResourcesEffectsService.h"
#include "server-client/UserModel.h"
#include "ui/UITools.h"
#include "ui/widgets/BaseWidget.h"

namespace Quendel
{
namespace
{
/// The player's gems. Those that fly to it count when they arrive.
class GemsWidget : public BaseWidget
{
    void Describe(Fields& fields) override { fields("gemsLabel", _gemsLabel); }

    void InitializeInternal() override
    {
        object.Services().Fill(_effects, _format, _gems, _user);
        RefreshGems();
    }

    void SubscribeToEventsInternal() override
    {
        Listen(_user->resources[GemsController::CurrencyType()].changed, [this](int) { OnGemsChanged(); });
        Listen(_effects->onGemsArrived, this, &GemsWidget::RefreshGems);
    }

    /// The server's reply changes the count first; whoever asked for it starts the trail afterwards.
    void OnGemsChanged()
    {
        UI::Sequence(*this).AppendCallback([this] {
            if (!_effects->AreGemsFlying())
                RefreshGems();
        });
    }

    void RefreshGems() { _gemsLabel->SetText(_format->ToDotSeparated(_gems->GetPremiumAmount())); }

    ResourcesEffectsService* _effects = nullptr;
    NumberFormat* _format = nullptr;
    GemsController* _gems = nullptr;
    UserModel* _user = nullptr;
    Ref<Text> _gemsLabel;
};

const Registered<GemsWidget> gemsWidget;
} // namespace
} // namespace Quendel
