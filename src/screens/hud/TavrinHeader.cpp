#include "campus/money/CurrencyService.h"
#include "campus/money/MoneyUtils.h"
#include "campus/builders/Builders.h"
#include "core-runtime/formats/NumberFormat.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Text.h"
#include "server-client/UserModel.h"
#include "ui/UITools.h"
#include "ui/widgets/BaseWidget.h"
#include "world/people/PeopleSystem.h"

namespace Quendel
{
namespace
{
/// What the campus has: money in its vault, people, gems and builders.
class TavrinHeader : public BaseWidget
{
    void Describe(Fields& fields) override
    {
        fields("moneyLabel", _moneyLabel)("moneyBar", _moneyBar)("peopleLabel", _peopleLabel);
        fields("gemsLabel", _gemsLabel)("buildersLabel", _buildersLabel);
    }

    void InitializeInternal() override { object.Services().Fill(_currency, _format, _builders, _people, _user); }

    void TickInternal(float) override
    {
        constexpr float secondsBetweenLooks = 0.1f;
        if (_money && TimeElapsed() < _lastLook + secondsBetweenLooks)
            return;
        _lastLook = TimeElapsed();

        CountTo(_currency->MoneyAmount());
        _moneyBar->SetValue(static_cast<float>(_shownMoney / _currency->MaxCurrency()));
        _peopleLabel->SetText(std::to_string(_people->Count()));
        _gemsLabel->SetText(_format->ToDotSeparated(_currency->GemsAmount()));
        _buildersLabel->SetText(std::to_string(_builders->IdleBuilders().size()) + "/" +
            std::to_string(_user->GetResourceAmount("builder")));
    }

    void CountTo(double money)
    {
        if (_money == money)
            return;
        _counting.Kill();
        _counting = UI::TweensOf(*this).Between(this, _shownMoney, money, _money ? 0.5f : 0, [this](double shown) {
            _shownMoney = shown;
            _moneyLabel->SetText(MoneyUtils::ToReadableMoney(*_format, std::floor(shown)));
        });
        _money = money;
    }

    CurrencyService* _currency = nullptr;
    NumberFormat* _format = nullptr;
    BuildersService* _builders = nullptr;
    PeopleSystem* _people = nullptr;
    UserModel* _user = nullptr;

    Ref<Text> _moneyLabel;
    Ref<Bar> _moneyBar;
    Ref<Text> _peopleLabel;
    Ref<Text> _gemsLabel;
    Ref<Text> _buildersLabel;

    std::optional<double> _money; // none until the first look
    double _shownMoney = 0;
    Tween _counting;
    float _lastLook = 0;
};

const Registered<TavrinHeader> tavrinHeader;
} // namespace
} // namespace Quendel
