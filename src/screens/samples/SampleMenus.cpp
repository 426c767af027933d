/*
 * Provides two sample screens, a demo that drives them and the function that opens them. The
 * teachers' controller owns the wage: its buttons change it there, the view only displays it, and
 * an offer passes it on to the popup. OpenSampleMenus loads the menus if need be, shows the
 * teachers and makes an offer once they have appeared.
 */
#include "screens/samples/SampleMenus.h"

#include "engine/canvas/Text.h"
#include "engine/time/Frames.h"
#include "ui/UIAnimations.h"
#include "ui/UITools.h"
#include "ui/buttons/TabulationButton.h"
#include "ui/effects/ParticleUIEffects.h"
#include "ui/widgets/PaginationScroll.h"

namespace Quendel
{
namespace
{
// Declared ahead because each view names its controller as a template argument, while the
// controller in turn needs the complete view.
class SampleOfferPopupController;
class SampleTeachersMenuController;

// 320 becomes −320/h. The sign is a real minus, not a hyphen, and the test compares against the
// same character.
std::string WageText(int wage)
{
    return "−" + std::to_string(wage) + "/h";
}

class SampleOfferPopup : public MenuView<SampleOfferPopupController>
{
public:
    void SetData(int wage) { _wageLabel->SetText(WageText(wage)); }

private:
    void Describe(Fields& fields) override
    {
        TavrinMenu::Describe(fields);
        fields("wageLabel", _wageLabel)("continueButton", _continueButton)("stars", _stars);
    }
    void SubscribeToEventsInternal() override
    {
        Listen(_continueButton->onClick, [this] { OnCloseButtonClicked(); });
    }
    // The stars start before the popup appears and stop only after it has gone, so they play
    // through both animations.
    void PreShow() override { _stars->Play(); }
    void TickInternal(float deltaTime) override { _stars->Tick(deltaTime); }
    void PostHide() override { _stars->Stop(); }

    Ref<Text> _wageLabel;
    Ref<TavrinButton> _continueButton;
    Ref<StarsParticleUIEffect> _stars;
};

class SampleOfferPopupController : public MenuController<SampleOfferPopup>
{
public:
    // Fills in the wage before the popup opens. The returned tween lets a caller wait until it is
    // shown.
    Tween Show(int wage)
    {
        View().SetData(wage);
        return ShowMenu();
    }
};

/// Stands back while it isn't the selected one.
class SampleCard : public Component, public IPaginationScrollElementHandler
{
public:
    void OnScroll() override { ScaleTo(smaller); }
    void OnSelect() override { ScaleTo(1); }
    // Sets the scale at once, without a tween, and _scale with it, so the next ScaleTo compares
    // against the true target.
    void Reset() { transform.SetScale(vec3(_scale = smaller)); }

private:
    static constexpr float smaller = 0.9f;

    // _scale holds the last target, not the size on screen. The first OnScroll after a selection
    // goes from 1 to 0.9 and starts a tween; further ones find 0.9 already there and return, so
    // scrolling doesn't restart it. Comparing floats exactly works because the targets are just
    // these two constants.
    void ScaleTo(float scale)
    {
        if (scale == std::exchange(_scale, scale))
            return;
        // Ends a tween still under way, or two would pull the same scale in different directions.
        UI::TweensOf(*this).Kill(&object);
        UI::TweensOf(*this).Scale(object, vec3(scale), UIAnimations::usualDuration);
    }

