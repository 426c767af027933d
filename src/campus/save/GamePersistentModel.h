#pragma once

#include "campus/accounting/AccountingReport.h"
#include "campus/calendar/Calendar.h"
#include "campus/competitions/CompetitionPersistence.h"
#include "campus/draft/DraftPersistence.h"
#include "campus/energy/Energy.h"
#include "campus/graduates/GraduatePersistence.h"
#include "campus/managers/Managers.h"
#include "campus/money/VideoProfits.h"
#include "campus/population/PeoplePersistence.h"
#include "campus/research/InvestigationModel.h"
#include "campus/schedule/ScheduleModel.h"
#include "campus/statistics/Statistics.h"
#include "campus/tutorial/TavrinTutorialProgressService.h"
#include "campus/zones/Rector.h"
#include "campus/zones/ZonePersistence.h"
#include "game-data/save/NotedCall.h"
#include "game-data/save/SaveService.h"
#include "world/city/CityModel.h"

namespace Quendel
{
// A new block is a field here, and a line in campus-game/PersistentModelGeneratorService.cpp.

/// What is saved of one campus.
struct TavrinCityPersistentModel : CityPersistentModel<TavrinZonePersistentModel>
{
    using CityPersistentModel::CityPersistentModel;

    CalendarPersistentModel calendarPersistentModel;
    PeoplePersistentModel peoplePersistentModel;
    TavrinSchedulePersistentModel schedulePersistentModel;
    InvestigationSystemSaveModel investigations;
    EnergyPersistentModel energy;
    RectorPersistentModel rector;

    void Describe(Fields& fields)
    {
        CityPersistentModel::Describe(fields);
        fields("calendarPersistentModel", calendarPersistentModel);
        fields("peoplePersistentModel", peoplePersistentModel);
        fields("schedulePersistentModel", schedulePersistentModel);
        fields("investigations", investigations)("energy", energy)("rector", rector);
    }
};

/// The whole save: the campuses, and what holds for all of them.
struct GamePersistentModel : GamePersistentModelBase
{
    static constexpr int GAME_INIT_TIME = 1200;

    int currentCityLevel = 1;
    OrderedMap<int, TavrinCityPersistentModel> cities;
    StatisticsSaveModel statistics;
    int gameTime = GAME_INIT_TIME; // unified
    std::optional<DraftPersistentModel> draft;
    ManagerServicePersistentModel managers;
    std::optional<GraduatesPersistentModel> graduates;
    std::optional<CompetitionsPersistentModel> competitions;
    std::optional<AccountingReportPersistentModel> accounting;
    VideoProfitsSaveModel videoProfits;
    TutorialsPersistentData tutorial;
    std::vector<std::string> unannouncedQuests; // by definition
    int cutoff = 0;
    float classHardness = 0;
    std::vector<NotedCall> notedCalls;
    double awayBalance = 0; // of a welcome that was still open: the next start books it

    /// 0 in a game that was never saved. The root's stamp never goes back, so a wrong clock may have left it years
    /// ahead; the campus's is the clock's own.
    int PlayedUntil() const
    {
        const TavrinCityPersistentModel* city = cities.Find(currentCityLevel);
        if (!city)
            return 0;
        return city->timestamp > 0 ? std::min(city->timestamp, timestamp) : timestamp;
    }

    void Describe(Fields& fields) override
    {
        GamePersistentModelBase::Describe(fields);
        fields("currentCityLevel", currentCityLevel)("cities", cities)("statistics", statistics)("gameTime", gameTime);
        fields("draft", draft)("managers", managers)("graduates", graduates)("competitions", competitions);
        fields("accounting", accounting)("videoProfits", videoProfits)("tutorial", tutorial);
        fields("unannouncedQuests", unannouncedQuests);
        fields("cutoff", cutoff)("classHardness", classHardness);
        fields("notedCalls", notedCalls)("awayBalance", awayBalance);
    }
};
} // namespace Quendel
