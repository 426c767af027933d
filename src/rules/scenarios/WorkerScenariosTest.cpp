/*
 * Checks when a builder is needed, taken and given back. A timed creation or upgrade takes the
 * builder from the stock at its start and returns it at its finish, whether that comes by time or
 * for gems. Instant operations leave the builders alone. The last group repeats this with spending
 * switched off, where the stock of wood and gems must stay as it is while the builder still comes
 * and goes.
 */
#include "rules/scenarios/TestScenarios.h"

namespace Quendel
{
namespace
{
/// A tavern needs a builder. Done instantly, level 0 costs 2 gems and level 1 costs 4.
class WorkerScenarios : public BuildingScenario
{
protected:
    WorkerScenarios()
    {
        // The base fixture's tavern needs no worker, so this has to be set before anything is
        // created.
        tavern.worker_required = "builder";
        SetLevel(tavern, 0, 10, {"wood", 100});
        SetLevel(tavern, 1, 20, {"wood", 200});
    }

    /// Creates a tavern from this stock and one builder, and finishes it at 10.
    void CreateAndFinishWith(int wood, int gems)
    {
        // The wood must be at least 100. The clock stands at 10 afterwards, and later times in the
        // scenarios count from there.
        SetStock({{"wood", wood}, {"gems", gems}, {"builder", 1}});
        ASSERT_TRUE(controller.Create(id, "TAVERN"));
        ASSERT_TRUE(StockIs({{"wood", wood - 100}, {"gems", gems}, {"builder", 0}}));
        ASSERT_TRUE(FinishAt(10, id));
        ASSERT_TRUE(StockIs({{"wood", wood - 100}, {"gems", gems}, {"builder", 1}}));
    }

    const std::string other = "WOSEL";
};

TEST_F(WorkerScenarios, testWorkerRequiredForCreate)
{
    CreateAndFinishWith(100, 0);
}

TEST_F(WorkerScenarios, testWorkerRequiredForCreateFail)
{
    SetStock({{"wood", 100}, {"builder", 0}});
    // The refusal comes with the wood still in stock and no building left behind.
    ASSERT_TRUE(IsRefused(controller.Create(id, "TAVERN"), ErrorCodes::BuildingsWorkerNotAvailable));
    ASSERT_TRUE(StockIs({{"wood", 100}, {"builder", 0}}));
    ASSERT_EQ(controller.GetData(id), nullptr);
}

TEST_F(WorkerScenarios, testWorkerRequiredForCreateInstant)
{
    SetStock({{"wood", 100}, {"gems", 2}, {"builder", 1}});
    // The 2 gems replace both the wood and the wait, and the builder stays in stock.
    ASSERT_TRUE(controller.CreateInstantly(id, "TAVERN"));
    ASSERT_TRUE(StockIs({{"wood", 100}, {"gems", 0}, {"builder", 1}}));
}

TEST_F(WorkerScenarios, testWorkerNotRequiredForCreateInstant)
{
    SetStock({{"wood", 100}, {"gems", 2}, {"builder", 0}});
    ASSERT_TRUE(controller.CreateInstantly(id, "TAVERN"));
    ASSERT_TRUE(StockIs({{"wood", 100}, {"gems", 0}, {"builder", 0}}));
}

TEST_F(WorkerScenarios, testWorkerRequiredForBuild)
{
    // 100 wood for level 0 and 200 for level 1.
    ASSERT_NO_FATAL_FAILURE(CreateAndFinishWith(300, 0));
    ASSERT_TRUE(controller.Build(id, 1));
    ASSERT_TRUE(StockIs({{"wood", 0}, {"builder", 0}}));
    // Started at 10, and level 1 takes 20 seconds.
    ASSERT_TRUE(FinishAt(30, id));
    ASSERT_TRUE(StockIs({{"wood", 0}, {"builder", 1}}));
}

TEST_F(WorkerScenarios, testWorkerRequiredForBuildInstant)
{
    ASSERT_NO_FATAL_FAILURE(CreateAndFinishWith(300, 4));
    // Level 1 takes the 4 gems, and the 200 wood remain.
    ASSERT_TRUE(controller.BuildInstantly(id, 1));
    ASSERT_TRUE(StockIs({{"wood", 200}, {"gems", 0}, {"builder", 1}}));
}

TEST_F(WorkerScenarios, testWorkerRequiredForFinishInstant)
{
    ASSERT_NO_FATAL_FAILURE(CreateAndFinishWith(300, 1));
    ASSERT_TRUE(controller.Build(id, 1));
    ASSERT_TRUE(StockIs({{"wood", 0}, {"gems", 1}, {"builder", 0}}));
    // 10 of the 20 seconds are left, which cost 1 gem. The wood was paid at the start and is not
    // charged again.
    controller.UpdateTime(20);
    ASSERT_TRUE(controller.FinishBuildInstantly(id));
    ASSERT_TRUE(StockIs({{"wood", 0}, {"gems", 0}, {"builder", 1}}));
}

TEST_F(WorkerScenarios, testCreateInstantlyWhileCreating)
{
    AllowTaverns(2);
    SetStock({{"wood", 300}, {"gems", 2}, {"builder", 1}});
    ASSERT_TRUE(controller.Create(id, "TAVERN"));
    ASSERT_TRUE(StockIs({{"builder", 0}}));
    // The only builder is busy with the first tavern. The instant one neither waits for him nor
    // gives him back, so the count stays at 0.
    ASSERT_TRUE(controller.CreateInstantly(other, "TAVERN"));
    ASSERT_TRUE(StockIs({{"builder", 0}}));
    ASSERT_TRUE(StandsAt(other, 0));
}

TEST_F(WorkerScenarios, testBuildInstantlyWhileBuilding)
{
    AllowTaverns(2);
    tavern.build_duration[1] = 10;
    // The 400 wood pay for two creations at 100 each and one upgrade at 200, and the 4 gems are
    // for the instant upgrade of the other tavern.
    ASSERT_NO_FATAL_FAILURE(CreateAndFinishWith(400, 4));
    ASSERT_TRUE(controller.Create(other, "TAVERN"));
    ASSERT_TRUE(StockIs({{"builder", 0}}));
    ASSERT_TRUE(IsRisingFrom(other, -1));
    // Created at 10, so it is due at 20 and hands its builder back for the next construction.
    ASSERT_TRUE(FinishAt(20, other));
    ASSERT_TRUE(StockIs({{"builder", 1}}));
    ASSERT_TRUE(StandsAt(other, 0));

    ASSERT_TRUE(controller.Build(id, 1));
    ASSERT_TRUE(StockIs({{"builder", 0}}));
    ASSERT_TRUE(IsRisingFrom(id, 0));
    // Upgrading one tavern instantly must not finish the other or release its builder.
    ASSERT_TRUE(controller.BuildInstantly(other, 1));
    ASSERT_TRUE(StockIs({{"builder", 0}}));
    ASSERT_TRUE(IsRisingFrom(id, 0));
    ASSERT_TRUE(StandsAt(other, 1));
}

/// Operations that cost nothing still need their builder.
class FreeScenarios : public WorkerScenarios
{
protected:
    // Passed as the last argument of an operation, where it switches off the payment in wood and
    // gems.
    static constexpr bool withoutSpending = false;

