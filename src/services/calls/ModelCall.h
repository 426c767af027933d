#pragma once

#include "game-data/store/StoreRecords.h"
#include "server-client/CallBase.h"

namespace Quendel
{
class GameDynamicModel;
class GameStaticModel;
class MessageBusController;
class RankingController;
class UserModel;

/// A call whose reply fills some of the shared models.
class ModelCall : public CallBase
{
public:
    /// Each is named as its key in a reply. `model` is the user too.
    enum class Fills
    {
        player,
        model,
        dynamicData,
        gameData,
        rankingData,
    };

    ModelCall(std::string command, std::vector<Fills> fills, Session session = Session::First);

    void Describe(Fields& fields) override;

protected:
    void Inject(Container& container) override;

    /// Some commands take a number as its decimal text.
    void AddAsText(std::string_view key, int number) { AddParameter(key, std::to_string(number)); }
    void PublishPrizes(const std::vector<GachaPrizesModel>& prizes);

    UserModel* _user = nullptr;
    GameStaticModel* _staticModel = nullptr;

private:
    std::vector<Fills> _fills;
    GameDynamicModel* _dynamicModel = nullptr;
    RankingController* _rankings = nullptr;
    MessageBusController* _messageBus = nullptr;
};

/// The usual kind: its reply has "player" and "dynamicData".
struct PlayerCall : ModelCall
{
    explicit PlayerCall(std::string command) : ModelCall(std::move(command), {Fills::player, Fills::dynamicData}) {}
};

/// A call whose reply brings prizes. They are on the bus, as an EventGachaCallSuccessful, before its success is.
template <std::derived_from<ModelCall> Base>
struct WithPrizes : Base
{
    using Base::Base;

    std::vector<GachaPrizesModel> prizes;

    void Describe(Fields& fields) override { Base::Describe(fields("prizes", prizes)); }

private:
    void OnTerminatedOk() override
    {
        this->PublishPrizes(prizes);
        Base::OnTerminatedOk();
    }
};
} // namespace Quendel
