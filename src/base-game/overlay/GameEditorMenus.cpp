// The menus that every game's overlay has.

#include "base-game/overlay/GameEditor.h"
#include "base-game/overlay/GameEditorUI.h"
#include "core-runtime/bus/MessageBus.h"
#include "core-runtime/kernel/Kernel.h"
#include "core-runtime/kernel/KernelSettings.h"
#include "core-runtime/kernel/RestartManager.h"
#include "engine/data/Crypto.h"
#include "engine/data/Text.h"
#include "game-data/GameStaticModel.h"
#include "server-client/CallFactory.h"
#include "services/calls/GeneralCalls.h"
#include "services/purchases/InAppSystem.h"
#include "services/purchases/InGameSystem.h"
#include "services/user/UserController.h"

namespace Quendel
{
namespace
{
using namespace GameEditorUI;

/// Shows every widget.
class TestUIGameEditorMenu : public Service, public IGameEditorMenu
{
    void Inject(Container& container) override { container.Fill(_editor, _kernel); }
    std::string Name() const override { return "TestUI"; }
    // Only the open states go back on opening; the values the fields hold outlast closing the
    // menu.
    void Enable() override { _test5Open = _test6Open = _collapsibleOpen = false; }

    // The widgets keep no values of their own. Each gets last frame's value from a member and
    // returns this frame's, so a result that is not assigned back is lost.
    void DrawEditor() override
    {
        Box("Current SceneController");
        // Between scenes there may be none, and the label is then empty.
        Label(_kernel->CurrentScene() ? _kernel->CurrentScene()->sceneControllerName : "");
        Box("Test Settings");
        // TestUI2 keeps itself out of the menu bar, so this button is the way in. The text must
        // equal what that menu's Name returns, since PushMenu looks menus up by name.
        if (Button("TestUI2"))
            _editor->PushMenu("TestUI2");
        _test1 = Toggle("Toggle", _test1);
        SeparatorThin();
        _test2 = IntField("IntField", _test2);
        SeparatorMedium();
        _test3 = FloatField("FloatField", _test3);
        SeparatorWide();
        _test4 = TextField("TextField", _test4);
        // The assignment inside the condition is meant: it keeps the new state for the next frame
        // and decides in this one whether the content is drawn.
        if ((_collapsibleOpen = StartCollapse("Collapsible", _collapsibleOpen)))
        {
            // Both pickers show the same names, one keeping the index and the other the text. Each
            // needs an open flag of its own, or they would unfold together.
            _test5 = ListPicker("ListPickerInt", _test5, _values, _test5Open);
            _test6 = ListPicker("ListPickerStr", _test6, _values, _test6Open);
        }
        // Stands outside the condition because StartCollapse indents and pushes an ID even when
        // the section is closed.
        EndCollapse();
    }

    GameEditor* _editor = nullptr;
    Kernel* _kernel = nullptr;
    const std::vector<std::string> _values{"Value1", "Value2", "Value3"};
    bool _test1 = false;
    int _test2 = 0;
    float _test3 = 0;
    std::string _test4;
    int _test5 = 0;
    std::string _test6 = "Value1";
    bool _test5Open = false;
    bool _test6Open = false;
    bool _collapsibleOpen = false;
};

// A page reached from TestUI rather than from the bar; it shows how one menu opens another and how
// Back returns.
class TestUIGameEditorMenu2 : public Service, public IGameEditorMenu
{
    void Inject(Container& container) override { container.Fill(_editor); }
    std::string Name() const override { return "TestUI2"; }
    bool ShowInMenuBar() const override { return false; }

    void DrawEditor() override
    {
        Box("Test Settings 2");
        _test1 = TextField("IntField", _test1);
        BackButton(*_editor);
    }

    GameEditor* _editor = nullptr;
    std::string _test1;
};

class CoreServerGameEditorMenu : public Service, public IGameEditorMenu
{
    void Inject(Container& container) override { container.Fill(_callFactory); }
    std::string Name() const override { return "CoreServer"; }
    // Forgets the outcome of an earlier echo each time the menu opens.
    void Enable() override { _echoText = "Not sent"; }

    void DrawEditor() override
    {
        if (Button("Echo"))
            SendEcho();
        SameRow();
        Label(_echoText);
    }

    // Sends one echo call. The label goes from "Not sent" to "Sent, not replied", and then to
    // success or fail when one of the callbacks runs.
    void SendEcho()
    {
        // Set before the call goes out, so that it cannot overwrite a result that a callback has
        // already written.
        _echoText = "Sent, not replied";
        const auto call = _callFactory->Create<CallEcho>();
        call->SetVoice("Echo test string");
        // The callbacks only write the member; DrawEditor shows it the next time it draws.
        call->Call(this, [this] { _echoText = "echo success"; }, [this] { _echoText = "echo fail"; });
    }

    CallFactory* _callFactory = nullptr;
    std::string _echoText;
};

/// Starts a purchase at each of the three layers. What only the store has sold is delivered at the next start.
class InAppGameEditorMenu : public Service, public IGameEditorMenu
{
    void Inject(Container& container) override { container.Fill(_inAppSystem, _inGameSystem, _native, _staticModel); }
    std::string Name() const override { return "InApp"; }
    void Enable() override { _skusCollapsibleOpen = _inAppsCollapsibleOpen = _inGamesCollapsibleOpen = false; }

