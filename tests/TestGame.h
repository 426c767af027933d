#pragma once

#include "app/Application.h"
#include "campus-game/GameSystem.h"
#include "campus/money/CurrencyService.h"
#include "campus/save/TestSave.h"
#include "campus/tutorial/TavrinTutorialProgressService.h"
#include "campus/zones/TavrinZoneController.h"
#include "engine/TestEngine.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/ScrollView.h"
#include "engine/canvas/TestPlayer.h"
#include "engine/data/Json.h"
#include "engine/graphics/Display.h"
#include "engine/look/Camera.h"
#include "engine/look/ModelRenderer.h"
#include "engine/look/Stage.h"
#include "engine/sound/TestSpeaker.h"
#include "game-data/save/LocalSave.h"
#include "ui/UIExtensions.h"
#include "ui/menus/UISystem.h"
#include "world/camera/CameraService.h"
#include "world/zones/ZonesSystem.h"

namespace Quendel
{
/// The first faculty and its rooms, and the one beside it.
inline const std::string philosophy = "T_FACULTY_PHILOSOPHY", firstRoom = "T_CLASSROOM_THEORY_PHILOSOPHY_1",
                         firstBoard = firstRoom + "_BOARD", secondRoom = "T_CLASSROOM_THEORY_PHILOSOPHY_2",
                         mathematics = "T_FACULTY_MATHEMATICS";

/// For a game that is listened to: a base before TestGame, since the engine needs its speaker until it has ended.
struct WithSpeaker
{
    TestSpeaker speaker;
};

/// One start of the whole game, with a player in front of it:
///
///     TestFolder profile;
///     TestGame game(profile);
///     game.Start(TestSave("grown"));
///     game.TapBuilding("T_LIBRARY");
///     EXPECT_EQ(game.player.TextOf("BuildMenu/LevelLabel"), "Level 3");
///     game.Look("library");
///     game.Quit();
class TestGame : public TestEngine
{
public:
    /// Nothing has been played yet, so the test may still set the clock or a setting. `editFirst` is for content
    /// that the first scene already reads, such as the texts.
    explicit TestGame(const TestFolder& profile, const Options& options = {}, void (*editFirst)(TestFiles&) = nullptr)
        : TestEngine({.saved = profile.path, .seed = static_cast<uint64_t>(options.seed.value_or(1))}),
          _lessons(TakeLessons(editFirst)),
          application(*this, options)
    {}

    /// Before Start. Without it nobody is taught, and a test may tap where it likes.
    void TeachLessons() { Lessons().tutorials = _lessons; }

    /// Waits until the player can play: what the profile has saved, or a new game.
    void Start() { application.PlayUntilPlayable(); }
    /// The same from this save, on a profile that has none yet.
    void Start(const GamePersistentModel& save)
    {
        ImportSave(services, save);
        Start();
    }
    void Wait(double seconds) { frames.Play(seconds); }
    /// As closing the window does.
    void Quit()
    {
        frames.Quit();
        frames.Run();
    }
    /// Minimises the game for so long.
    void PutAway(double seconds)
    {
        frames.SetPaused(true);
        clock.unixTime += seconds;
        frames.SetPaused(false);
        frames.RunOne();
    }

    /// After a start that follows a minute or more away. The balance is then on its way to the purse.
    void CloseWelcome()
    {
        Wait(0.6);
        Tap("WelcomeMenu/ContinueButton");
    }

    /// Brings a zone into the middle of the screen.
    void LookAt(std::string_view zoneId)
    {
        Get<CameraService>().CenterOn(Named(zoneId).transform.WorldPosition(), 0);
        Wait(0.1);
    }

