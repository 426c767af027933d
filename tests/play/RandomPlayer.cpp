#include "Player.h"
#include "Playthrough.h"
#include "engine/canvas/Canvases.h"
#include "world/zones/ZoneView.h"

namespace Quendel
{
namespace
{
/// Does anything at any moment, mostly to things that react.
class RandomPlayer : public Player
{
public:
    explicit RandomPlayer(int seed) : _random(static_cast<uint64_t>(seed)) {}

    void Act(Playthrough& play) override
    {
        static constexpr std::pair<int, void (RandomPlayer::*)(Playthrough&)> habits[]{
            {500, &RandomPlayer::TapAWidget},
            {150, &RandomPlayer::TapABuilding},
            {60, &RandomPlayer::TapAnywhere},
            {100, &RandomPlayer::HoldAFinger},
            {80, &RandomPlayer::TurnTheWheel},
            {60, &RandomPlayer::Type},
            {60, &RandomPlayer::GoBack},
            {5, &RandomPlayer::Resize},
            {5, &RandomPlayer::Minimise},
            {1, &RandomPlayer::Restart},
            {3, &RandomPlayer::GoHome},
        };
        int chance = 0;
        for (const auto& [weight, act] : habits)
            chance += weight;
        chance = _random.Integer(0, chance);
        const auto* habit = habits;
        for (; chance >= habit->first; ++habit)
            chance -= habit->first;
        (this->*habit->second)(play);
        Wait(play.Game());
    }

private:
    /// Often not at all, so that several things share a frame.
    void Wait(TestGame& game)
    {
        for (int frames = _random.Integer(0, 100) ? _random.Integer(0, 5) : 100; frames > 0; --frames)
            game.frames.RunOne();
    }

    vec2 AnyPixel(const TestGame& game) { return vec2{_random.Number(), _random.Number()} * vec2(game.screen.size); }

    /// The middle of a button, field or slider that nothing covers, if there is one: mostly of the menu on top, or the
    /// bar above all menus would get most taps.
    vec2 SomethingThatReacts(TestGame& game)
    {
        GameObject* shown = &game.scenes.Root();
        if (game.application.IsPlayable() && _random.Integer(0, 4))
            if (const Menu* top = game.Get<UISystem>().TopMostMenu())
                shown = &top->object;
        std::vector<Selectable*> widgets = shown->FindAll<Selectable>();
        _random.Shuffle(widgets);
        for (const Selectable* widget : widgets)
        {
            const vec2 middle = TestPlayer::PlaceOf(widget->rect);
            const GameObject* hit = game.services.Get<Canvases>().Raycast(middle);
            if (hit && hit->IsBelow(widget->object) && widget->IsInteractable())
                return middle;
        }
        return AnyPixel(game);
    }

    static void Send(TestGame& game, PointerEvent::Phase phase, vec2 at, int finger = PointerEvent::mouse)
    {
        game.services.Get<Input>().Send({phase, at, finger});
    }
    static void SendTap(TestGame& game, vec2 at)
    {
        Send(game, PointerEvent::Down, at);
        Send(game, PointerEvent::Up, at);
    }

    void TapAWidget(Playthrough& play) { SendTap(play.Game(), SomethingThatReacts(play.Game())); }
    void TapABuilding(Playthrough& play)
    {
        if (!play.Game().application.IsPlayable())
            return;
        std::vector<vec2> seen;
        for (const ZoneView* zone : play.Game().scenes.Root().FindAll<ZoneView>())
            if (const vec2 at = play.Game().PixelOf(zone->object.name);
                at == glm::clamp(at, vec2(0), vec2(play.Game().screen.size)))
                seen.push_back(at);
        if (!seen.empty())
            SendTap(play.Game(), _random.Pick(seen));
    }
    void TapAnywhere(Playthrough& play) { SendTap(play.Game(), AnyPixel(play.Game())); }

    /// And does anything else before letting go. Two fingers pinch.
    void HoldAFinger(Playthrough& play)
    {
        if (_fingersDown == 2)
            return;
        const int finger = _fingersDown++;
        vec2 at = _random.Integer(0, 2) ? AnyPixel(play.Game()) : SomethingThatReacts(play.Game());
        Send(play.Game(), PointerEvent::Down, at, finger);
        for (int moves = _random.Integer(0, 10); moves > 0; --moves)
        {
            at += vec2{_random.Number(-100, 100), _random.Number(-100, 100)};
            Send(play.Game(), PointerEvent::Move, at, finger);
            Act(play);
        }
        Send(play.Game(), PointerEvent::Up, at, finger);
        --_fingersDown;
    }

    void TurnTheWheel(Playthrough& play)
    {
        TapAnywhere(play);
        play.Game().services.Get<Input>().SendWheel(static_cast<float>(_random.Integer(-5, 6)));
    }

    void Type(Playthrough& play)
    {
        static const std::vector<std::string> texts{"a", "Ünal", " ", "<b>", "{0}", "\"", "今日", "1234567890"};
        static const std::vector<Key> keys{Key::Enter, Key::Backspace, Key::One, Key::MiddleButton, Key::RightButton};
        Input& input = play.Game().services.Get<Input>();
        if (_random.Integer(0, 2))
            input.SendText(_random.Pick(texts));
        else
            input.Send(_random.Pick(keys));
    }
    void GoBack(Playthrough& play) { play.Game().services.Get<Input>().Send(Key::Back); }

    void Resize(Playthrough& play)
    {
        play.Game().screen.size = {_random.Integer(360, 2600), _random.Integer(640, 2600)};
    }
    /// Mostly for a moment: from a minute on, the game restarts.
    void Minimise(Playthrough& play) { play.Game().PutAway(TimeAway()); }
    void Restart(Playthrough& play) { play.QuitAndReturn(TimeAway()); }
    void GoHome(Playthrough& play)
    {
        if (_fingersDown == 0)
            play.ReturnToCampus();
    }
    double TimeAway() { return std::pow(10, _random.Number(-1, 6)); }

    Random _random;
    int _fingersDown = 0;
};
} // namespace

std::unique_ptr<Player> CreateRandomPlayer(int seed)
{
    return std::make_unique<RandomPlayer>(seed);
}
} // namespace Quendel
