#pragma once

#include "TestGame.h"

#include "screens/tutorial/Pointers.h"
#include "world/graphs/Fsm.h"

namespace Quendel
{
/// Somebody who has never seen the game, and knows nothing but what the screen shows: taps through what is said, taps
/// what the arrow points at, and accepts what is offered.
class Newcomer
{
public:
    explicit Newcomer(TestGame& game) : _game(game) {}

    /// One tap, or a moment's wait if there is nothing to do.
    void Act()
    {
        const auto sees = [this](const char* name) { return _game.player.Find(name) != nullptr; };
        if (sees("DialogBackgroundButton"))
            Tap(vec2(_game.screen.size) / 2.0f);
        else if (sees("QuestionPopup"))
            _game.Tap("YesButton");
        else if (const auto place = PointedAt())
            Tap(*place);
        else if (sees("OfferRejectedTab"))
            _game.player.Drag("Carousel", {-0.5 * _game.screen.size.x, 0});
        else if (sees("AcceptButton"))
            Accept();
        else if (sees("WelcomeMenu"))
            _game.Tap("ContinueButton");
        _game.Wait(0.3);
    }

    /// Where the tip of an arrow is, if one shows.
    std::optional<vec2> PointedAt()
    {
        for (PointerArrow* arrow : _game.scenes.Root().FindAll<PointerArrow>())
            if (arrow->IsShown())
                return TipOf(*arrow);
        return std::nullopt;
    }

    /// "BUILD_CLASS Faculty": the lesson that runs and where it is, or nothing.
    std::string Place()
    {
        for (Fsm* graph : _game.scenes.Root().FindAll<Fsm>())
            if (graph->IsEnabled() && graph->object.Parent() && graph->object.Parent()->Find<GameSystem>())
                return graph->Name() + " " + std::string(graph->StateName());
        return "";
    }

private:
    void Tap(vec2 pixel)
    {
        _game.player.Tap(pixel);
        _game.Wait(0.3);
    }

    void Accept()
    {
        if (_game.player.Find("NameInputField") && !_game.CanTap("AcceptButton"))
        {
            _game.Tap("NameInputField");
            _game.player.Type("Owl Hill");
        }
        _game.Tap("AcceptButton");
    }

    /// What lies before it: the tip itself only touches its target.
    static vec2 TipOf(PointerArrow& arrow)
    {
        const auto corners = arrow.rect.WorldCorners();
        const vec2 middle = TestPlayer::PlaceOf(arrow.rect);
        const vec2 tip = (corners[0] + corners[1]) / 2.0f;
        return middle + (tip - middle) * 1.5f;
    }

    TestGame& _game;
};
} // namespace Quendel
