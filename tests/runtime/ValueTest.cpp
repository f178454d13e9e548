/*
 * Checks the basic values that scripts and C++ share: numbers, texts, the general Value, and the
 * containers List and Map. The number tests are tables of inputs and expected results, mostly at
 * the borders where a conversion changes its behaviour. The container tests check that a Value
 * refers to the same object as the C++ code, and that a loop copes with changes made by its own
 * body.
 */
#include "tests/Test.h"

// The fraction is cut towards zero, then the rest wraps at 2^32 into the signed range. 5e12 is
// 1164 * 4294967296 + 658067456, so the last number remains. NaN and the infinities become 0.
TEST(Number, ConvertsTo32BitsByCuttingAndWrapping)
{
    struct {
        double from;
        int to;
    } cases[] = {{7.9, 7}, {-7.9, -7}, {2147483648.0, INT_MIN}, {4294967297.0, 1}, {-4294967297.0, -1},
        {5e12, 658067456}, {NaN, 0}, {INFINITY, 0}, {-INFINITY, 0}, {-2147483648.5, INT_MIN}};
    for (auto [from, to] : cases)
        EXPECT_EQ(toInt32(from), to) << from;
}

// Plain digits are expected below 1e21, filled up with zeros after the shortest digits that
// suffice, and an exponent from there on. Small numbers switch between 0.000001 and 1.5e-7.
// Negative zero loses its sign.
TEST(Number, ReadsBackFromItsShortestText)
{
    struct {
        double number;
        const char* text;
    } cases[] = {{7, "7"}, {5e12, "5000000000000"}, {0.1, "0.1"}, {-0.0, "0"}, {1.0 / 3, "0.3333333333333333"},
        {1e21, "1e+21"}, {1.5e-7, "1.5e-7"}, {123456789012345680.0, "123456789012345680"},
        {-12345678901234567890.0, "-12345678901234567000"}, {9e15, "9000000000000000"}, {1e16, "10000000000000000"},
        {0.000001, "0.000001"}, {NaN, "NaN"}, {INFINITY, "Infinity"}};
    for (auto [number, text] : cases)
        EXPECT_EQ(numberToText(number), text);
}

// wholeNumber needs the entire text to be a number, but takes an empty one as 0. The other two
// read as far as they can: "12.5x" gives 12.5 and 12. Only leadingNumber stops at the x of "0x1F".
TEST(Number, IsReadFromTextInThreeWays)
{
    struct {
        const char* text;
        double whole, leading, integer;
    } cases[] = {{"", 0, NaN, NaN}, {" 12 ", 12, 12, 12}, {"12.5x", NaN, 12.5, 12}, {"0x1F", 31, 0, 31},
        {"-1.5e2", -150, -150, -1}, {"abc", NaN, NaN, NaN}, {"1 2", NaN, 1, 1}, {"nan", NaN, NaN, NaN},
        {".5", .5, .5, NaN}, {"1e", NaN, 1, 1}};
    // NaN is unequal to itself, so a plain comparison would fail wherever NaN is expected.
    auto same = [](double a, double b) { return a == b || (std::isnan(a) && std::isnan(b)); };
    for (auto [text, whole, leading, integer] : cases) {
        EXPECT_TRUE(same(wholeNumber(text), whole)) << text << " " << wholeNumber(text);
        EXPECT_TRUE(same(leadingNumber(text), leading)) << text << " " << leadingNumber(text);
        EXPECT_TRUE(same(leadingInteger(text), integer)) << text << " " << leadingInteger(text);
    }
}

// A default Value is undefined and counts as NaN, while null counts as 0. A default Text is null,
// unlike the empty text. Comparing doesn't convert, so "7" differs from 7.
TEST(Value, KeepsNullUndefinedAndUnknownApart)
{
    EXPECT_FALSE(Value() == Value(nullptr));
    EXPECT_TRUE(Value::unknownMember().isUnknownMember());
    EXPECT_FALSE(Value::unknownMember().isNull());
    EXPECT_EQ(Value(nullptr).toNumber(), 0);
    EXPECT_TRUE(std::isnan(Value().toNumber()));
    EXPECT_TRUE(Value(Text()).isNull());
    EXPECT_FALSE(Value("").isNull());
    EXPECT_EQ(Value(7.0), Value(7));
    EXPECT_FALSE(Value("7") == Value(7));
    EXPECT_THROW(Value(make<Array>()).to<Ref<Record>>(), TypeError);
    EXPECT_FALSE(Value(nullptr).to<Ref<Record>>());
}

