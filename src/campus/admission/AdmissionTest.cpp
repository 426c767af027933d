/*
 * Checks the admission rule on its own, with plain numbers and no services, one row for each case.
 */
#include "campus/admission/Admission.h"

#include <gtest/gtest.h>

namespace Quendel
{
namespace
{
TEST(Admission, StudentsApplyAsFarAsTheCampussPrestigeExceedsTheirOwn)
{
    const struct
    {
        float campus;
        int student, seats, enrolled, applications, admissions;
    } cases[] = {
        {300, 100, 100, 40, 200, 60},
        {125, 100, 100, 40, 25, 25},
        {100, 100, 100, 40, 0, 0},
        {50, 100, 100, 40, 0, 0},
        {2e9f, 1, 100, 0, 1000, 100},
        {300, 100, 100, 110, 200, -10},
        {0, 0, 12, 2, 1000, 10},
        {300, 0, 0, 0, 0, 0},
    };
    // The index after each check tells which row failed, counted from 0. Row 5 has more students
    // than seats: 100 - 110 gives -10 admissions, though 200 apply.
    for (const auto& one : cases)
    {
        const Admissions result = CalculateAdmissions(one.campus, one.student, one.seats, one.enrolled);
        EXPECT_EQ(result.applications, one.applications) << &one - cases;
        EXPECT_EQ(result.admissions, one.admissions) << &one - cases;
    }
}
} // namespace
} // namespace Quendel
