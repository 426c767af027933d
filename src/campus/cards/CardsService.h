#pragma once

#include "campus/cards/CardModel.h"
#include "engine/objects/OwnedCallback.h"
#include "engine/time/Routine.h"
#include "game-data/store/StoreRecords.h"

#include <map>

namespace Quendel
{
class CardPacksOpenerService;
class GachaSpinSystem;

struct CardController
{
    CardModel Model;
    Ref<BonusController> Bonus; // none if the row's bonusId is unknown
};

struct CardPackOpeningResult
{
    std::string cardPackId; // a spin
    bool success = false;
    int errorCode = 0; // the spin's
    std::vector<std::optional<CardModel>> cards; // one for each prize; empty where that is no card
    // By the id of the card. The last two are always 0.
    std::map<std::string, int> cardFragments;
    std::map<std::string, int> extraValue;
    std::map<std::string, int> extraGems;
};

using OnCardPackOpened = OwnedCallback<const CardPackOpeningResult&>;

/// Collectible cards: from level 1 on each grants its bonus. The game's tables have none, and no screen opens a pack.
class CardsService : public Service
{
public:
    void Initialize();
    /// Withdraws the bonuses.
    void Dispose();
    /// Takes levels and fragments from the player's records.
    void RefreshCards();

    /// None if there is no such card.
    CardController* Find(std::string_view id) const;
    std::vector<CardController*> Find(const std::function<bool(const CardController&)>& filter) const;
    void OpenCardsPackAsync(const std::string& starPackId, OnCardPackOpened onOpened);

private:
    void Inject(Container& container) override;
    void RefreshCard(CardController& card);

    BonusSystem* _bonusSystem = nullptr;
    CardPacksOpenerService* _opener = nullptr;
    GameStaticModel* _staticModel = nullptr;
    TavrinGameDynamicModel* _dynamicModel = nullptr;
    OrderedMap<std::string, std::unique_ptr<CardController>> _cards;
};

/// Opens one pack at a time, each by a spin. It changes no card: that is up to the server's reply and RefreshCards.
class CardPacksOpenerService : public Service
{
public:
    Event<std::string /*cardPackId*/> onCardPackOpeningPreparationStarted;
    Event<CardPackOpeningResult> onCardPackOpeningPreparationFinished;
    Event<CardPackOpeningResult> onCardPackOpeningPreparationFailed;

    void OpenCardPack(const std::string& cardPackId, OnCardPackOpened onOpened);

private:
    void Inject(Container& container) override;
    Routine Open(std::string cardPackId, OnCardPackOpened onOpened);
    void Launch(const std::string& cardPackId);
    CardPackOpeningResult SuccessOf(const std::string& cardPackId, const std::vector<GachaPrizesModel>& prizes) const;

    CardsService* _cardsService = nullptr;
    GachaSpinSystem* _spins = nullptr;
    Routines _routines;
    bool _waitingResponse = false;
    std::optional<CardPackOpeningResult> _response;
};

void InstallCards(Container& container);
} // namespace Quendel