    // These wait until the screen has settled.
    void TapBuilding(std::string_view zoneId)
    {
        player.Tap(PixelOf(zoneId));
        Wait(0.6);
    }
    /// Also of a room in the building that is open.
    void TapFloorOf(std::string_view zoneId)
    {
        player.Tap(PixelOf(zoneId, 1));
        Wait(0.6);
    }
    void Tap(std::string_view name)
    {
        player.Tap(name);
        Wait(0.6);
    }
    /// For one of many that have the same name.
    void Tap(const UIComponent& widget)
    {
        player.Tap(widget.rect.WorldPosition());
        Wait(0.6);
    }
    /// A slow one, of 0.4 s: the menu that the first half opens or closes stands still before the second.
    void DoubleClick(vec2 pixel)
    {
        player.Tap(pixel);
        Wait(0.4 - 2 * clock.frame);
        player.Tap(pixel);
        Wait(0.6);
    }
    void DoubleClick(std::string_view name) { DoubleClick(player.PlaceOf(name)); }
    void Back()
    {
        player.PressKey(Key::Back);
        Wait(0.6);
    }

    bool CanTap(std::string_view button) { return player.Get(button).Get<Button>().Interactable(); }
    /// Brings a row into the middle of its list.
    void ScrollTo(std::string_view list, std::string_view row)
    {
        UIExtensions::ScrollToCenter(player.Get(list).Get<ScrollView>(), player.Get(row).Get<RectTransform>());
    }

    /// Writes a PNG of the screen as it is now.
    void Screenshot(const std::string& path) { EXPECT_TRUE(services.Get<Display>().Screenshot(path)) << path; }
    /// PICTURES=/some/folder keeps what the player saw.
    void Look(const std::string& name)
    {
        if (const char* folder = std::getenv("PICTURES"))
            Screenshot(std::string(folder) + "/" + name + ".png");
    }

    /// Where its roof is on the screen, or what lies so many metres above its ground.
    vec2 PixelOf(std::string_view zoneId, float height = 4)
    {
        const vec3 place = Named(zoneId).transform.WorldPosition() + vec3(0, height, 0);
        return vec2(services.Get<Stage>().MainCamera()->WorldToScreenPoint(place));
    }
    /// The model that is drawn for it.
    const ModelRenderer& LookOf(std::string_view zoneId)
    {
        for (const ModelRenderer* model : Named(zoneId).FindAll<ModelRenderer>())
            if (model->object.Parent() == &Named(zoneId))
                return *model;
        throw std::runtime_error(std::string(zoneId) + " shows no model");
    }

    /// What the header shows beside the money: "0 / 12 students, 15 gems, 1/1 builders".
    std::string Counts()
    {
        return player.TextOf("StudentsLabel") + " students, " + player.TextOf("GemsLabel") + " gems, " +
            player.TextOf("BuildersLabel") + " builders";
    }
    /// From the bottom up: "BuildMenu GenericZoneMenu".
    std::string OpenMenus()
    {
        std::string names;
        for (const Menu* menu : Get<UISystem>().MenusStack())
            names += (names.empty() ? "" : " ") + menu->object.name;
        return names;
    }
    /// What the save file holds now.
    JsonValue Saved() { return JsonValue::Parse(Get<LocalSave>().Read().value()); }

    Container& GameServices() { return application.Game()->object.Services(); }
    /// A service of the running game, for what neither the screen nor the save tells.
    template <class T>
    T& Get()
    {
        return GameServices().Get<T>();
    }
    template <class Controller = TavrinZoneController>
    Controller& Zone(std::string_view id)
    {
        return *Ref<Controller>(Get<ZonesSystem>().Find<Controller>(id));
    }
    double Money() { return Get<CurrencyService>().MoneyAmount(); }
    /// Gives a zone its next level at once, without money or a builder.
    void Raise(std::string_view zoneId)
    {
        Zone(zoneId).Build().LevelUp();
        Zone(zoneId).Build().FinishBuildingProcess();
    }

private:
    std::vector<TutorialSetting> _lessons; // as the game has them

public:
    Application application;
    TestPlayer player{*this};

private:
    TutorialSettings& Lessons() { return services.Get<Settings>().Get<TutorialSettings>(); }
    std::vector<TutorialSetting> TakeLessons(void (*edit)(TestFiles&))
    {
        if (edit)
            edit(files);
        return std::exchange(Lessons().tutorials, {});
    }

    GameObject& Named(std::string_view name)
    {
        if (GameObject* found = scenes.Root().FindNamed(name))
            return *found;
        throw std::runtime_error("nothing in the world is named " + std::string(name));
    }
};
} // namespace Quendel
