/*
 * Builds a stat widget from markup, feeds it hand-made providers, and compares the text, sizes and
 * events that come out. Make starts the menu and hands back the widget; Says and Subjects supply
 * lines with fixed amounts. The `told` lists gather events in order, so a missing or doubled call
 * shows as a wrong sequence.
 */
#include "screens/stat-lines/StatWidgets.h"

#include "screens/stat-lines/SubjectWidgets.h"
#include "ui/TestMenus.h"

namespace Quendel
{
namespace
{
using enum eStatType;

struct Line : StatProvider
{
    Line(eStatType type, std::string amount, std::string next) : type(type), amount(amount), next(next) {}

    std::string GetIconPath() const override { return "icon_energy"; }
    std::string GetName() const override { return std::string(NameOf(type)); }
    std::string GetAmount() const override { return amount; }
    std::string GetNextAmount() const override { return next; }
    eStatType GetStatType() const override { return type; }

    eStatType type;
    std::string amount;
    std::string next;
};

std::shared_ptr<StatProvider> Says(eStatType type, const std::string& amount, const std::string& next = "")
{
    return std::make_shared<Line>(type, amount, next);
}

StatProviders Subjects()
{
    return {Says(Techs, "2"), Says(Science, "1,000"), Says(Arts, "5"), Says(Letters, "3"), Says(Socials, "4"),
        Says(Sports, "6")};
}

struct StatWidgetsTest : TestMenus
{
    template <class T>
    T& Make(const std::string& element = "<" + std::string(TypeName<T>()) + "/>")
    {
        Start("", "<Column>" + element + "</Column>");
        return The<T>();
    }
};

TEST_F(StatWidgetsTest, APanelShowsItsFirstThreeLinesAndNothingOfTheOnesBefore)
{
    auto& panel = Make<StatsDisplayerWidget>();
    // SetData on the panel just stores the lines; Refresh puts them on screen, so both come before
    // the text is read.
    const auto show = [&](StatProviders lines) {
        panel.SetData(std::move(lines));
        panel.Refresh();
        return player.TextOf("StatsDisplayerWidget");
    };
    EXPECT_EQ(show(Subjects()), "Techs 2 Science 1,000 Arts 5");
    // Two lines after three: the third widget must give up its old "Arts 5".
    EXPECT_EQ(show({Says(Energy, "", "+5"), Says(Vault, "9", "+1")}), "Energy +5 Vault 9 +1");
    panel.Empty();
    EXPECT_EQ(player.TextOf("StatsDisplayerWidget"), "Energy - Vault -");
}

TEST_F(StatWidgetsTest, ALineWithItsOwnRectangleIsWiderForTheVault)
{
    auto& line =
        Make<StatElementWidget>(R"(<StatElementWidget id="statElementWidget" rectTransform="statElementWidget"/>)");
    // `rectTransform` names the line's own id, so SetData resizes the line itself, with no Refresh
    // needed.
    line.SetData(Says(Vault, "1"));
    EXPECT_EQ(line.rect.Size().x, 675);
    line.SetData(Says(Energy, "1"));
    EXPECT_EQ(line.rect.Size().x, 356);
}

TEST_F(StatWidgetsTest, TheLitSubjectTellsItsAmountOnce)
{
    auto& panel = Make<TeacherFilteredStatsPanelWidget>();
    std::vector<int> told;
    panel.onFiltered.Call(&panel, [&](int amount) { told.push_back(amount); });
    panel.SetData(Subjects(), Techs);
    // The second call replaces Techs as the main subject, so Unknown below lights Letters with its
    // 3.
    panel.SetData(Subjects(), Letters);
    panel.Refresh(Unknown);
    EXPECT_EQ(player.TextOf("HighlightGroup"), "3");
    panel.Refresh(Science);
    EXPECT_EQ(player.TextOf("HighlightGroup"), "1,000");
    panel.ClearFilters();
    EXPECT_FALSE(player.Find("HighlightGroup"));
    // The text "1,000" arrives as the number 1000; SetData and ClearFilters add no entry.
    EXPECT_EQ(told, (std::vector{3, 1000}));
}

TEST_F(StatWidgetsTest, ASecondTouchOnASubjectLetsItGo)
{
    auto& bar = Make<SubjectFilterWidget>();
    std::vector<eStatType> told;
    bar.onSubjectFilterElementSelected.Call(&bar, [&](eStatType type) { told.push_back(type); });
    for (const char* tab : {"Filter_arts", "Filter_techs", "Filter_techs"})
        player.Tap(tab);
    EXPECT_FALSE(player.Find("HighlightedGroup"));
    bar.SelectFilter(Sports);
    // Passed over, since Sports is picked already; a tap here would let it go and tell Unknown.
    bar.SelectFilter(Sports);
    EXPECT_TRUE(player.Find("Filter_sports/HighlightedGroup"));
    bar.ClearFilters();
    EXPECT_FALSE(player.Find("HighlightedGroup"));
    // ClearFilters dropped the pick without telling, so this tap picks Sports afresh.
    player.Tap("Filter_sports");
    EXPECT_EQ(told, (std::vector{Arts, Techs, Unknown, Sports, Sports}));
}

TEST_F(StatWidgetsTest, TheSixSubjectsStandInTheirOwnOrder)
{
    StatProviders lines = Subjects();
    // No subject, so its 99 must not appear.
    lines.push_back(Says(Motivation, "99"));
    Make<SimpleAcademicStatsDisplayerWidget>().SetStats(lines);
    EXPECT_EQ(player.TextOf("SimpleAcademicStatsDisplayerWidget"),
        "Tech 2 Science 1,000 Arts 5 Letters 3 Business 4 Sport 6");
}
} // namespace
} // namespace Quendel
