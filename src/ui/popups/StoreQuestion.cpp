#include "engine/canvas/Canvas.h"
#include "engine/canvas/Text.h"
#include "engine/outside/store/LocalStore.h"
#include "engine/platform/Input.h"
#include "ui/buttons/TavrinButton.h"

namespace Quendel
{
namespace
{
/// What the local store asks before it sells. Like a real store's dialog it is none of the game's menus: it lies over
/// them all, and stays through a restart.
class StoreQuestion : public UIComponent, public IStoreQuestion
{
public:
    StoreQuestion() { object.Need<Canvas>(); }

private:
    void Describe(Fields& fields) override
    {
        fields("dialog", _dialog);
        fields("storeBuyButton", _buyButton)("storeCancelButton", _cancelButton);
        fields("productLabel", _productLabel)("descriptionLabel", _descriptionLabel)("priceLabel", _priceLabel);
    }

    void Inject(Container& container) override { container.Fill(_input, _store); }

    void Awake() override
    {
        _store->question = this;
        _buyButton->onClick.Call(this, [this] { _answer = true; });
        _cancelButton->onClick.Call(this, [this] { _answer = false; });
        _input->onFrameBegins.Call(this, &StoreQuestion::TakeBackKey);
    }

    /// It cancels, and the menu underneath doesn't hear of it.
    void TakeBackKey(Input::Frame& frame)
    {
        if (_dialog->IsSetActive() && std::erase(frame.keys, Key::Back) > 0)
            _answer = false;
    }

    Routine Ask(StoreProduct product, bool* buys) override
    {
        _productLabel->SetText(product.title);
        _descriptionLabel->SetText(product.description);
        _priceLabel->SetText(product.priceText);
        _answer.reset();
        _dialog->SetActive(true);

        const Ref<StoreQuestion> self = this; // the routine is the store's
        while (self && !_answer.has_value())
            co_await NextFrame();
        *buys = self && _answer.value_or(false);
        if (self)
            _dialog->SetActive(false);
    }

    Input* _input = nullptr;
    LocalStore* _store = nullptr;
    Ref<GameObject> _dialog;
    Ref<Text> _productLabel;
    Ref<Text> _descriptionLabel;
    Ref<Text> _priceLabel;
    Ref<TavrinButton> _buyButton;
    Ref<TavrinButton> _cancelButton;
    std::optional<bool> _answer;
};

const Registered<StoreQuestion> storeQuestion;
} // namespace
} // namespace Quendel
