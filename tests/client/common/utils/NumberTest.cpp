/*
 * Checks how numbers are written, read and rounded, and how texts are filled from templates or
 * split. The Numbers fixture resets the separators of the three shared formatters, since they
 * would otherwise follow the computer's language. Templates lean on the number formatting: a
 * marked placeholder shortens its value just as a marked text field does.
 */
#include "common/utils/NumberFormatUtils.h"
#include "common/utils/NumberUtils.h"
#include "common/utils/VelocityStringUtils.h"
#include "common/utils/strings/StringUtils.h"
#include "starpak/ui/ITextField.h"
#include "starpak/ui/RaraClip.h"
#include "tests/Test.h"

// Writes numbers with the default separators, whatever the language of the computer is.
struct Numbers : testing::Test {
    void SetUp() override
    {
        for (auto formatter : {NumberFormatUtils::defaultNumberFormatter(), NumberFormatUtils::shortNumberFormatter(),
                 NumberFormatUtils::pointPrecisionNumberFormatter()})
            formatter->signs = {};
    }
};

TEST_F(Numbers, AreShortened)
{
    // Precision -1 leaves up to three decimals, and fromThousands is the number of thousands at
    // which shortening begins: 9,999 stays whole, 10,000 becomes 10K. The unit is chosen before
    // rounding, so 999,999,999 reads 1,000M and not 1B. Negative numbers are not shortened, 12.9
    // is cut to 12, and NaN and infinity become 0.
    struct {
        double number;
        const char* text;
        int precision = -1;
        double fromThousands = 10;
    } cases[] = {
        {9'999, "9,999"},
        {10'000, "10K"},
        {12'345, "12.345K"},
        {999'999, "999.999K"},
        {1'000, "1K", -1, 1},
        {999, "999", -1, 1},
        {1'500'000, "1.5M"},
        {1'234'567, "1.235M"},
        {1'234'567, "1.2M", 1},
        {1'250'000, "1M", 0},
        {999'999'999, "1,000M"},
        {1'250'000'000, "1.25B"},
        {5e12, "5,000B"},
        {-5'000'000, "-5,000,000"},
        {12.9, "12"},
        {NaN, "0"},
        {-INFINITY, "0"},
    };
    for (auto& [number, text, precision, fromThousands] : cases)
        EXPECT_EQ(NumberFormatUtils::shortenAndFormatNumber(number, precision, fromThousands), text);
}

TEST_F(Numbers, AreWrittenAsPricesAndFactors)
{
    EXPECT_EQ(NumberFormatUtils::formatPrice(5, "$"), "$5.00");
    // With false, the decimals go only if the price is whole; 5.5 still reads $5.50.
    EXPECT_EQ(NumberFormatUtils::formatPrice(5, "$", false), "$5");
    EXPECT_EQ(NumberFormatUtils::formatPrice(5.5, "$", false), "$5.50");
    EXPECT_EQ(NumberFormatUtils::formatNumberWithPointPrecision(45.67, 1), "45.7");
    // The last argument cuts instead of rounding.
    EXPECT_EQ(NumberFormatUtils::formatNumberWithPointPrecision(45.67, 1, true), "45.6");
    EXPECT_EQ(NumberFormatUtils::formatFactorToPercentAddition(1.25), "25");
}

class AmountField : public Object, public virtual ITextField {
    CLASS()
public:
    explicit AmountField(Ref<RaraClip> parent) : parent(std::move(parent)) {}
    PROPERTY const Text& name() const override { return _name; }
    PROPERTY Text text() const override { return _text; }
    PROPERTY void setText(Text text) override { _text = std::move(text); }
    PROPERTY Ref<Signal<>> changed() override { return nullptr; }
    Ref<RaraClip> parent;

private:
    Text _name = "winLabel";
    // The mark in the first text asks for the short form, and the first update overwrites it.
    Text _text = "_KMB";
};

TEST_F(Numbers, FillAFieldInTheFormThatTheArtNames)
{
    auto field = make<AmountField>(nullptr);
    NumberFormatUtils::updateFormattedNumber(field, 1'500'000);
    EXPECT_EQ(field->text(), "1.5M") << "the field's own mark counts once";
    // Here every {} receives the number, whereas replaceCurlyBrackets uses up one {} for each
    // value.
    NumberFormatUtils::updateFormattedNumber(field, 1'500, "{} of {}");
    EXPECT_EQ(field->text(), "1,500 of 1,500");
    NumberFormatUtils::updateFormattedNumber(nullptr, 1);
}

TEST(NumberUtils, ReadsWhatATextBeginsWith)
{
    // The whole text must be a number, but empty and null texts count as one.
    for (auto [text, isNumber] : {std::pair{"", true}, {" 12 ", true}, {"0x1F", true}, {"1e3", true}, {"12abc", false}})
        EXPECT_EQ(NumberUtils::isNumber(text), isNumber) << text;
    EXPECT_TRUE(NumberUtils::isNumber(nullptr));
    // Reads leading digits only, so "0x10" stops at the x and gives 0. The default is for texts
    // that begin with no digit.
    for (auto [text, number] : {std::pair{"12abc", 12}, {"3.7", 3}, {"0x10", 0}, {"abc", -1}, {"", -1}})
        EXPECT_EQ(NumberUtils::parseInt(text, -1), number) << text;
    EXPECT_EQ(NumberUtils::parseNumber(nullptr, 0.5), 0.5);
    // Collects digits from anywhere in the text, but a minus counts only at the very front.
    for (auto [text, number] : {std::pair{"1,234,567", 1234567}, {"-12a3", -123}, {"a-12", 12}, {"", 0}})
        EXPECT_EQ(NumberUtils::guessInt(text), number) << text;
}

TEST(NumberUtils, RoundsUpToWhatReadsWell)
{
    for (auto [number, rounded] : {std::pair{123'456., 124'000.}, {1'234., 1'300.}, {1'000., 1'000.}, {0., 0.}})
        EXPECT_EQ(NumberUtils::ceilNumberByMaxFactor(number, 0.05, 2), rounded);
    // The bounds are crossed here, and the last one wins.
    EXPECT_EQ(NumberUtils::ensureInRange(5, 10, 3), 3);
    EXPECT_EQ(NumberUtils::computePercentage(1, 3), 33);
    EXPECT_EQ(NumberUtils::computePercentage(1, 0), 0);
}

TEST_F(Numbers, AndTextsFillATemplate)
{
    auto values = make<Record>(std::initializer_list<Record::Entry>{
        {"a", "{b} coins"}, {"b", 5}, {"Coins", 1'234'567}, {"self", "{SELF}!"}, {"none", nullptr}});
    // Keys match in any case, but the KMB mark must be in capitals. Values may hold placeholders
    // themselves: {a} turns into "{b} coins" and then "5 coins". A value that names itself is
    // filled twice and then left. The last row guards the positions in the text, as changing the
    // case of İ or ß can change its length.
    struct {
        const char *text, *filled;
    } cases[] = {
        {"{COINS} / {coins:KMB}", "1,234,567 / 1.235M"},
        {"{a}", "5 coins"},
        {"{a:kmb} {unknown} {", "{a:kmb} {unknown} {"},
        {"<{none}>", "<>"},
        {"{self}", "{SELF}!!"},
        {"İ{b}ß", "İ5ß"},
    };
    for (auto& [text, filled] : cases)
        EXPECT_EQ(VelocityStringUtils::replace(text, values), filled);
    EXPECT_EQ(VelocityStringUtils::replace("{a}", nullptr), "{a}");
    EXPECT_EQ(VelocityStringUtils::replaceCurlyBrackets("{} of {}", {3}), "3 of {}");
    EXPECT_EQ(VelocityStringUtils::replaceCurlyBrackets("{}", {1, 2}), "1");
}

TEST(Templates, WhoseValuesContainEachOtherDoNotGrowWithoutEnd)
{
    // Each line holds the next one twice, so filling all 40 levels would need about 2^40 pieces.
    // The limit shows that filling stops early.
    auto values = make<Record>();
    for (int line = 0; line < 40; ++line)
        values->set(Text("line") + line, Text("{line") + (line + 1) + "}{line" + (line + 1) + "}");
    EXPECT_LT(VelocityStringUtils::replace("{line0}", values).length(), 1'000'000);
}

TEST(Templates, TakeTheLinesOfAMessage)
{
    auto values = make<Record>();
    // The first line takes the bare key and the second gets a 1. Keys beyond the message hold a
    // blank, so a template with more lines leaves no placeholder visible.
    VelocityStringUtils::addLinesToDictionary(values, "message", "Hello\nworld");
    EXPECT_EQ(values->get("message"), Value("Hello"));
    EXPECT_EQ(values->get("message1"), Value("world"));
    EXPECT_EQ(values->get("message12"), Value(" "));
    EXPECT_EQ(values->size(), 14);
}

TEST(StringUtils, SplitsAtTheFirstDelimiter)
{
    // Later delimiters stay in the value, and blanks around both parts are trimmed. Without a
    // delimiter both parts are empty, so the text is not taken for a key.
    for (auto [text, key, value] : {std::tuple{"Tab = Shop", "Tab", "Shop"}, {"a=b=c", "a", "b=c"}, {"none", "", ""}}) {
        auto pair = StringUtils::parseKeyValue(text);
        EXPECT_EQ(pair->first(), Value(key));
        EXPECT_EQ(pair->second(), Value(value));
    }
    // The pattern may match just a part of the text, here the 12 at its end.
    EXPECT_TRUE(StringUtils::isMatch("slot-12", "\\d+$"));
}

#include "tests/client/common/utils/NumberTest.classes.h"
