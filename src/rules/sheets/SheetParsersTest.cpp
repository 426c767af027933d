/*
 * Tests both converters from the service's reply to the finished JSON or the error message. Feed
 * builds a reply from short lines of text, Publish stores it where SheetSource looks for files,
 * and Gacha or Generic runs a converter on it. The last test swaps the folder for a local web
 * server, to check the requests themselves. Error tests compare the start of the message, since
 * that is where the sheet, row and column are named.
 */
#include "rules/sheets/GachaParser.h"
#include "rules/sheets/GenericParser.h"

#include "engine/TestEngine.h"
#include "engine/network/TestWebServer.h"
#include "engine/platform/Settings.h"
#include "rules/gacha/GachaController.h"

#include <gmock/gmock.h>

namespace Quendel
{
namespace
{
using testing::HasSubstr;
using testing::StartsWith;
using testing::ThrowsMessage;

/// The service's reply for these lines, of which the first holds the headers. "|" parts the cells.
std::string Feed(const std::vector<std::string>& lines)
{
    const std::vector<std::string> headers = Split(lines.front(), '|');
    JsonValue::List entries;
    for (size_t line = 1; line < lines.size(); ++line)
    {
        JsonValue entry;
        // A member without the "gsx" mark, which SheetRow has to skip; if it didn't, the expected
        // objects would gain a column.
        entry["title"]["$t"] = "what the service says of the row";
        const std::vector<std::string> cells = Split(lines[line], '|');
        // A line may have fewer cells than there are headers, and the entry then lacks those
        // columns altogether, which is how the tests get a missing column. A line with too many
        // cells makes at() throw.
        for (size_t i = 0; i < cells.size(); ++i)
            entry["gsx$" + headers.at(i)]["$t"] = cells[i];
        entries.push_back(entry);
    }
    JsonValue reply;
    reply["feed"]["entry"] = entries;
    return reply.Dump();
}

// Gives each test its own engine, folder and sheet source. The order of the members matters: the
// endpoint refers into the engine's settings and the source is created by its services, so the
// engine has to be built first.
class SheetParsersTest : public testing::Test
{
protected:
    SheetParsersTest() { endpoint = engine.folder.path; }

    void Publish(int sheet, const std::string& reply)
    {
        engine.files.WriteSaved("feeds/list/book/" + std::to_string(sheet) + "/public/values", reply);
    }
    std::string Gacha() { return GachaParser::ParseExcelToJsonString(*source, "book"); }
    std::string Generic() { return GenericParser::ParseSheetToString(*source, "book", 1); }

    TestEngine engine;
    // A reference, so that a test can change the address after the source has been created; the
    // source reads it anew at each fetch.
    std::string& endpoint = engine.settings.Get<SheetSettings>().endpoint;
    std::unique_ptr<SheetSource> source = engine.services.Create<SheetSource>();
    // There is no probability2 column, so the second prize line has to fall back to 1, and prize4
    // stands behind a prize3 that can say "empty".
    const std::string chestHeaders = "name|weight|forcetotal|forcetotalcolumns|roulettename|"
                                     "prize1|qty1|forceqty1|hightlight1|probability1|prize2|qty2|forceqty2|hightlight2|"
                                     "prize3|prize4";
};

TEST_F(SheetParsersTest, TwoFilesBecomeAGachaThatLaunches)
{
    Publish(2, Feed({"category|type|json", "coins|money|", "cards|card|$ace", "coins|gems|"}));
    // The first chest covers the lenient readings: "3 times" weighs 3, the blank probability1
    // counts as 1, and "empty" in prize3 hides the "cards" after it. The second has texts without
    // a leading number, "none" and "x", which become 0.
    Publish(1,
        Feed({chestHeaders, "big|3 times|9|1, 2|daily|coins|1|1-8|Yes||cards|1|1|yes|empty|cards",
            "never|none|||daily|cards|x|2|No|0.25|empty"}));

    const std::string definition = Gacha();
    // Parsing the expected text and dumping it again evens out the spacing, so that the two
    // strings can be compared. "$ace" is expected as "_ace" because the source blanks each "$".
    EXPECT_EQ(definition,
        JsonValue::Parse(R"({
        "categories": {"coins": [{"type": "money", "json": ""}, {"type": "gems", "json": ""}],
                       "cards": [{"type": "card", "json": "_ace"}]},
        "gachas": {"daily": [
            {"id": "big", "weight": 3, "force_total": 9, "force_total_columns": [1, 2], "prizes": [
                {"category": "coins", "qty": 1, "force_qty": "1-8", "probability": 1.0, "hightlight": true},
                {"category": "cards", "qty": 1, "force_qty": "1", "probability": 1.0, "hightlight": false}]},
            {"id": "never", "weight": 0, "force_total": 0, "force_total_columns": [null], "prizes": [
                {"category": "cards", "qty": 0, "force_qty": "2", "probability": 0.25, "hightlight": false}]}]}})")
            .Dump());

