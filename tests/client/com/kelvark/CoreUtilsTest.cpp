/*
 * Checks text helpers, object creation from a class value, repeated appending to a list, and a
 * dictionary that takes member names as plain keys. The tests share no state.
 */
#include "com/kelvark/CoreUtils.h"

#include "com/kelvark/StringDictionary.h"
#include "common/geom/Dimension.h"
#include "tests/Test.h"

TEST(CoreUtils, TextsThatMayBeMissing)
{
    for (auto blank : {Text(), Text(""), Text(" \t\r\n")})
        EXPECT_TRUE(isBlank(blank));
    EXPECT_TRUE(isNotBlank(" a "));
    EXPECT_EQ(trimString("\n a b\t"), "a b");
    // One colon counts as both the start and the end, so the two matches may overlap.
    EXPECT_TRUE(startsAndEndsWith(":", ":", ":"));
    EXPECT_FALSE(startsWith(nullptr, "a"));
}

TEST(CoreUtils, MakesObjectsOfAClassThatItIsHanded)
{
    Value type = Ref(const_cast<Class*>(&Dimension::record()));
    EXPECT_EQ(CoreUtils::newClassInstance(type, arrayOf(3, 4)).as<Dimension>()->height, 4);
    EXPECT_EQ(CoreUtils::newClassInstance(type).as<Dimension>()->height, 0);
    EXPECT_THROW(CoreUtils::newClassInstance(type, CoreUtils::createArray(11)), Error);
    EXPECT_THROW(CoreUtils::newClassInstance("Dimension"), TypeError);
}

TEST(CoreUtils, AppendsAValueManyTimes)
{
    auto list = make<List<int>>();
    EXPECT_EQ(CoreUtils::pushElements(list, 7, 3), list);
    // The refusal has to come before the first append, as the list must still hold just the three
    // sevens.
    EXPECT_THROW(CoreUtils::pushElements(list, 7, 2'000'000'000), RangeError);
    EXPECT_EQ(list->items(), std::vector({7, 7, 7}));
}

TEST(StringDictionary, TakesAnyNameAsAMember)
{
    auto fields = make<StringDictionary>();
    // The key is spelled like a method, yet it must be stored and read back as ordinary data.
    fields->setReflectedProperty("setValue", 5);
    EXPECT_EQ(fields->getReflectedProperty("setValue"), Value(5));
    EXPECT_TRUE(fields->getReflectedProperty("missing").isUndefined());
}
