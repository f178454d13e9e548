/*
 * Checks the insertion-ordered map and the two set types: how keys are compared, how lists are
 * kept under a key, and which returned collections are live. The last test dispatches the restart
 * signal and shows that only collections that called clearOnApplicationRestart are emptied by it.
 */
#include "common/ApplicationRestartSignal.h"
#include "common/utils/HashMap.h"
#include "common/utils/HashSet.h"
#include "common/utils/HashSet2.h"
#include "common/utils/Pair.h"
#include "platform/clock/manual/ManualClock.h"
#include "tests/Test.h"

// Puts a space after every item, the last included, which is why the expected texts end in one.
static std::string joined(Ref<Array> list)
{
    std::string text;
    for (Value item : list)
        text += item.toText().str() + " ";
    return text;
}

TEST(HashMap, KeepsItsKeysInTheOrderInWhichTheyCame)
{
    auto map = make<HashMap>();
    // Putting "a" a second time replaces its value but keeps its first position.
    for (auto [key, value] : {std::pair{"a", 1}, {"b", 2}, {"a", 3}, {"c", 4}})
        map->put(key, value);
    EXPECT_EQ(joined(map->keys()), "a b c ");
    EXPECT_EQ(joined(map->values()), "3 2 4 ");
    EXPECT_EQ(map->remove("a"), Value(3));
    EXPECT_EQ(map->remove("a", "none"), Value("none"));
    // Having been removed, "a" now joins at the end. Clearing the list from keys() must leave the
    // map untouched.
    map->put("a", nullptr);
    map->keys()->clear();
    EXPECT_EQ(joined(make<HashMap>(map)->keys()), "b c a ");
    EXPECT_EQ(map->getValue("a", 7), Value(nullptr)) << "a stored null is found";
    EXPECT_TRUE(map->containsKey("a") && map->missingKey("z") && map->containsValue(4));

    // Numbers and texts are compared by value, objects by identity.
    auto one = make<Pair>(1, 1);
    // 5 and 5.0 share one entry and count to 2, while "5" and each of the two equal pairs get
    // their own. A key not yet present starts from 0.
    for (Value key : {Value(5), Value(5.0), Value("5"), Value(one), Value(make<Pair>(1, 1))})
        map->increment(key);
    EXPECT_EQ(joined(map->values()), "2 4 null 2 1 1 1 ");
    EXPECT_EQ(map->increment(5, -3), -1);
}

TEST(HashMap, HoldsListsUnderItsKeys)
{
    auto map = make<HashMap>();
    map->put("prizes", 7);
    EXPECT_EQ(map->getArrayLength("prizes"), -1);
    // The plain 7 is not a list, hence the length -1 above; the first putInArray replaces it with
    // one.
    map->putInArray("prizes", "coins");
    map->putInArray("prizes", "spins");
    map->putInArray("prizes", "coins");
    // Only the first "coins" goes, leaving spins, coins. Removing under an unknown key does
    // nothing.
    map->removeFromArray("prizes", "coins");
    map->removeFromArray("nothing", "coins");
    EXPECT_EQ(joined(map->getValuesIntoArray("prizes", arrayOf("first"))), "first spins coins ");
    EXPECT_EQ(map->getValuesIntoArray("new", arrayOf())->size(), 0);
    EXPECT_EQ(map->getArrayLength("new"), 0);
    EXPECT_FALSE(map->getArray("nothing"));
    EXPECT_TRUE(map->putIfAbsent("x", 1));
    EXPECT_FALSE(map->putIfAbsent("x", 2));
}

TEST(HashSets, HoldEachMemberOnce)
{
    auto clock = ManualClock::install();
    auto small = make<HashSet>();
    EXPECT_EQ(small->randomValue(), Value(nullptr));
    for (Value item : {Value("b"), Value("a"), Value("b"), Value(nullptr)})
        small->add(item);
    for (const char* text : {" \t", "", "c"})
        small->addIfNotBlank(text);
    small->addIfNotBlank(nullptr);
    EXPECT_EQ(small->toStringVector()->toString(), "b,a,null,c");
    // With four members, 0.999 * 4 is cut to index 3, "c", and 0 gives index 0, "b".
    clock->randoms = {0.999, 0};
    EXPECT_EQ(small->randomValue(), Value("c"));
    EXPECT_EQ(small->randomValue(), Value("b"));
    auto copy = small->clone();
    small->items()->clear();
    EXPECT_TRUE(small->isEmpty()) << "the members themselves were cleared";
    EXPECT_EQ(copy->length(), 4);

    auto large = HashSet2::values({"x", "y", "x"});
    EXPECT_EQ(large->toString(), "[x,y]");
    large->addItems(arrayOf("z", "y"));
    large->remove("x");
    // Removing an absent member is harmless.
    large->remove("x");
    EXPECT_EQ(large->length(), 2);
    EXPECT_EQ(large->toVector(make<List<Text>>())->toString(), "y,z");
    large->clear();
    EXPECT_EQ(large->toString(), "[]");
}

TEST(Collections, AreEmptiedByARestartIfTheyAskForIt)
{
    auto kept = make<HashMap>();
    auto map = make<HashMap>()->clearOnApplicationRestart();
    auto small = make<HashSet>()->clearOnApplicationRestart();
    auto large = make<HashSet2>()->clearOnApplicationRestart();
    // The second round proves that the collections still listen after the first restart.
    for (int restart = 0; restart < 2; ++restart) {
        kept->put(1, 1);
        map->put(1, 1);
        small->add(1);
        large->add(1);
        ApplicationRestartSignal::signal()->dispatch();
        EXPECT_EQ(map->length() + small->length() + large->length(), 0);
        EXPECT_EQ(kept->length(), 1);
    }
}