TEST(Text, CountsUtf16Units)
{
    // The slot machine lies outside the 16-bit range and takes two units, 6 and 7. That puts the
    // "!" at 8 and makes the length 9.
    Text text = "Grüße 🎰!";
    EXPECT_EQ(text.length(), 9);
    EXPECT_EQ(text.charAt(2), "ü");
    EXPECT_EQ(text.substring(6, 8), "🎰");
    EXPECT_EQ(text.indexOf("!"), 8);
    EXPECT_EQ(text.toUpper(), "GRÜßE 🎰!");
    EXPECT_EQ(Text("a,b,,c").split(",").size(), 4u);
    EXPECT_EQ(Text("a-b-c").replaceAll("-", "+"), "a+b+c");
    EXPECT_EQ(Text("Null DTO Id for: ") + Text(), "Null DTO Id for: null");
    EXPECT_EQ(Text("hallo").substr(-3, 2), "ll");
}

TEST(List, IsSharedByEverybodyWhoRefersToIt)
{
    auto list = make<List<double>>();
    Value seenByScript = list;
    auto push = seenByScript.toObject()->getReflectedProperty("push").as<Callable>();
    const Value two = "2";
    // The argument list is a pointer and a count. The text "2" is converted to the list's element
    // type, double.
    push->call({&two, 1});
    EXPECT_EQ(list->size(), 1);
    EXPECT_EQ(list[0], 2);
    EXPECT_EQ(seenByScript.toObject()->getReflectedProperty("length").toInt(), 1);
    EXPECT_THROW(list[1], RangeError);
}

// The loop adds 1 and 2. Then the list is empty, so neither the 3 nor the pushed 4 is reached.
TEST(List, CanBeChangedDuringALoop)
{
    auto list = make<List<int>>(std::vector<int>{1, 2, 3});
    int sum = 0;
    for (int item : list) {
        sum += item;
        if (item == 1)
            list->push(4);
        if (item == 2)
            list->clear();
    }
    EXPECT_EQ(sum, 3);
}

TEST(Map, KeepsTheOrderOfItsKeysAndTheirPlaces)
{
    auto map = make<Map<Text, int>>();
    for (int i = 0; i < 100; ++i)
        map->set(Text::of(i), i);
    for (int i = 0; i < 100; i += 2)
        map->remove(Text::of(i));
    // "1" still exists and keeps its place at the front. "0" was removed, so it comes back at the
    // end: 50 odd keys and this one make 51.
    map->set("1", 1000);
    map->set("0", 2000);
    EXPECT_EQ(map->size(), 51);
    EXPECT_EQ(map->keys()->first(), "1");
    EXPECT_EQ(map->keys()->last(), "0");
    EXPECT_EQ(map->get("1"), 1000);
    EXPECT_EQ(map->get("2", -1), -1);

    std::string seen;
    // After "1" the loop removes 3 to 98, so "99" and "0" follow. "new" is added during the loop
    // and is still visited.
    for (auto [key, value] : map) {
        seen += key.view();
        if (key == "1")
            for (int i = 3; i < 99; ++i)
                map->remove(Text::of(i));
        if (key == "99")
            map->set("new", 1);
    }
    EXPECT_EQ(seen, "1990new");
}

// 1.0 and 1 are the same key, but the text "1" is another. Two empty arrays stay different keys,
// and null is a key while undefined isn't found.
TEST(Map, ComparesKeysByValueAndObjectsByIdentity)
{
    auto map = make<Dictionary>();
    auto key = make<Array>(), other = make<Array>();
    map->set(key, "list");
    map->set(1.0, "one");
    map->set("1", "text");
    map->set(nullptr, "null");
    EXPECT_EQ(map->get(key), Value("list"));
    EXPECT_FALSE(map->has(other));
    EXPECT_EQ(map->get(1), Value("one"));
    EXPECT_EQ(map->get("1"), Value("text"));
    EXPECT_TRUE(map->has(nullptr));
    EXPECT_FALSE(map->has(Value()));
}

// The keys of a list are its indexes. Null and a plain text give no keys and no values instead of
// an error.
TEST(Collections, OfEveryKindCanBeIterated)
{
    auto prices = make<Map<Text, int>>();
    prices->set("coins", 5);
    prices->set("spins", 7);
    struct {
        Value collection;
        const char *keys, *values;
    } cases[] = {{prices, "coins,spins", "5,7"}, {make<List<Text>>(std::vector<Text>{"a", "b"}), "0,1", "a,b"},
        {nullptr, "", ""}, {"text", "", ""}};
    for (auto& [collection, keys, values] : cases) {
        EXPECT_EQ(keysIn(collection)->toString(), keys);
        EXPECT_EQ(valuesIn(collection)->toString(), values);
    }
}
