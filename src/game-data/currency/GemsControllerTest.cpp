#include "game-data/currency/GemsController.h"

#include "engine/network/TestWebServer.h"
#include "game-server/TestServer.h"

namespace Quendel
{
namespace
{
class GemsTest : public testing::Test, public Referable
{
protected:
    GemsTest()
    {
        gems = engine.services.Create<GemsController>();
        gems->onGemsSpent.Call(this, &GemsTest::OnGemsSpent);
        gems->onGemsSpentError.Call(this, &GemsTest::OnGemsSpentError);
        server.LogIn();
        atFirst = gems->GetPremiumAmount();
    }

    void OnGemsSpent(int delta, int total, const std::string& type)
    {
        heard += "spent " + std::to_string(delta) + " " + type + ", " + std::to_string(atFirst - total) + " gone;";
    }
    void OnGemsSpentError(int total, const std::string&)
    {
        heard += "failed, " + std::to_string(atFirst - total) + " gone;";
    }

    TestEngine engine;
    TestServer server{engine};
    std::unique_ptr<GemsController> gems;
    int atFirst = 0;
    std::string heard;
};

TEST_F(GemsTest, TheCountChangesWithEachReplyAndOnlyThen)
{
    ASSERT_GE(atFirst, 5);
    EXPECT_TRUE(gems->CanAffordPremiumPrice(atFirst));
    EXPECT_FALSE(gems->CanAffordPremiumPrice(atFirst + 1));

    for (const int amount : {2, atFirst, 3})
        gems->SpendPremiumCurrency(amount);
    EXPECT_EQ(gems->GetPremiumAmount(), atFirst);
    engine.frames.Play(1);
    EXPECT_EQ(heard, "spent 2 gems, 2 gone;failed, 2 gone;spent 3 gems, 5 gone;");
}

TEST_F(GemsTest, WithoutTheServerNothingIsSpent)
{
    server.Stop();
    gems->SpendPremiumCurrency(1);
    engine.frames.Play(1);
    EXPECT_EQ(heard, "failed, 0 gone;");
    EXPECT_TRUE(engine.log.Has("Currency premium resource provider response failed"));
}

TEST_F(GemsTest, WhatWasChargedWithoutAReplyIsNotChargedAgain)
{
    auto& settings = engine.settings.Get<CoreServerSettings>();
    const std::string address = settings.BaseAddress();
    const TestWebServer losesReplies([port = std::stoi(address.substr(address.rfind(':') + 1))](const auto& request) {
        TestConnection::Exchange(port, request);
        return std::string();
    });
    const auto spendTwo = [&] {
        gems->SpendPremiumCurrency(2);
        engine.frames.Play(1);
    };

    settings.UseServer(losesReplies.url);
    spendTwo();
    EXPECT_TRUE(gems->IsUnanswered());
    settings.UseServer(address);
    spendTwo();
    spendTwo();
    EXPECT_EQ(heard, "failed, 0 gone;spent 2 gems, 2 gone;spent 2 gems, 4 gone;");
}
} // namespace
} // namespace Quendel
