#pragma once

#include "core-runtime/CoreRuntime.h"
#include "engine/TestEngine.h"
#include "engine/canvas/FilteredInputModule.h"
#include "engine/canvas/TestPlayer.h"
#include "ui/shell/TavrinUISystem.h"

namespace Quendel
{
/// A fixture for tests of screens: `Start("<EnergyMenu/>")` gives a UI system that has them, and ticks it.
struct TestMenus : testing::Test
{
    explicit TestMenus(const TestSetup& setup = TestSetup()) : engine(setup) { InstallCoreRuntime(engine.services); }

    /// `before` stands before the menus: a main menu, a top bar.
    void Start(const std::string& menus, const std::string& before = "")
    {
        scene = &engine.Load("<TavrinUISystem>" + before + "<MenuArea>" + menus + "</MenuArea></TavrinUISystem>");
        ui = &scene->services.Get<TavrinUISystem>();
        ui->Initialize();
        engine.frames.On(Frames::Components, ui, [this](float seconds) { ui->Tick(seconds); });
    }

    /// By its name, shown or not.
    template <class T>
    T& The(std::string_view name = TypeName<T>())
    {
        GameObject* named = engine.scenes.Root().FindNamed(name, Which::All);
        if (!named)
            throw std::runtime_error("nothing is named " + std::string(name));
        return named->Get<T>();
    }

    /// Until any transition is over.
    void Settle() { engine.frames.Play(0.35); }
    void Back()
    {
        player.PressKey(Key::Back);
        Settle();
    }

    /// The names from the bottom up.
    std::string Stack() const
    {
        std::string names;
        for (const Menu* menu : ui->MenusStack())
            names += (names.empty() ? "" : " ") + menu->object.name;
        return names;
    }

    TestEngine engine;
    TestPlayer player{engine};
    FilteredInputModule& filter = engine.services.Get<FilteredInputModule>();
    Ref<Scene> scene;
    Ref<TavrinUISystem> ui;
};
} // namespace Quendel