    void DrawEditor() override
    {
        if ((_skusCollapsibleOpen = StartCollapse("Skus", _skusCollapsibleOpen)))
            DrawSkus();
        EndCollapse();
        // The two systems share DrawPacks but are given different words for where the purchase
        // came from.
        if ((_inAppsCollapsibleOpen = StartCollapse("InApps", _inAppsCollapsibleOpen)))
            DrawPacks<InAppStaticModel>("InApp", *_inAppSystem, "STANDARD");
        EndCollapse();
        if ((_inGamesCollapsibleOpen = StartCollapse("InGames", _inGamesCollapsibleOpen)))
            DrawPacks<InGameStaticModel>("InGame", *_inGameSystem, "Editor");
        EndCollapse();
    }

    // These buttons go straight to the native layer by sku, past InAppSystem and its packs.
    void DrawSkus()
    {
        DrawResult("Native InApp", _native->LastPurchaseResult());
        for (const auto& [sku, product] : _native->NativeInApps())
            if (Button(sku))
                _native->Purchase(sku, {});
    }

    // Works for both kinds of pack, as it needs no more of a system than LastPurchaseResult and a
    // Purchase that takes pack, origin and callback. The callback is left empty; the outcome shows
    // through DrawResult in a later frame.
    template <class Pack>
    void DrawPacks(const std::string& layer, auto& system, const std::string& origin)
    {
        DrawResult(layer, system.LastPurchaseResult());
        // The button's text is also its identity for the library. With the id in it, as in
        // "code(id)", two packs that share a code remain two buttons.
        for (const auto& [id, pack] : _staticModel->All<Pack>())
            if (Button(pack->code + "(" + id + ")"))
                system.Purchase(*pack, origin, OnPurchase());
    }

    // The result's number picks the word, so 0 to 3 must stand for error, in process, success and
    // canceled, in this order. PURCHASING_UNAVAILABLE has no word and is kept away from the array.
    // Whoever adds a result must add its word here too.
    static void DrawResult(const std::string& layer, PURCHASE_RESULT result)
    {
        constexpr const char* words[] = {" error", " in process", " success", " canceled"};
        if (result != PURCHASE_RESULT::PURCHASING_UNAVAILABLE)
            Label(layer + words[static_cast<int>(result)]);
    }

    GameStaticModel* _staticModel = nullptr;
    InAppSystem* _inAppSystem = nullptr;
    InGameSystem* _inGameSystem = nullptr;
    NativeInAppSystem* _native = nullptr;
    bool _skusCollapsibleOpen = false;
    bool _inAppsCollapsibleOpen = false;
    bool _inGamesCollapsibleOpen = false;
};

/// Shows the account, and logs in under any id: the reason why no player gets the overlay.
class PlayerInfoGameEditorMenu : public Service, public IGameEditorMenu
{
    void Inject(Container& container) override { container.Fill(_staticModel, _user, _messageBus); }
    std::string Name() const override { return "Player"; }
    // The field starts from the stored id. Typing changes only this copy, until Relogin stores it.
    void Enable() override { _newLocalUserId = _staticModel->LocalUserId(); }

    void DrawEditor() override
    {
        if (Button("Register"))
            RestartAs(NewUserId());
        SameRow();
        // Runs before the field below is drawn, so it uses the text as the previous frame left it.
        if (Button("Relogin"))
            RestartAs(_newLocalUserId);
        _newLocalUserId = TextField("LocalUserId", _newLocalUserId);
        Label("ID: " + _user->GetIdUser());
        // Not reset in Enable, so unlike the sections of the other menus this one stays as it was
        // left.
        if ((_collapsibleOpen = StartCollapse("Resources", _collapsibleOpen)))
            for (const auto& [id, resource] : _staticModel->All<ResourceStaticModel>())
                Label(id + " " + std::to_string(_user->GetResourceAmount(id)));
        EndCollapse();
    }

    /// Without an id the server would hand this device its first account again. One that only goes on differently after
    /// that account's starts a new one.
    std::string NewUserId() const
    {
        // Keeps only what stands before the first dash, so suffixes do not pile up: from
        // "abc-01020304" comes "abc-" with eight new hex digits.
        return Split(_user->GetIdUser(), '-').front() + "-" + Crypto::ToHex(Crypto::RandomBytes(4));
    }

    /// The campus's save belongs to the folder, and stays.
    void RestartAs(const std::string& userId)
    {
        // The id has to be stored before the event goes out, because the event leads to the
        // restart that logs in with it.
        _staticModel->SetLocalUserId(userId);
        _messageBus->Notify(SyncErrorEvent{});
    }

    GameStaticModel* _staticModel = nullptr;
    UserController* _user = nullptr;
    MessageBusController* _messageBus = nullptr;
    std::string _newLocalUserId;
    bool _collapsibleOpen = false;
};

// Hands the menus to the editor when the component starts. The services create them, so that
// Inject can fill their pointers; the editor must already be among the services, and each name may
// be registered once.
class GameEditorRegister : public Component
{
    void Start() override
    {
        Container& services = object.Services();
        GameEditor& editor = services.Get<GameEditor>();
        editor.RegisterMenu(services.Create<TestUIGameEditorMenu>());
        editor.RegisterMenu(services.Create<TestUIGameEditorMenu2>());
        editor.RegisterMenu(services.Create<CoreServerGameEditorMenu>());
        editor.RegisterMenu(services.Create<InAppGameEditorMenu>());
        editor.RegisterMenu(services.Create<PlayerInfoGameEditorMenu>());
    }
};

// Nothing else here refers to the component; constructing this object at program start is what
// makes it known.
const Registered<GameEditorRegister> gameEditorRegister;
} // namespace
} // namespace Quendel
