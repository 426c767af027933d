#include "game-data/DataWarehouse.h"

#include "engine/TestEngine.h"

namespace Quendel
{
namespace
{
struct Link
{
    std::string name;
    std::string needs;
    bool isLinked = false;
};

/// A link holds once the one that it needs does.
struct Chain : DataWarehouse<Link>
{
    void Add(const std::string& name, const std::string& needs = "")
    {
        Register(name, std::make_shared<Link>(name, needs));
    }

    bool ResolveReferences(Link& link) override
    {
        const auto needed = Find(link.needs);
        return link.isLinked = link.needs.empty() || (needed && needed->isLinked);
    }

    TestLog log;
};

std::string NamesOf(const auto& links)
{
    std::string names;
    for (const auto& link : links)
        names += link->name;
    return names;
}

TEST(DataWarehouse, ATakenIdKeepsItsFirstObject)
{
    Chain chain;
    chain.Add("a", "first");
    chain.Add("a", "second");
    chain.Unregister("b");

    EXPECT_EQ(chain.Find("a")->needs, "first");
    EXPECT_EQ(NamesOf(chain.FailedElements()), "a");
    const std::string name = "Quendel::(anonymous namespace)::Chain";
    EXPECT_TRUE(chain.log.Has("#Warehouse# Model element with id a is already in warehouse " + name));
    EXPECT_TRUE(chain.log.Has("#Warehouse# Model elemen with id b is not registered in the warehouse " + name));
}

TEST(DataWarehouse, NewcomersTakeThePlaceThatWasFreedLast)
{
    Chain chain;
    for (const char* name : {"d", "c", "b", "a"})
        chain.Add(name);
    chain.Unregister("d");
    chain.Unregister("b");
    EXPECT_EQ(NamesOf(chain.FailedElements()), "ca");
    for (const char* name : {"x", "y", "z"})
        chain.Add(name);

    EXPECT_EQ(NamesOf(chain.All()), "ycxaz");
    EXPECT_EQ(NamesOf(chain.Find([](const Link& link) { return link.name > "c"; })), "yxz");
    EXPECT_FALSE(chain.Find("d"));
}

TEST(DataWarehouse, ResolvingMakesTwoPassesAndKeepsTheRestPendingInOrder)
{
    for (const auto resolve : {&Chain::ResolvePending, &Chain::ResolveAllReferences})
    {
        Chain chain;
        chain.Add("a", "b");
        chain.Add("x", "missing");
        chain.Add("b", "c");
        chain.Add("c");
        EXPECT_FALSE((chain.*resolve)());
        EXPECT_EQ(NamesOf(chain.FailedElements()), "ax");

        chain.RegisterAndResolve("missing", std::make_shared<Link>());
        EXPECT_EQ(NamesOf(chain.FailedElements()), "");
    }
}

TEST(DataWarehouse, AnObjectThatNoLongerLinksIsPendingAgain)
{
    Chain chain;
    chain.Add("b");
    chain.Add("a", "b");
    ASSERT_TRUE(chain.ResolveFailed());
    chain.Unregister("b");

    EXPECT_FALSE(chain.Resolve("a"));
    EXPECT_FALSE(chain.Resolve("a"));
    EXPECT_EQ(NamesOf(chain.FailedElements()), "a");
}
} // namespace
} // namespace Quendel
