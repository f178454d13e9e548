/*
 * Runs fixed inputs through the JSON, URI, pattern, number, text order and date helpers and
 * compares the results with literal expectations. Larger tests walk a table of cases, with the
 * input and the expected text side by side in a row. One formatter or clock serves a whole table,
 * so a setting stays in force until a later line replaces it, even after the loop.
 */
#include "platform/clock/manual/ManualClock.h"
#include "platform/data/DateFields.h"
#include "platform/data/Locale.h"
#include "platform/data/Pattern.h"
#include "platform/data/StandardJson.h"
#include "platform/data/Uri.h"
#include "tests/Test.h"

#include <clocale>

TEST(StandardJson, KeepsPlainData)
{
    // Writing must give back the same text, so these are already compact. The keys b and a are out
    // of alphabetical order to show that their order is kept, and 12345678901234 needs more than
    // 32 bits.
    const char* texts[] = {
        R"({"b":1,"a":[true,null,"ä\n\"",-2.5,[],{}],"big":12345678901234})",
        "[]",
        "5",
        "\"\"",
    };
    for (auto* text : texts)
        EXPECT_EQ(StandardJson::write(StandardJson::parse(text)), text);
    auto typed = make<List<int>>(std::vector{1, 2});
    EXPECT_EQ(StandardJson::write(arrayOf(1.0, NaN, Value(), typed)), "[1,null,null,[1,2]]");
    EXPECT_EQ(StandardJson::write(make<Array>(std::vector<Value>{1}), 2), "[\n  1\n]");
}