    // The definition also has to work in the controller. The launch should give the two prizes of
    // "big", whose values add up to its forcetotal of 9; "never" has a weight of 0.
    Random random(1);
    GachaRules::GachaController gacha(random);
    gacha.SetDefinition(definition);
    std::vector<GachaRules::PrizeResult> prizes;
    FromJson(gacha.Launch("daily").value(), prizes);
    ASSERT_EQ(prizes.size(), 2u);
    EXPECT_EQ(prizes[0].value + prizes[1].value, 9);
}

TEST_F(SheetParsersTest, ABrokenGachaSheetNamesSheetRowAndColumn)
{
    // An intact row comes first, so the broken one is row 3 and the test shows that rows are
    // counted and not merely named as the first.
    const std::string good = "a|1|0||daily|empty";
    // The first row stops after qty1, so forceqty1 is missing. The second has a decimal comma,
    // which must be refused rather than read as 0.
    const std::pair<std::string, std::string> cases[] = {
        {"b|1|0||daily|coins|1", R"(sheet 1 of "book", row 3, column "forceqty1": the column is missing)"},
        {"b|1|0||daily|coins|1|1|No|0,5", R"(sheet 1 of "book", row 3, column "probability1": "0,5" should be)"}};
    Publish(2, Feed({"category|type|json", "coins|money|"}));
    for (const auto& [row, message] : cases)
    {
        Publish(1, Feed({chestHeaders, good, row}));
        EXPECT_THAT([&] { Gacha(); }, ThrowsMessage<SheetError>(StartsWith(message)));
    }
    // Here the header itself is wrong, "kind" for "type", and the error appears at the first row
    // that is read, row 2.
    Publish(2, Feed({"category|kind|json", "coins|money|"}));
    EXPECT_THAT([&] { Gacha(); }, ThrowsMessage<SheetError>(StartsWith(R"(sheet 2 of "book", row 2, column "type")")));
}

TEST_F(SheetParsersTest, AHeaderSaysHowItsCellsAreRead)
{
    const struct
    {
        std::string header;
        std::string cell;
        std::string json; // empty if the cell is left out
    } cases[] = {{"x", "5$ façade", R"("5_ fa_ade")"}, {"int-x", " -12.9kg", "-12"}, {"int-x", "many", "null"},
        {"float-x", "0.25", "0.25"}, {"float-x", "nan", "null"}, {"bool-x", "TRUE", "true"},
        {"bool-x", "Verdadero", "true"}, {"bool-x", "si", "true"}, {"bool-x", "SÍ", "true"}, {"bool-x", "yes", "false"},
        {"list-x", "a, b ,", R"(["a","b",""])"}, {"list-x", "", ""}, {"listint-x", "1, 2,z", "[1,2,null]"},
        {"listfloat-x", "0.5, 1.5", "[0.5,1.5]"}, {"matrixfloat-x", "[1,2.5],[3,4]", "[[1.0,2.5],[3.0,4.0]]"},
        {"calc-x", "book, 2", R"({"inner":{"name":"inner"}})"}, {"date-x-ignorefield", "soon", ""}};
    // This is the sheet that the calc-x case leads to; the other cases don't touch it.
    Publish(2, Feed({"name", "inner"}));
    for (const auto& [header, cell, json] : cases)
    {
        // The key-id column fixes the key of the row, so the expected results differ in "x" alone.
        Publish(1, Feed({"key-id|" + header, "row|" + cell}));
        EXPECT_EQ(Generic(), R"({"row":{"id":"row")" + (json.empty() ? "" : R"(,"x":)" + json) + "}}") << header;
    }
}

TEST_F(SheetParsersTest, DatesAreInTheMachinesTimeZoneWithTheDayFirst)
{
    const char* zoneBefore = getenv("TZ");
    // Copied at once, because setenv may change the text that getenv pointed to. The pointer
    // itself serves later only to tell whether the variable was set.
    const std::string before = zoneBefore ? zoneBefore : "";
    Publish(1, Feed({"date-start", "05/03/2021 14:30:00"}));
    setenv("TZ", "UTC0", 1);
    EXPECT_EQ(Generic(), R"({"05/03/2021 14:30:00":{"start":1614954600}})");
    // "CET-1" is one hour ahead of UTC, so the same clock time comes 3600 seconds earlier:
    // 1614954600 becomes 1614951000.
    setenv("TZ", "CET-1", 1);
    EXPECT_THAT(Generic(), HasSubstr("1614951000"));
    // The time zone belongs to the whole process, so it is put back for the tests that follow.
    zoneBefore ? setenv("TZ", before.c_str(), 1) : unsetenv("TZ");
    tzset();
}

TEST_F(SheetParsersTest, ARowsKeyIsItsKeyColumnOrElseItsFirstText)
{
    // Row by row: a key column wins though it stands last; a blank first text passes the key on to
    // "b"; the two rows keyed "a" leave just the later one, without the earlier one's "second";
    // and a row without text gets an empty key.
    Publish(1, Feed({"int-n|first|second|key-id", "1|a|b|k", "2||b", "3|a|b", "4|a", "5"}));
    EXPECT_EQ(Generic(),
        R"({"k":{"n":1,"first":"a","second":"b","id":"k"},"b":{"n":2,"first":"","second":"b"},)"
        R"("a":{"n":4,"first":"a"},"":{"n":5}})");
}

TEST_F(SheetParsersTest, ABrokenSheetSaysWhereAndNeverReadsInCircles)
{
    const std::string sheet = R"(sheet 1 of "book")";
    // The first date is too short for the fixed positions, and the second has 25 for a month. In
    // the circle from sheet 1 to sheet 2 and back, the message must name both cells, the outer one
    // first.
    const std::pair<std::string, std::string> cases[] = {
        {Feed({"date-x", "5/3/2021"}), sheet + R"(, row 2, column "date-x": "5/3/2021" should be a date)"},
        {Feed({"date-x", "03/25/2021 14:30:00"}), sheet + R"(, row 2, column "date-x")"},
        {Feed({"calc-x", "book,2/../3"}), sheet + R"(, row 2, column "calc-x": "book,2/../3" should be)"},
        {Feed({"calc-x", "book,2"}),
            sheet + R"(, row 2, column "calc-x": sheet 2 of "book", row 2, column "calc-back": "book,1" names)"},
        {Feed({"calc-x", "book,9"}), sheet + R"(, row 2, column "calc-x": sheet 9 of "book" cannot be read)"},
        {R"({"feed": {"entry": [{"gsx$x": 5}]}})", sheet + R"(, row 2, column "x": the cell has no text)"},
        {R"({"error": "private"})", sheet + " cannot be read"}, {"<html>", sheet + " cannot be read"}};
    // Sheet 2 leads back to sheet 1, which closes the circle for the "book,2" case.
    Publish(2, Feed({"calc-back", "book,1"}));
    for (const auto& [reply, message] : cases)
    {
        Publish(1, reply);
        EXPECT_THAT([&] { Generic(); }, ThrowsMessage<SheetError>(StartsWith(message)));
    }
}

TEST_F(SheetParsersTest, OverTheWebACellCannotChangeThePathAndARefusalIsAnError)
{
    // The answers are used up in order: sheet 1, then the sheet its calc-x cell names, and at last
    // a 404 for the second conversion. The reply without entries must become an empty object and
    // not an error.
    TestWebServer server(TestWebServer::InTurn({TestWebServer::Answer(Feed({"key-id|calc-x", "a|../admin?x=,2"})),
        TestWebServer::Answer(R"({"feed": {}})"), TestWebServer::Answer("", 404)}));
    endpoint = server.url;

    EXPECT_EQ(Generic(), R"({"a":{"id":"a","x":{}}})");
    // The second request has to equal the first but for the sheet's part of the path. The id
    // "../admin?x=" stays a single step, with its dots, slash, question mark and equals sign
    // escaped.
    EXPECT_THAT(server.Requests(),
        testing::ElementsAre(StartsWith("GET /feeds/list/book/1/public/values?alt=json "),
            testing::StrCaseEq(Replace(server.Requests().at(0), "book/1", "%2E%2E%2Fadmin%3Fx%3D/2"))));
    EXPECT_THAT([&] { Generic(); }, ThrowsMessage<SheetError>(HasSubstr("cannot be read: HTTP status 404")));
}
} // namespace
} // namespace Quendel
