#include "screens/build/BuildMenu.h"

#include "campus/builders/Builders.h"
#include "campus/money/CurrencyService.h"
#include "campus/money/MoneyUtils.h"
#include "campus/statistics/Statistics.h"
#include "campus/zones/TavrinZoneController.h"
#include "campus/zones/ZoneRequirements.h"
#include "core-runtime/audio/Audio.h"
#include "core-runtime/audio/Sounds.h"
#include "core-runtime/formats/DurationFormat.h"
#include "core-runtime/formats/NumberFormat.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"
#include "engine/data/Text.h"
#include "engine/platform/Localization.h"
#include "screens/widgets/BuyButton.h"
#include "ui/UITools.h"
#include "world/camera/CameraService.h"
#include "world/zones/ZonesSystem.h"

#include <cmath>

namespace Quendel
{
const Registered<BuildMenu> buildMenu;

void BuildMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("titleLabel", _titleLabel)("levelLabel", _levelLabel)("descriptionLabel", _descriptionLabel)("icon", _icon);
    fields("constructionTab", _constructionTab)("progressBar", _progressBar)("timeLabel", _timeLabel);
    fields("offerTab", _offerTab)("durationLabel", _durationLabel)("shortfallLabel", _shortfallLabel);
    fields("buildButton", _buildButton)("upgradeButton", _upgradeButton);
    fields("reasonTab", _reasonTab)("reasonLabel", _reasonLabel);
}

void BuildMenu::SubscribeToEventsInternal()
{
    Listen(_buildButton->onClick, &Controller(), &BuildMenuController::OnBuildButtonClick);
    Listen(_upgradeButton->onClick, &Controller(), &BuildMenuController::OnBuildButtonClick);
}

void BuildMenu::TickInternal(float)
{
    Controller().Refresh();
}

void BuildMenu::PreHide()
{
    Controller().OnMenuHiding();
}

void BuildMenu::ShowZone(const TavrinZoneController& zone)
{
    _titleLabel->SetText(zone.Name());
    _descriptionLabel->SetText(zone.Description());
    _levelLabel->SetText(
        FormatText(UI::Translate(*this, zone.IsBuilt() ? "UI_LEVEL_X" : "UI_BUILD_BUILDING"), zone.Level()));
    _icon->SetSprite(zone.Model().row.icon);
}

void BuildMenu::ShowConstruction(float progress, const std::string& timeLeft)
{
    ShowOnly(*_constructionTab);
    _progressBar->SetValue(progress);
    _timeLabel->SetText(timeLeft);
}

void BuildMenu::ShowOffer(bool isBuilt, double price, const std::string& duration)
{
    ShowOnly(*_offerTab);
    _buildButton->object.SetActive(!isBuilt);
    _upgradeButton->object.SetActive(isBuilt);
    (isBuilt ? _upgradeButton : _buildButton)->SetPrice(price);
    _durationLabel->SetText(duration);
}

void BuildMenu::ShowShortfall(const std::string& amount)
{
    _shortfallLabel->object.SetActive(!amount.empty());
    _shortfallLabel->SetText(FormatText(UI::Translate(*this, "UI_BUILD_SHORTFALL_FORMAT"), amount));
}

void BuildMenu::ShowReason(const std::string& reason)
{
    ShowOnly(*_reasonTab);
    _reasonLabel->SetText(reason);
}

void BuildMenu::ShowOnly(const GameObject& tab)
{
    for (GameObject* each : {_constructionTab.Get(), _offerTab.Get(), _reasonTab.Get()})
        each->SetActive(each == &tab);
}

void BuildMenuController::Inject(Container& container)
{
    container.Fill(_camera, _currency, _durations, _texts, _means, _numbers, _sounds, _requirements, _zones);
}

void BuildMenuController::ShowMenu(TavrinZoneController& zone)
{
    _zone = &zone;
    Refresh();

    constexpr float aboveTheMenu = 0.12f, seconds = 0.35f;
    const ZoneZoomPoint& point = *zone.View()->ZoomPoint();
    if (!_zoomingBack)
        _originalZoomFactor = _camera->ZoomFactor();
    _camera->CenterOn(point.Position(), point.Zoom(), aboveTheMenu, seconds);
    uiSystem->HideMainMenu();
    MenuControllerBase::ShowMenu();
}

