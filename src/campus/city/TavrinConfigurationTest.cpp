/*
 * Checks that the tokens are parsed out of their text, looked up in lower case, and refused when
 * the text is broken.
 */
#include "campus/city/TavrinConfiguration.h"

#include "campus/stats/StatType.h"

#include <gtest/gtest.h>

namespace Quendel
{
TEST(TavrinConfigurationTest, TheTokensOfADismissalAreATextInsideTheRow)
{
    TavrinConfigurationStaticModel row;
    FromJson(R"({"fire_teacher_tokens": "{\"genius\": 20, \"Eminence\": 8}"})", row);
    EXPECT_EQ(row.GetFireTeacherTokens(eRarityType::Genius), 20);
    // The lookup asks for "eminence", which the text lacks.
    EXPECT_EQ(row.GetFireTeacherTokens(eRarityType::Eminence), 0);
    EXPECT_THROW(FromJson(R"({"fire_teacher_tokens": "{genius"})", row), JsonError);
}
} // namespace Quendel
