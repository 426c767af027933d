/*
 * Launches a spin from a button and shows what was won. GachaSpinSystem gets two callbacks: one
 * leads prizes to AssociatePrizes, the other an error code to ShowError. AssociatePrizes makes a
 * view for each resource or character, and the view's Setup fills it from the prize. The menu
 * keeps the views in a list, so that ClearPrizes can destroy them before the next result and when
 * the menu has been hidden. A character also needs the preview camera, which is off otherwise.
 */
#include "base-game/FadingMenu.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/data/Log.h"
#include "engine/graphics/Display.h"
#include "engine/look/Camera.h"
#include "engine/objects/Templates.h"
#include "server-client/ErrorCodes.h"
#include "services/spins/GachaSpinSystem.h"
#include "ui/UITools.h"

namespace Quendel
{
namespace
{
/// Shows one prize.
class GachaPrizeView : public Component
{
public:
    void Setup(const GachaPrizesModel& prize)
    {
        // The prize is stored first because the three steps read it from _model. Only SetupJson
        // must be overridden; the others do nothing by default.
        _model = prize;
        SetupJson();
        SetupValue();
        SetupHighlitght();
    }

protected:
    bool HasTemplate(const std::string& name) { return object.Services().Get<Templates>().Find(name) != nullptr; }

    GachaPrizesModel _model;

private:
    virtual void SetupJson() = 0;
    virtual void SetupValue() {}
    virtual void SetupHighlitght() {}
};

/// An amount of a resource. The template "woodIcon" has the picture of wood.
class IconGachaView : public GachaPrizeView
{
    void Describe(Fields& fields) override
    {
        fields("image", _image)("valueLabel", _valueLabel);
        UI::DescribeColor(*this, fields, "highlightColor", _highlightColor);
    }

    void SetupJson() override
    {
        const std::string name = _model.json + "Icon";
        // On this early return the image keeps the sprite it had, and Setup still goes on to the
        // amount and the highlight.
        if (!HasTemplate(name))
            return LogError("Unable to load " + name + " from resources");
        // The template is built only to borrow its sprite, which has to be read before the object
        // is destroyed.
        GameObject& icon = object.Make(name);
        _image->SetSprite(icon.Get<Image>().Sprite());
        icon.Destroy();
    }

    void SetupValue() override { _valueLabel->SetText(std::to_string(_model.value)); }

    void SetupHighlitght() override
    {
        // Without a highlight the image keeps its own colour.
        if (_model.highlight)
            _image->SetColor(_highlightColor);
    }

    Ref<Image> _image;
    Ref<Text> _valueLabel;
    Color _highlightColor;
};

/// A character: the template that is named like it.
class CharacterGachaView : public GachaPrizeView
{
    void SetupJson() override
    {
        // With no such template the view stays empty and only the log tells of it.
        if (!HasTemplate(_model.json))
            return LogError("Unable to find " + _model.json + " in resources");
        object.Make(_model.json);
    }
};

/// Launches its `spin`, and shows the prizes: resources in a grid, a character through the preview camera.
class ExampleGachaMenu : public RisingMenu
{
    static constexpr int previewPixels = 480;

    void Describe(Fields& fields) override
    {
        Menu::Describe(fields);
        fields("spin", _spinId)("spinButton", _spinButton)("resultLabel", _resultLabel)("iconGrid", _iconGrid);
        fields("previewCamera", _previewCamera)("preview", _preview)("characterPlaceholder", _characterPlaceholder);
    }

    void InitializeInternal() override
    {
        _previewCamera->enabled = false;
        // The camera draws into a square picture of 480 by 480 pixels, and stays off until a
        // character is won.
        _previewCamera->targetTexture = std::make_shared<Snapshot>(glm::ivec2(previewPixels));
    }

    void PreShow() override { _resultLabel->SetText("Supplies, or a hero"); }
    void PostHide() override { ClearPrizes(); }
    void SubscribeToEventsInternal() override { Listen(_spinButton->onClick, this, &ExampleGachaMenu::Spin); }

    void Spin()
    {
        object.Services().Get<GachaSpinSystem>().LaunchSpin(_spinId,
            {this, [this](const auto& prizes) { AssociatePrizes(prizes); }},
            {this, [this](int code) { ShowError(code); }});
    }

    void ShowError(int code)
    {
        // Only this code gets its own words; 7, for instance, would read "No spin: error 7".
        const bool isTooDear = code == ErrorCodes::SpinNotEnoughResources;
        _resultLabel->SetText(isTooDear ? "You can't pay for a spin" : "No spin: error " + std::to_string(code));
    }

    void AssociatePrizes(const std::vector<GachaPrizesModel>& prizes)
    {
        // Clearing comes before the visibility check, so the prizes of two spins never mix and a
        // late reply leaves nothing behind.
        ClearPrizes();
        if (!IsVisible()) // closed before the reply
            return;
        _resultLabel->SetText("You have won");
        // A prize of some other type is passed over without a view or a message.
        for (const GachaPrizesModel& prize : prizes)
            if (prize.Type() == GachaType::RESOURCES)
                Add(_iconGrid->Make<IconGachaView>(), prize);
            else if (prize.Type() == GachaType::CHARACTERS)
            {
                Add(_characterPlaceholder->Make<CharacterGachaView>(), prize);
                // The preview is turned on here, after ClearPrizes has turned it off, so a spin
                // that wins only resources leaves it dark.
                ShowPreview(true);
            }
    }

    void Add(GachaPrizeView& view, const GachaPrizesModel& prize)
    {
        view.Setup(prize);
        // Each view must be listed here, or ClearPrizes would not find it and it would stay on the
        // screen.
        _views.push_back(&view.object);
    }

    void ClearPrizes()
    {
        ShowPreview(false);
        // The list is emptied before the first view is destroyed, so a second call has nothing
        // left to destroy.
        for (const Ref<GameObject>& view : std::exchange(_views, {}))
            view->Destroy();
    }

    /// The camera draws a picture in each frame, so it is on only while there is somebody to see.
    void ShowPreview(bool isShown)
    {
        _previewCamera->enabled = isShown;
        _preview->SetActive(isShown);
    }

    std::string _spinId;
    Ref<Button> _spinButton;
    Ref<Text> _resultLabel;
    Ref<GameObject> _iconGrid;
    Ref<Camera> _previewCamera;
    Ref<GameObject> _preview;
    Ref<GameObject> _characterPlaceholder;
    std::vector<Ref<GameObject>> _views;
};

// Nothing reads these constants; building them at program start registers the component types.
const Registered<IconGachaView> iconGachaView;
const Registered<CharacterGachaView> characterGachaView;
const Registered<ExampleGachaMenu> exampleGachaMenu;
} // namespace
} // namespace Quendel
