/*
 * Switches between two faces: the boost of a video with its countdown, or the total percentage of
 * the profit managers. Refresh chooses anew on each call by the number of unlocked managers, then
 * hands over to ShowBoost or ShowManagers. It runs at the start, with every second of the server's
 * clock and when the boost changes, so a new manager appears without an event of its own. The
 * numbers last shown are kept, so that most of these calls leave the labels alone.
 */
#include "campus/managers/Managers.h"
#include "campus/money/VideoProfits.h"
#include "core-runtime/bus/MessageBus.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "engine/platform/Localization.h"
#include "screens/multiply/MultiplyMenu.h"
#include "server-client/ServerTimeController.h"
#include "ui/UITools.h"
#include "ui/widgets/BaseWidget.h"

#include <utility>

namespace Quendel
{
namespace
{
/// What raises the profit: the boost of a video and its countdown or, once there are any, the managers.
class VideoX2ButtonWidget : public BaseWidget
{
    using SecondElapsed = ServerTimeController::SecondElapsedEvent;

    void Describe(Fields& fields) override
    {
        fields("noManagerHiredGroup", _noManagerHiredGroup)("managerHiredGroup", _managerHiredGroup);
        fields("activeBannerGroup", _activeBannerGroup)("unactiveBannerGroup", _unactiveBannerGroup);
        fields("boosterButton", _videoButton)("bonusLabel", _bonusLabel)("countdownLabel", _countdownLabel);
        fields("managerMultiplierLabel", _managerMultiplierLabel)("moreManagersButton", _shopButton);
    }

    void InitializeInternal() override
    {
        object.Services().Fill(_bus, _managers, _multipliers, _videoProfits);
        _bonusLabel->SetText(Percent(_videoProfits->GetProfitsBonus100()));
        Refresh();
    }

    void SubscribeToEventsInternal() override
    {
        _bus->Subscribe<SecondElapsed>(this, [this](const SecondElapsed&) { Refresh(); });
        Listen(_videoProfits->onBoostChanged, this, &VideoX2ButtonWidget::Refresh);
        Listen(_videoButton->onClick, [this] { object.Services().Get<MultiplyMenuController>().ShowMenu(); });
    }
    // The bus is not subscribed to through Listen, so this subscription has to be taken back by
    // hand, with the same key.
    void UnSubscribeToEventsInternal() override { _bus->UnSubscribe<SecondElapsed>(this); }

    void Refresh()
    {
        const bool hasProfitsManager = _managers->GetUnlockedManagerCountByType(ManagersService::PROFITS_TYPE) > 0;
        _noManagerHiredGroup->SetActive(!hasProfitsManager);
        _managerHiredGroup->SetActive(hasProfitsManager);
        hasProfitsManager ? ShowManagers() : ShowBoost();
    }

    void ShowBoost()
    {
        const float remaining = _videoProfits->GetProfitsRemainingTime();
        // Time left is not enough: a boost of zero percent counts as none and shows the inactive
        // banner.
        const bool isVideoActive = remaining > 0 && _videoProfits->GetProfitsBonus100() > 0;
        _unactiveBannerGroup->SetActive(!isVideoActive);
        _activeBannerGroup->SetActive(isVideoActive);
        // Compared in whole seconds: 59.8 and 59.2 both give 59, so the second leaves the text
        // alone. While no boost runs, the exchange is not reached and the old number stays.
        if (isVideoActive && std::exchange(_shownSeconds, static_cast<int>(remaining)) != static_cast<int>(remaining))
            _countdownLabel->SetText(UI::ShortTime(*this, remaining));
    }

    void ShowManagers()
    {
        const int percent = _multipliers->GetTotalProfitsPercent();
        if (std::exchange(_shownPercent, percent) == percent)
            return;
        _managerMultiplierLabel->SetText(Percent(percent));
        // At the highest percentage there is nothing more to gain, and the button goes. It depends
        // on the percentage, so it can stand behind the early return.
        _shopButton->object.SetActive(percent != _multipliers->GetMaxProfitsPercent());
    }

    static std::string Percent(int percent) { return FormatText("+{0}%", percent); }

    MessageBus* _bus = nullptr;
    ManagersService* _managers = nullptr;
    ManagerMultipliersService* _multipliers = nullptr;
    VideoProfitsService* _videoProfits = nullptr;

    Ref<GameObject> _noManagerHiredGroup;
    Ref<GameObject> _managerHiredGroup;
    Ref<GameObject> _activeBannerGroup;
    Ref<GameObject> _unactiveBannerGroup;
    Ref<Button> _videoButton;
    Ref<Text> _bonusLabel;
    Ref<Text> _countdownLabel;
    Ref<Text> _managerMultiplierLabel;
    Ref<Button> _shopButton;
    // Neither number starts at a value that can be shown, so the first call writes its label, even
    // for 0 percent.
    int _shownSeconds = -1;
    int _shownPercent = -1;
};

const Registered<VideoX2ButtonWidget> videoX2ButtonWidget;
} // namespace
} // namespace Quendel
