#include "runtime/Runtime.h"

#include <gtest/gtest.h>

Class::List knownClasses();
Class::List testClasses();

// Each test is a turn: what it let go of is freed before the next one begins.
struct EndTurns : testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override
    {
        turn([] {});
    }
};

int main(int count, char** arguments)
{
    testing::InitGoogleTest(&count, arguments);
    Class::know(knownClasses());
    Class::know(testClasses());
    testing::UnitTest::GetInstance()->listeners().Append(new EndTurns);
    return RUN_ALL_TESTS();
}