void BuildMenuController::OnMenuHiding()
{
    _zoomingBack = _camera->ZoomTo(_originalZoomFactor, 0.5f);
    uiSystem->ShowMainMenu();
}

void BuildMenuController::Refresh()
{
    View().ShowZone(*_zone);
    if (_zone->Build().IsBuilding())
        View().ShowConstruction(_zone->Build().Progress(), Readable(_zone->Build().RemainingTime()));
    else if (const std::string reason = WhyNotBuild(); !reason.empty())
        View().ShowReason(reason);
    else
        Offer();
}

void BuildMenuController::Offer()
{
    const TavrinZoneModel& model = _zone->Model();
    const double price = model.GetBuildMoneyCost(model.NextLevel());
    const double shortfall = std::ceil(price - _currency->MoneyAmount());
    View().ShowOffer(_zone->IsBuilt(), price, Readable(model.GetBuildDuration(model.NextLevel())));
    View().ShowShortfall(shortfall > 0 ? MoneyUtils::ToReadableMoney(*_numbers, shortfall) : "");
}

std::string BuildMenuController::Readable(float seconds) const
{
    return _durations->ToShortReadableTime(std::ceil(seconds), 2);
}

std::string BuildMenuController::WhyNotBuild() const
{
    if (_requirements->IsAnyChildBuilding(*_zone))
        return _texts->Get("UI_BUILD_ROOM_BUSY_TEXT");
    if (_zone->IsAtMaxLevel())
        return _texts->Get("UI_BUILD_MAX_LEVEL_TEXT");
    if (!_requirements->MeetTheRequirements(*_zone, _zone->Model().NextLevel()))
        return MissingRequirements();
    return _requirements->HaveEnoughBuilders(*_zone) ? "" : _texts->Get("UI_BUILDERS_BUSY");
}

std::string BuildMenuController::MissingRequirements() const
{
    std::vector<std::string> lines{_texts->Get("UI_BUILD_NEEDS_LABEL")};
    for (const auto& [statistic, goal] : _requirements->GetRequisitesToAcomplish(*_zone, _zone->Model().NextLevel()))
        lines.push_back(Requirement(statistic, goal));
    return Join(lines, "\n");
}

std::string BuildMenuController::Requirement(const std::string& statistic, int goal) const
{
    constexpr std::pair<std::string_view, std::string_view> counted[] = {
        {"COMPETITIONS_PARTICIPATED", "UI_COMPETITION_PARTICIPATED_DOTS"},
        {"GRADUATED_STUDENTS", "UI_GRADUATED_STUDENTS_DOTS"},
    };
    for (const auto& [id, key] : counted)
        if (id == statistic)
            return FormatText(
                _texts->Get(key), FormatText(_texts->Get("UI_REQUIREMENT_VALUES"), _means->GetInt(statistic), goal));
    const auto* needed = _zones->Find<TavrinZoneController>(Replace(statistic, "_LVL", ""));
    return FormatText(_texts->Get("UI_REQUIREMENT_ZONE_LEVEL"), needed ? needed->Name() : statistic, goal);
}

void BuildMenuController::OnBuildButtonClick()
{
    if (_zone->IsBuilding() || !_requirements->CanLevelUp(*_zone) || !_requirements->HaveEnoughBuilders(*_zone))
        return;
    const TavrinZoneModel& model = _zone->Model();
    _currency->SpendMoney(model.GetBuildMoneyCost(model.NextLevel()), "ZONE", eCurrencyConcept::ZoneUpgrade);
    _zone->Build().LevelUp();
    if (auto& builders = _zone->Services().Get<BuildersService>(); _zone->IsBuilding())
        builders.PutToWork(builders.AnyIdle(), *_zone);
    _sounds->PlaySound(Sounds::Build);
    Refresh();
}
} // namespace Quendel
