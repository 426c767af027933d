#include "engine/data/Color.h"
#include "engine/data/Json.h"
#include "engine/data/OrderedMap.h"
#include "engine/objects/Observable.h"

#include <gtest/gtest.h>

namespace Quendel
{
namespace
{
enum class Meal
{
    Soup,
    Cake,
};

std::vector<std::string_view> Names(Meal)
{
    return {"soup", "cake"};
}

struct Guest : Referable
{
    std::string name;
    int age = 7;

    void Describe(Fields& fields) { fields("name", name)("age", age); }
};

struct Party
{
    float hour = 0;
    Observable<int> cakes;
    vec3 place{0};
    Color color;
    std::vector<int> scores;
    std::vector<int> history;
    OrderedMap<Meal, double> prices;
    OrderedMap<int, std::shared_ptr<Guest>> seats;
    std::optional<int64_t> ends;

    void Describe(Fields& fields)
    {
        fields("hour", hour)("cakes", cakes)("place", place)("color", color)("scores", scores);
        fields.Append("history", history)("prices", prices)("seats", seats)("ends", ends);
    }
};
} // namespace

TEST(JsonTest, WhatIsReadIsWrittenAgainInTheSameOrder)
{
    const std::string text = R"({"hour":0.1,"cakes":2,"place":{"x":1.0,"y":2.0,"z":3.5},"color":"#22304A80",)"
                             R"("scores":[3,1],"history":[],"prices":{"cake":2.5,"soup":1.0},)"
                             R"("seats":{"9":{"name":"Zoë","age":8},"2":null},"ends":9007199254740993})";
    Party party;
    FromJson(text, party);
    EXPECT_EQ(ToJson(party), text);
}

TEST(JsonTest, AConstantInMemoryThatIsReadOnlyCanBeWritten)
{
    enum Table
    {
        Window = 3,
    };
    struct Order
    {
        Meal meal = Meal::Cake;
        Table table = Window;
        Color napkin{1, 1, 1, 1};

        void Describe(Fields& fields) { fields("meal", meal)("table", table)("napkin", napkin); }
    };
    static constexpr Order order;
    EXPECT_TRUE(ToJson(order).starts_with(R"({"meal":"cake","table":3,"napkin":"#FFFFFF)"));
}

TEST(JsonTest, FillingKeepsWhatIsNotMentionedAndTellsWatchers)
{
    Party party;
    FromJson(R"({"hour": 5, "scores": [1], "history": [1], "prices": {"cake": 2}, "ends": 1})", party);
    Guest watcher;
    std::vector<int> seen;
    party.cakes.Watch(&watcher, [&](int cakes) { seen.push_back(cakes); });

    FromJson(R"({"CAKES": "4", "scores": [2.0], "history": [2], "prices": {"soup": 1}, "ends": null, "x": 1})", party);
    EXPECT_EQ(party.hour, 5);
    EXPECT_EQ(seen, (std::vector{0, 4}));
    EXPECT_EQ(party.scores, std::vector{2});
    EXPECT_EQ(party.history, (std::vector{1, 2}));
    EXPECT_EQ(party.prices.size(), 2u);
    EXPECT_FALSE(party.ends);
}

TEST(JsonTest, AnErrorSaysWhere)
{
    const std::pair<std::string, std::string> cases[] = {
        {R"({"seats": {"1": {"age": 1.5}}})", "seats.1.age should be a whole number"},
        {R"({"scores": [1, 4000000000]})", "scores[1] is too large"},
        {R"({"prices": {"tea": 1}})", "prices should be one of: soup cake"},
        {R"({"hour": null})", "hour should be a number"},
        {R"({"scores": 1})", "scores should be a list"},
        {"[]", "the JSON should be an object"},
        {R"({"hour": 1)", "unexpected end of input"},
        {std::string(100'000, '['), "nested too deeply"},
    };
    for (const auto& [text, problem] : cases)
        try
        {
            Party party;
            FromJson(text, party);
            ADD_FAILURE() << "no error: " << problem;
        }
        catch (const JsonError& error)
        {
            EXPECT_NE(std::string(error.what()).find(problem), std::string::npos) << error.what();
        }
}
} // namespace Quendel