TEST(StandardJson, RefusesWhatItCantKeep)
{
    auto endless = make<Array>();
    endless->push(endless);
    EXPECT_THROW(StandardJson::write(endless), TypeError);
    endless->clear();
    EXPECT_THROW(StandardJson::write(make<Context>()), TypeError);
    // The closed variant is well-formed JSON, so refusing it takes a limit on the depth.
    std::string opened(100'000, '['), closed(100'000, ']');
    for (auto& text : std::vector<std::string>{"", "{a:1}", "[1,]", "1 2", opened, opened + closed})
        EXPECT_THROW(StandardJson::parse(text), Error) << text.substr(0, 20);
}

TEST(Uri, ComponentsAreEscapedAndRead)
{
    EXPECT_EQ(encodeUriComponent("a b&c=ä/~(1)!"), "a%20b%26c%3D%C3%A4%2F~(1)!");
    EXPECT_EQ(decodeUriComponent("a%20b%26c%3d%C3%A4+"), "a b&c=ä+");
    for (auto* malformed : {"%", "%4", "%zz", "%E4", "100%"})
        EXPECT_THROW(decodeUriComponent(malformed), Error) << malformed;
    // Here %E4 is a code point rather than a UTF-8 byte, and D83D with DE00 is a surrogate pair
    // that becomes one character. Incomplete escapes stay as they are.
    EXPECT_EQ(decodeLegacyEscapes("%E4%u20AC%uD83D%uDE00 100% %u12 %4"), "ä€😀 100% %u12 %4");
}

TEST(Pattern, MatchesAnywhereInTheText)
{
    EXPECT_TRUE(isMatch("room 12 ä", "[0-9]+ .$"));
    EXPECT_FALSE(isMatch("room", "^oom"));
    EXPECT_THROW(isMatch("a", "("), Error);
    std::string letters(10'000, 'a');
    EXPECT_TRUE(isMatch(letters, "^((a|b)(a|c))*$"));
    // The 10,000 letters can be divided among the repetitions in 2^9999 ways, which a backtracking
    // search would try one after the other once it meets the exclamation mark.
    EXPECT_THROW(isMatch(letters + "!", "^(a+)+$"), Error) << "matching would take almost forever";
}

TEST(NumberFormatter, FollowsTheLanguageOfTheUser)
{
    struct {
        double number;
        int decimals;
        bool trailingZeros;
        const char* text;
    } cases[] = {
        {1234567, 0, false, "1,234,567"},
        {-12345, 0, false, "-12,345"},
        {999, 0, false, "999"},
        {2.5, 0, false, "3"},
        {-0.4, 0, false, "0"},
        {0.5, 2, true, "0.50"},
        {45.67, 1, true, "45.7"},
        {1.5, 2, false, "1.5"},
        {999.999999, 3, false, "1,000"},
        {1e21, 2, false, "1,000,000,000,000,000,000,000"},
        {NaN, 2, false, "NaN"},
    };
    auto formatter = make<NumberFormatter>();
    formatter->signs = {};
    for (auto& [number, decimals, trailingZeros, text] : cases) {
        formatter->decimals = decimals;
        formatter->trailingZeros = trailingZeros;
        EXPECT_EQ(formatter->format(number), text);
    }
    // Groups count from the right, first three digits and then twos, so 1234567 becomes 12.34.567.
    // The limit of two decimals still comes from the last row of the table.
    formatter->signs = {".", ",", "−", {3, 2}};
    formatter->leadingZero = false;
    EXPECT_EQ(formatter->format(-1234567.25), "−12.34.567,25");
    EXPECT_EQ(formatter->format(0.25), ",25");
}

TEST(NumberSigns, AlwaysSeparateThousands)
{
    // A byte of `groups` is the size of a group, counted from the right, and the last one repeats:
    // \3\2 gives 12,34,567. If the separator is empty, the expected one depends on the decimal
    // mark: a comma beside a point, a no-break space beside a comma.
    struct {
        const char* country;
        std::string separator, decimalMark, groups;
        const char* text;
    } cases[] = {
        {"none", "", ".", "", "1,234,567.5"},
        {"Portugal", "", ",", "", "1\u00a0234\u00a0567,5"},
        {"Poland", "\u202f", ",", "\3", "1\u202f234\u202f567,5"},
        {"Switzerland", "\u2019", ".", "\3\3", "1\u2019234\u2019567.5"},
        {"India", ",", ".", "\3\2", "12,34,567.5"},
    };
    auto formatter = make<NumberFormatter>();
    for (auto& [country, separator, decimalMark, groups, text] : cases) {
        lconv conventions = {};
        conventions.thousands_sep = separator.data();
        conventions.decimal_point = decimalMark.data();
        conventions.grouping = groups.data();
        formatter->signs = NumberSigns::of(conventions);
        EXPECT_EQ(formatter->format(1234567.5), text) << country;
    }
}

TEST(Locale, OrdersTextsAsInADictionary)
{
    EXPECT_EQ(compareByLocale("apple", "Banana"), -1);
    // A product of -1 demands opposite results without fixing which letter comes first.
    EXPECT_EQ(compareByLocale("b", "B") * compareByLocale("B", "b"), -1);
    EXPECT_EQ(compareByLocale("same", "same"), 0);
}

TEST(DateFields, FollowTheCalendar)
{
    // Overflow carries upwards. In the third row, 1001 ms give a second, 62 seconds a minute, 62
    // minutes an hour and 26 hours a day, which ends at 2022-02-02 02:02:02.001. Month 0 is the
    // December before, and day 0 is the last day of the previous month.
    struct {
        DateFields fields;
        const char* text;
    } cases[] = {
        {{2021, 8, 3, 13, 42, 15, 7}, "2021-08-03 13:42:15.007"},
        {{2021, 1, 32}, "2021-02-01 00:00:00.000"},
        {{2021, 14, 1, 25, 61, 61, 1001}, "2022-02-02 02:02:02.001"},
        {{2021, 0, 0}, "2020-11-30 00:00:00.000"},
        {{2021, -11, 1, 0, 0, -1}, "2019-12-31 23:59:59.000"},
        {{2024, 2, 29}, "2024-02-29 00:00:00.000"},
        {{1969, 12, 31, 23, 59, 59, 999}, "1969-12-31 23:59:59.999"},
    };
    auto clock = ManualClock::install();
    for (int ahead : {0, 180, -570}) {
        clock->minutesAhead = ahead;
        for (auto& [fields, text] : cases) {
            double moment = fields.fromLocal();
            EXPECT_EQ(DateFields::local(moment).format("yyyy-MM-dd HH:mm:ss.SSS"), text);
            // A zone that is ahead reaches the same local time earlier: 180 minutes make the
            // moment 10,800,000 ms smaller.
            EXPECT_EQ(moment, fields.fromUtc() - ahead * 60'000);
        }
    }
    clock->minutesAhead = 180;
    double moment = DateFields{2021, 8, 3, 13, 42, 15}.fromLocal();
    EXPECT_EQ(moment, 1627987335000);
    EXPECT_EQ(defaultDateText(moment), "Tue Aug 3 13:42:15 GMT+0300 2021");
    EXPECT_EQ(DateFields::local(moment).format("yyyy-MM-dd___HH_mm_ss"), "2021-08-03___13_42_15");
    // The same moment is 10:42:15 in UTC, and 9:30 hours less make it 01:12:15.
    clock->minutesAhead = -570;
    EXPECT_EQ(defaultDateText(moment), "Tue Aug 3 01:12:15 GMT-0930 2021");
}
