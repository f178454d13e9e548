/*
 * Checks identifiers and encodings: generated ids, Base64, the keyed scrambling of receipts,
 * colour names and a rectangle given by its centre. Tests that need a fixed time, fixed random
 * values or launch parameters use the Launched fixture; the others are plain functions of their
 * input.
 */
#include "common/utils/Base64.h"
#include "common/utils/CenteredRectangle.h"
#include "common/utils/ColorKeys.h"
#include "common/utils/GUID.h"
#include "common/utils/OrvixLoom.h"
#include "common/utils/UIDUtil.h"
#include "platform/data/Pattern.h"
#include "tests/client/Launched.h"

using Identifiers = Launched;

TEST_F(Identifiers, AreNeverTheSame)
{
    // Two equal draws are queued, so the ids must not rely on chance alone to differ.
    clock->randoms = {0.5, 0.5};
    Text first = GUID::create(), second = GUID::create();
    EXPECT_NE(first, second);
    EXPECT_TRUE(isMatch(first, "^[0-9A-F]{8}(-[0-9A-F]{4}){3}-[0-9A-F]{12}$")) << first.view();
}

TEST_F(Identifiers, OfDevicesAreRandomAndContainTheTime)
{
    // The time has nine hex digits, of which only the lower eight, 23456789, fit into the id.
    clock->epoch = 0x1'2345'6789;
    Text made = UIDUtil::createUID();
    EXPECT_TRUE(UIDUtil::isUID(made)) << made.orEmpty();
    EXPECT_EQ(made.substring(24, 32), "23456789");
    EXPECT_NE(UIDUtil::createUID(), made);
    EXPECT_EQ(UIDUtil::fromByteArray(UIDUtil::toByteArray(made)), made);
    // One character too many, one too few, lower case, missing dashes and null are all refused.
    for (Text wrong : {made + "0", made.substring(1), made.toLower(), made.replace("-", "0"), Text()}) {
        EXPECT_FALSE(UIDUtil::isUID(wrong)) << wrong.orEmpty();
        EXPECT_FALSE(UIDUtil::toByteArray(wrong));
    }
    EXPECT_TRUE(UIDUtil::fromByteArray(make<Bytes>("fifteen letters")).isNull());
}

TEST(Base64, FollowsTheStandard)
{
    for (auto [text, encoded] : {std::pair{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"},
             {"foob", "Zm9vYg=="}, {"Größe 5€", "R3LDtsOfZSA14oKs"}}) {
        EXPECT_EQ(Base64::encode(make<Bytes>(text)), encoded);
        EXPECT_EQ(Base64::decode(encoded), text);
    }
    // Decoding ends at the first padding or foreign character, so "Zm 9v" yields only what "Zm"
    // holds. Missing padding is tolerated, and a lone "Z" carries six bits, too few for a byte.
    for (auto [encoded, text] : {std::pair{"Zg==Zg==", "f"}, {"Zm 9v", "f"}, {"Zm8", "fo"}, {"Z", ""}, {"-_", ""}})
        EXPECT_EQ(Base64::decode(encoded), text) << encoded;
}

TEST_F(Identifiers, ReceiptsAreScrambledWithTheLaunchKey)
{
    EXPECT_EQ(OrvixLoom::weave(""), "");
    HostVarsManager::addParameter("receiptScramblingKey", "AB");
    // The first character is combined with the last letter of the key.
    EXPECT_EQ(OrvixLoom::weave("\x01\x01\x01"), Base64::encode(make<Bytes>("CBC")));
    // 0x7A + 0x42 is 0xBC, which is written as two bytes in UTF-8.
    EXPECT_EQ(OrvixLoom::weave("z"), Base64::encode(make<Bytes>("\xC2\xBC")));
}

TEST(Colors, AreReadFromTexts)
{
    // Names must match in case, and unknown ones give white. After "#" the digits are read as one
    // hex number, so "#fff" is 0xFFF and not white, and "#zz" is 0.
    struct {
        Text text;
        uint32_t color;
    } cases[] = {
        {"red", 0xFF0000},
        {"Red", 0xFFFFFF},
        {"#FF0000", 0xFF0000},
        {"0xff0000", 0xFF0000},
        {"0XFF0000", 0xFFFFFF},
        {"#fff", 0xFFF},
        {"#80112233", 0x80112233},
        {"#zz", 0},
        {"#", 0},
        {"parseColor", 0xFFFFFF},
        {"", 0xFFFFFF},
        {nullptr, 0xFFFFFF},
    };
    for (auto& [text, color] : cases)
        EXPECT_EQ(ColorKeys::parseColor(text), color) << text.orEmpty();
    EXPECT_EQ(ColorKeys::getAll()->size(), 147);
    EXPECT_EQ(ColorKeys::getAll()->first(), ColorKeys::aliceblue);
    EXPECT_EQ(ColorKeys::getAll()->last(), ColorKeys::yellowgreen);
}

TEST(CenteredRectangle, HasItsCentreInTheMiddle)
{
    // Left is 100 - 40 / 2 = 80 and top is 50 - 20 / 2 = 40.
    EXPECT_EQ(make<CenteredRectangle>(100, 50, 40, 20)->toRectangle(), (Rectangle{80, 40, 40, 20}));
}
