/*
 * Checks the list helpers (conversion, joining, in-place edits, search by path, grouping,
 * shuffling) and draws from a weighted list. Most inputs are written as JSON and many results are
 * turned back into JSON, so a text "1" and a number 1 stay distinguishable in the expectations.
 * The tests that shuffle or draw by weight install a manual clock first, whose queued values
 * decide the weighted draws.
 */
#include "common/utils/CollectionUtils.h"
#include "common/utils/WeightList.h"
#include "platform/clock/manual/ManualClock.h"
#include "platform/data/StandardJson.h"
#include "tests/Test.h"

static Value json(const char* text) { return StandardJson::parse(text); }
static std::string written(const Value& value) { return StandardJson::write(value).str(); }

TEST(Collections, AreConverted)
{
    // Fractions are cut towards zero, so "2.9" gives 2 and -1.5 gives -1; null and unreadable text
    // give 0.
    EXPECT_EQ(
        CollectionUtils::toIntVector(json(R"(["2.9",true,-1.5,null,"x"])"))->items(), std::vector({2, 1, -1, 0, 0}));
    EXPECT_EQ(CollectionUtils::toStringVector("one")->items(), std::vector<Text>({"one"}));
    EXPECT_EQ(CollectionUtils::toStringVector(json("[1,null]"))->items(), std::vector<Text>({"1", nullptr}));
    // Of the five pieces, "2.5px" counts by its leading number, while "x" and the empty piece are
    // dropped rather than read as 0.
    EXPECT_EQ(CollectionUtils::parseStringToNumberVector("1, 2.5px,x,,3")->items(), std::vector<double>({1, 2.5, 3}));
    EXPECT_EQ(CollectionUtils::parseStringToNumberVector(nullptr)->size(), 0);
    // Counting starts at a1 and ends at the first absent key, a3, so a4 is not reached. a2 is
    // present and keeps its place as null.
    EXPECT_EQ(
        written(CollectionUtils::extractObjectProperties(json(R"({"a1":"x","a2":null,"a4":"y"})").toObject(), "a", 1)),
        R"(["x",null])");
    EXPECT_TRUE(CollectionUtils::isVector(make<List<int>>()));
    EXPECT_FALSE(CollectionUtils::isVector(make<Array>()));
}

TEST(Collections, BecomeTextsAndComeFromThem)
{
    EXPECT_EQ(CollectionUtils::join(json("[1,\"\",3]"), "-"), "1--3");
    EXPECT_EQ(CollectionUtils::join(json("[]")), "");
    EXPECT_EQ(CollectionUtils::joinToLines(json(R"(["a","b"])"), "\n{i}. "), "\n1. a\n2. b");
    EXPECT_EQ(CollectionUtils::tokenize("a, ,b", ",")->items(), std::vector<Text>({"a", "", "b"}));
    EXPECT_EQ(CollectionUtils::tokenize("a  b", " ")->items(), std::vector<Text>({"a", "b"}));
}

TEST(Collections, ChangeInPlace)
{
    auto list = json("[1,2,1]").as<Array>();
    // Only additions are checked for duplicates: [1,2,1] becomes [1,2,1,3], and removeItem then
    // takes out just the first 1.
    CollectionUtils::addDistinct(list, json("[3,2,3]"));
    CollectionUtils::removeItem(list, 1);
    EXPECT_EQ(written(list), "[2,1,3]");
    // Source and target are the same list here, so emptying the target before copying would lose
    // everything.
    CollectionUtils::cloneVector(list, list);
    EXPECT_EQ(written(list), "[2,1,3]");

    auto rooms = json(R"([{"id":1},{"id":2}])").as<Array>();
    // The text "1" matches the number 1, and the whole entry is replaced at its old position; an
    // unmatched id is appended.
    CollectionUtils::updateOrAdd(rooms, json(R"({"id":"1","new":true})"), "id");
    CollectionUtils::updateOrAdd(rooms, json(R"({"id":3})"), "id");
    EXPECT_EQ(written(rooms), R"([{"id":"1","new":true},{"id":2},{"id":3}])");
}

TEST(Collections, AreSearchedByAPath)
{
    auto players = json(R"([{"user":{"id":5}},{"user":{"id":"7"}}])").as<Array>();
    EXPECT_EQ(CollectionUtils::indexOfByProperty(players, "user.id", 7), 1);
    EXPECT_EQ(CollectionUtils::findByProperty(players, "user.id", 8), Value(nullptr));
    EXPECT_EQ(CollectionUtils::mapToStringProperty(players, "user.id")->items(), std::vector<Text>({"5", "7"}));
    EXPECT_THROW(CollectionUtils::indexOfByProperty(json("[null]").as<Array>(), "id", 1), Error);
    EXPECT_TRUE(CollectionUtils::isIdenticalCellsArray(json(R"([1,"1"])")));
    EXPECT_TRUE(CollectionUtils::containsIEquals(json("[1,null]"), nullptr));
}

TEST(Collections, AreGroupedByWhatCountsAsAKey)
{
    // 3 and 6 give the key 0, which does not count as a key, so they land in no group.
    auto groups = CollectionUtils::groupBy(json("[1,2,3,4,5,6]"), [](Value value) { return Value(value.toInt() % 3); });
    EXPECT_EQ(written(groups->keys()), "[1,2]");
    EXPECT_EQ(written(groups->getValue(2)), "[2,5]");
}

TEST(Collections, AreShuffledWhole)
{
    auto clock = ManualClock::install();
    auto indexes = CollectionUtils::shuffleIndexes(20);
    auto sorted = indexes->copy();
    CollectionUtils::sortIntegerVectorDesc(sorted);
    EXPECT_NE(indexes->items(), sorted->items());
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(sorted[i], 19 - i);
    EXPECT_EQ(CollectionUtils::randomValue(make<Array>()), Value(nullptr));
}

static Ref<WeightList> weights(std::initializer_list<int> all)
{
    auto list = make<WeightList>();
    for (int weight : all)
        list->addItem(make<WeightListValue>(weight, weight));
    return list;
}

TEST(WeightList, DrawsInProportion)
{
    auto clock = ManualClock::install();
    auto list = weights({3, 0, 1});
    // The list sorts the weights: 0, 1, 3.
    for (auto [chance, index] : {std::pair{0., 1}, {0.2499, 1}, {0.25, 2}, {0.9999, 2}}) {
        // The total is 4, so 0.2499 falls just below 1 and picks index 1, while 0.25 reaches 1 and
        // picks index 2. Weight 0 is not drawn even at chance 0.
        clock->randoms = {chance};
        EXPECT_EQ(list->randomIndex(), index) << chance;
    }
    // A new item stays at the end until the next draw sorts the list.
    list->addItem(make<WeightListValue>("new", 2));
    EXPECT_EQ(list->list()->last()->weight(), 2);
    list->randomValue();
    EXPECT_EQ(list->list()->last()->weight(), 3);

    EXPECT_THROW(weights({})->randomIndex(), Error);
    EXPECT_THROW(weights({0, 0})->randomIndex(), Error);
    // The sum is still 4, so a negative weight is refused on its own account.
    EXPECT_THROW(weights({5, -1})->randomIndex(), Error);
}