    FreeScenarios() { SetStock(untouched); }

    void CreateInstantly()
    {
        ASSERT_TRUE(controller.CreateInstantly(id, "TAVERN", withoutSpending));
        ASSERT_TRUE(StockIs(untouched));
    }

    // The builder is part of it, so a comparison with this stock also shows that he is back.
    const Amounts untouched = {{"wood", 300}, {"gems", 2}, {"builder", 1}};
};

TEST_F(FreeScenarios, testFreeCreate)
{
    ASSERT_TRUE(controller.Create(id, "TAVERN", withoutSpending));
    // The wood is spared, but the builder is away until the finish.
    ASSERT_TRUE(StockIs({{"wood", 300}, {"builder", 0}}));
    ASSERT_TRUE(FinishAt(10, id));
    ASSERT_TRUE(StockIs(untouched));
}

TEST_F(FreeScenarios, testFreeCreateInstantly)
{
    CreateInstantly();
}

TEST_F(FreeScenarios, testFreeBuild)
{
    ASSERT_NO_FATAL_FAILURE(CreateInstantly());
    ASSERT_TRUE(controller.Build(id, 1, withoutSpending));
    ASSERT_TRUE(StockIs({{"wood", 300}, {"gems", 2}, {"builder", 0}}));
    // The tavern was created instantly at time 0, so the 20 seconds of level 1 start there.
    ASSERT_TRUE(FinishAt(20, id));
    ASSERT_TRUE(StockIs(untouched));
}

TEST_F(FreeScenarios, testFreeBuildInstantly)
{
    ASSERT_NO_FATAL_FAILURE(CreateInstantly());
    ASSERT_TRUE(controller.BuildInstantly(id, 1, withoutSpending));
    ASSERT_TRUE(StockIs(untouched));
}

TEST_F(FreeScenarios, testFreeFinishInstantly)
{
    ASSERT_NO_FATAL_FAILURE(CreateInstantly());
    // This construction is paid for, and the wood falls from 300 to 100. Only the finish is free.
    ASSERT_TRUE(controller.Build(id, 1));
    ASSERT_TRUE(StockIs({{"wood", 100}, {"gems", 2}, {"builder", 0}}));
    controller.UpdateTime(10);
    // The 10 seconds left would cost 1 gem, yet both gems remain and the builder returns.
    ASSERT_TRUE(controller.FinishBuildInstantly(id, withoutSpending));
    ASSERT_TRUE(StockIs({{"wood", 100}, {"gems", 2}, {"builder", 1}}));
}
} // namespace
} // namespace Quendel
