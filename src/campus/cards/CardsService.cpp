/*
 * Keeps a controller for each card row, grants bonuses by level, and opens packs by spins. The two
 * services need each other: CardsService passes pack requests on, and the opener looks the prizes
 * up among its cards. Initialize has to run before a card can be found. Levels and fragments move
 * only when RefreshCards copies the player's records.
 */
#include "campus/cards/CardsService.h"

#include "engine/data/Log.h"
#include "engine/objects/Container.h"
#include "engine/time/Frames.h"
#include "game-data/GameStaticModel.h"
#include "services/spins/GachaSpinSystem.h"

namespace Quendel
{
void CardsService::Inject(Container& container)
{
    container.Fill(_bonusSystem, _opener, _staticModel, _dynamicModel);
}

void CardsService::Initialize()
{
    for (const auto& [id, row] : _staticModel->All<CardStaticModel>())
    {
        // The card is in place before its bonus is created, since the bonus takes its level from
        // the Model. The unique_ptr keeps that Model at one address while the table grows.
        auto& card = _cards[id] = std::make_unique<CardController>(CardController{CardModel(*row)});
        card->Bonus = _bonusSystem->Create(row->bonusId, card->Model);
        LogInfo("#Cards# Created card " + id);
    }
    RefreshCards();
}

void CardsService::Dispose()
{
    // The bonuses go before the cards that give them their levels. They are matched by address, so
    // a card without a bonus compares null and removes nothing.
    for (const auto& entry : _cards)
        _bonusSystem->Remove([&](const BonusController& bonus) { return &bonus == entry.second->Bonus.Get(); });
    _cards.clear();
}

void CardsService::RefreshCards()
{
    for (const auto& [id, card] : _cards)
        RefreshCard(*card);
}

void CardsService::RefreshCard(CardController& card)
{
    const CardDynamicModel& record = _dynamicModel->FindCardDynamicModel(card.Model.id);
    card.Model.level = record.level;
    card.Model.fragments = record.tokens;
    // Leaves before the bonus is looked at, so an unknown bonusId is reported only for cards of
    // level 1 and up.
    if (record.level <= 0)
        return;
    if (card.Bonus)
        card.Bonus->Apply();
    else
        LogError("#Cards# The card " + card.Model.id + " names the unknown bonus " + card.Model.staticModel.bonusId);
}

CardController* CardsService::Find(std::string_view id) const
{
    const auto* found = _cards.Find(id);
    return found ? found->get() : nullptr;
}

std::vector<CardController*> CardsService::Find(const std::function<bool(const CardController&)>& filter) const
{
    std::vector<CardController*> found;
    for (const auto& [id, card] : _cards)
        if (filter(*card))
            found.push_back(card.get());
    return found;
}

void CardsService::OpenCardsPackAsync(const std::string& starPackId, OnCardPackOpened onOpened)
{
    _opener->OpenCardPack(starPackId, std::move(onOpened));
}

void CardPacksOpenerService::Inject(Container& container)
{
    container.Fill(_cardsService, _spins);
    // The routines advance only here, by the seconds of each frame.
    container.Get<Frames>().On(Frames::Routines, this, [this](float seconds) { _routines.Update(seconds); });
}

void CardPacksOpenerService::OpenCardPack(const std::string& cardPackId, OnCardPackOpened onOpened)
{
    _routines.Start(Open(cardPackId, std::move(onOpened)));
}

// Takes its arguments by value, because the routine outlives the call that starts it and
// references would dangle after the first wait.
Routine CardPacksOpenerService::Open(std::string cardPackId, OnCardPackOpened onOpened)
{
    constexpr double pause = 0.5;
    while (_waitingResponse)
        co_await Seconds(pause);
    // No wait lies between the check above and this line, so two routines can't both get past it.
    _waitingResponse = true;
    Launch(cardPackId);
    // A reply that came during Launch is found at once, without a pause.
    while (!_response)
        co_await Seconds(pause);

    // Taking the reply also empties the slot. Otherwise the next pack would find this one's reply
    // and end with it.
    const CardPackOpeningResult result = *std::exchange(_response, std::nullopt);
    if (result.success)
        onCardPackOpeningPreparationFinished(result);
    else
    {
        LogError("Cards pack opening failed with error " + std::to_string(result.errorCode));
        onCardPackOpeningPreparationFailed(result);
    }
    // Lowered before the callback, so that a pack opened from there doesn't have to wait for this
    // one.
    _waitingResponse = false;
    onOpened(result);
}

void CardPacksOpenerService::Launch(const std::string& cardPackId)
{
    LogInfo("#Cards# Launching spin " + cardPackId);
    const auto onSuccess = [this, cardPackId](const auto& prizes) { _response = SuccessOf(cardPackId, prizes); };
    // Leaves success at its default, false, which sends Open down its failure branch.
    const auto onError = [this, cardPackId](int code) {
        _response = CardPackOpeningResult{.cardPackId = cardPackId, .errorCode = code};
    };
    _spins->LaunchSpin(cardPackId, {this, onSuccess}, {this, onError});
    onCardPackOpeningPreparationStarted(cardPackId);
}

CardPackOpeningResult CardPacksOpenerService::SuccessOf(
    const std::string& cardPackId, const std::vector<GachaPrizesModel>& prizes) const
{
    CardPackOpeningResult result{.cardPackId = cardPackId, .success = true};
    for (const GachaPrizesModel& prize : prizes)
    {
        // Each prize gets its slot before the lookup, so the indexes of cards match those of the
        // prizes. Prizes OWL 2, BAT 9, OWL 3 with BAT unknown give three slots, the middle one
        // empty, and 5 fragments for OWL.
        std::optional<CardModel>& slot = result.cards.emplace_back();
        const CardController* card = _cardsService->Find(prize.json);
        if (!card)
            continue;
        slot.emplace(card->Model);
        result.cardFragments[prize.json] += prize.value;
        result.extraValue[prize.json] = result.extraGems[prize.json] = 0;
    }
    return result;
}

void InstallCards(Container& container)
{
    container.Bind<CardsService>();
    container.Bind<CardPacksOpenerService>();
}
} // namespace Quendel