    float _scale = 1;
};

class SampleTeachersMenu : public MenuView<SampleTeachersMenuController>
{
public:
    void ShowWage(int wage) { _wageLabel->SetText(WageText(wage)); }

private:
    void Describe(Fields& fields) override
    {
        TavrinMenu::Describe(fields);
        fields("tabs", _tabs)("carousel", _carousel)("glint", _glint)("wageLabel", _wageLabel);
        fields("lessButton", _lessButton)("moreButton", _moreButton)("offerButton", _offerButton);
    }
    void SubscribeToEventsInternal() override;
    void PreShow() override
    {
        _tabs->SelectInstantly(0);
        // The cards shrink before the carousel refreshes. The other way round, a card selected by
        // that refresh would be shrunk again.
        for (SampleCard* card : object.FindAll<SampleCard>(Which::All))
            card->Reset();
        _carousel->Refresh();
        _glint->Play();
    }
    void PostHide() override { _glint->Stop(); }

    Ref<TabulationButtonsGroup> _tabs;
    Ref<PaginationScroll> _carousel;
    Ref<BarParticleUIEffect> _glint;
    Ref<Text> _wageLabel;
    Ref<TavrinButton> _lessButton;
    Ref<TavrinButton> _moreButton;
    Ref<TavrinButton> _offerButton;
};

class SampleTeachersMenuController : public MenuController<SampleTeachersMenu>
{
public:
    // Steps of 10 stop at the limits: from 980 one press gives 990, and the next leaves it there.
    void ChangeWage(int change)
    {
        _wage = std::clamp(_wage + change, 100, 990);
        View().ShowWage(_wage);
    }
    void MakeOffer() { _offerPopup->Show(_wage); }

private:
    void Inject(Container& container) override { container.Fill(_offerPopup); }
    // The wage stays in the controller while the menu is closed, so the label is written again at
    // each opening.
    void PreShow() override { View().ShowWage(_wage); }

    SampleOfferPopupController* _offerPopup = nullptr;
    int _wage = 320;
};

// Defined down here because it calls members of the controller, which must be complete by then.
void SampleTeachersMenu::SubscribeToEventsInternal()
{
    Listen(_lessButton->onClick, [this] { Controller().ChangeWage(-10); });
    Listen(_moreButton->onClick, [this] { Controller().ChangeWage(10); });
    Listen(_offerButton->onClick, &Controller(), &SampleTeachersMenuController::MakeOffer);
}

/// Plays the game's part in the scene Menus. As its HUD it has a button that opens the screens again.
class SampleMenusDemo : public TavrinMenu
{
    void Describe(Fields& fields) override
    {
        TavrinMenu::Describe(fields);
        fields("againButton", _againButton);
    }
    void Inject(Container& container) override { container.Fill(_uiSystem, _frames); }
    void Start() override
    {
        // The order matters: the UI system is initialised before anything is shown, and its Tick
        // is hooked up to the frames before the sample screens start to open.
        _uiSystem->Initialize();
        _uiSystem->ShowMainMenu();
        _frames->On(Frames::Components, this, [this](float seconds) { _uiSystem->Tick(seconds); });
        OpenSampleMenus(*_uiSystem);
    }
    void SubscribeToEventsInternal() override
    {
        Listen(_againButton->onClick, [this] { OpenSampleMenus(*_uiSystem); });
    }

    TavrinUISystem* _uiSystem = nullptr;
    Frames* _frames = nullptr;
    Ref<TavrinButton> _againButton;
};

const Registered<SampleOfferPopup> sampleOfferPopup;
const Registered<SampleCard> sampleCard;
const Registered<SampleTeachersMenu> sampleTeachersMenu;
const Registered<SampleMenusDemo> sampleMenusDemo;
} // namespace

void OpenSampleMenus(TavrinUISystem& uiSystem)
{
    // Adds the menus only if they aren't there yet, so the demo's button can call this again
    // without creating a second set.
    if (!uiSystem.object.FindBelow<SampleTeachersMenu>(Which::All))
        uiSystem.AddMenus("SampleMenus");
    auto& teachers = uiSystem.object.Services().Get<SampleTeachersMenuController>();
    // The offer waits for the teachers' opening to complete, which puts the popup above them on
    // the stack.
    teachers.ShowMenu().OnComplete([&teachers] { teachers.MakeOffer(); });
}
} // namespace Quendel
