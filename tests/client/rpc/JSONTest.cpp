/*
 * Checks how JSON text becomes JSONObject values, how those values are read and converted, and how
 * they turn back into text. Three small helpers carry the tests: one parses, one encodes, and one
 * reduces a failed decode to its message. The tests start with key order and typed getters, go on
 * to conversion into records, and end with the decoder's errors, limits and object pool. Expected
 * texts are compared literally, so a change of key order or number format shows up here.
 */
#include "common/retry/RetryManager.h"
#include "rpc/serialization/JSONDecoder.h"
#include "rpc/serialization/JSONEncoder.h"
#include "tests/Test.h"

static Ref<JSONObject> read(const char* text) { return JSONObject::fromString(text); }

static Text written(const Value& value)
{
    auto encoder = make<JSONEncoder>();
    encoder->encode(value);
    return encoder->getString();
}

// Returns null if the text is accepted, so a comparison with nullptr means "no error". The
// position that the decoder appends is cut off at " (at byte", which keeps the expected messages
// independent of offsets.
static Text errorOf(const char* text, bool strict = true, Ref<JSONDecoderObjectPool> pool = nullptr)
{
    try {
        make<JSONDecoder>()->decode(text, strict, pool);
    } catch (const Error& error) {
        return error.message().split(" (at byte")[0];
    }
    return nullptr;
}

TEST(JSONObject, KeepsTheNewestKeyFirst)
{
    auto json = make<JSONObject>();
    json->putString("x", "old");
    json->putNumber("y", 1.5);
    json->putNumber("z", NaN);
    // Storing a key again replaces its value but not its place: x was put first and stays last in
    // the text. NaN has no JSON form and is written as null.
    json->putString("x", "new");
    EXPECT_EQ(json->asString(), R"({"z":null,"y":1.5,"x":"new"})");
    EXPECT_EQ(json->removeKey("y"), Value(1.5));
    // After y is gone the order is z, x, and reversing the list in place gives x, z.
    json->map()->reverseListOrder();
    EXPECT_EQ(json->keys()->items(), (std::vector<Text>{"x", "z"}));
    EXPECT_EQ(json->length(), 2);
    EXPECT_EQ(read(R"({"a":1,"b":2,"a":3})")->asString(), R"({"b":2,"a":3})");
}

TEST(JSONObject, ConvertsWhatIsStored)
{
    auto json =
        read(R"({"null":null,"yes":true,"zero":0,"big":4294967297,"real":-7.9,"text":" 12 ","word":"false","":"",
                         "object":{}})");
    struct Case {
        const char* key;
        bool boolean;
        int integer;
        double real;
        Text text;
    };
    // The default is used for a missing key, not for a stored null: getString("null") gives null,
    // while "absent" gives "default". 4294967297 is 2^32 + 1, so as a 32-bit integer it wraps to
    // 1, and -7.9 is cut to -7. The word "false" is true because it is a string that isn't empty.
    for (auto& [key, boolean, integer, real, text] : {
             Case{"null", false, 0, 0, nullptr},
             {"yes", true, 1, 1, "true"},
             {"zero", false, 0, 0, "0"},
             {"big", true, 1, 4294967297, "4294967297"},
             {"real", true, -7, -7.9, "-7.9"},
             {"text", true, 12, 12, " 12 "},
             {"word", true, 0, NaN, "false"},
             {"", false, 0, 0, ""},
             {"absent", true, 7, 8, "default"},
         }) {
        SCOPED_TRACE(key);
        EXPECT_EQ(json->getBoolean(key, true), boolean);
        EXPECT_EQ(json->getInt(key, 7), integer);
        // NaN isn't equal to itself, so both numbers are compared as text.
        EXPECT_EQ(Text::of(json->getNumber(key, 8)), Text::of(real));
        EXPECT_EQ(json->getString(key, "default"), text);
    }
    // Here a stored null counts as no number, whereas getNumber turns it into 0.
    EXPECT_TRUE(std::isnan(json->getNumberOrNaN("null")));
    EXPECT_TRUE(std::isnan(json->getNumberOrNaN("absent")));
    EXPECT_THROW(json->getObject("text"), TypeError);
    EXPECT_THROW(json->getArray("object"), TypeError);
    EXPECT_EQ(json->getArray("null"), nullptr);
}

TEST(JSONObject, GivesListsMapsAndConstants)
{
    auto json = read(R"({"list":["1",2.5,null],"map":{"a":1,"b":"2"},"type":"Automatic","reels":[["L1",null],[]]})");
    // Each element is converted on its own: 2.5 becomes "2.5" or 2, and null stays null as text
    // but becomes 0 as an integer.
    EXPECT_EQ(json->getStringArray("list")->items(), (std::vector<Text>{"1", "2.5", nullptr}));
    EXPECT_EQ(json->getIntArray("list")->items(), (std::vector<int>{1, 2, 0}));
    EXPECT_EQ(json->getNumberArray("absent"), nullptr);
    EXPECT_EQ(json->getNumberDictionary("map")->get("b"), 2);
    EXPECT_EQ(json->getStringDictionary("map")->get("a"), "1");
    EXPECT_EQ(JSONUtils::parseVectorOfStringVectors(json->getArray("reels"))->size(), 2);

    EXPECT_EQ(json->getConstant<RetryType>("type"), RetryType::Automatic);
    json->putString("type", "Sometimes");
    // A name that matches no constant gives null even though a default is passed, because the key
    // exists.
    EXPECT_EQ(json->getConstant<RetryType>("type", RetryType::Prompt), nullptr);
    EXPECT_EQ(json->getConstant<RetryType>("absent", RetryType::Prompt), RetryType::Prompt);
}

TEST(JSONObject, TurnsIntoPlainObjectsAndBack)
{
    auto record = read(R"({"name":null,"tags":["p",{"q":1}]})")->toNativeDynamicObject();
    // Objects nested in a list become records too, not just those stored directly under a key.
    EXPECT_EQ(record->get("tags").as<Array>()->valueAt(1).as<Record>()->get("q"), Value(1));
    record->set("count", 3);
    record->set("inner", make<Record>(std::initializer_list<Record::Entry>{{"deep", true}}));
    // On the way back, a record directly under a key is converted, but the one inside the list is
    // written as null. New entries stand in front, as in JSONObject.
    EXPECT_EQ(JSONObjectToNativeConverter::toJSON(record)->asString(),
        R"({"inner":{"deep":true},"count":3,"name":null,"tags":["p",null]})")
        << "objects in lists are kept, and only JSON is written";
}

TEST(JSONDecoder, SaysWhatIsWrong)
{
    for (auto [text, message] : {
             std::pair{"[1,2,]", "Unexpected ]"},
             {"[1,", "Unexpected end of input"},
             {"", "Unexpected end of input"},
             {R"({"a":1} x)", "Unexpected characters left in input stream"},
             {R"({1:2})", "Expecting string but found 1"},
             {R"({"a" 1})", "Expecting : but found 1"},
             {R"({"a":1 "b"})", "Expecting } or , but found \"b\""},
             {"[1 true]", "Expecting ] or , but found true"},
             {"[NaN]", "Unexpected NaN"},
             {"[01]", "Unexpected 0 encountered"},
             {"[1.]", "Expecting a digit but found ]"},
             {R"(["a)", "Unterminated string literal"},
             {R"(["\u12"])", "A unicode escape needs four hexadecimal digits"},
             {R"(["\x"])", "Unknown escape in a string: \\x"},
             {"<html>", "Unexpected < encountered"},
         })
        EXPECT_EQ(errorOf(text), message) << text;
    // The nesting limit has to stop the decoder before it reaches the missing brackets, or the
    // message would be about the end of input.
    EXPECT_EQ(errorOf(std::string(2000, '[').c_str()), "More than 1000 levels of objects and arrays");
    // Lenient decoding accepts a lone comma in an empty list, but not a comma before a value.
    EXPECT_EQ(errorOf("[,1]", false), "Leading commas are not supported.  Expecting ']' but found 1");
    // Trailing commas, NaN and text after the first value are all errors in strict mode and pass
    // here.
    for (auto text : {"[,]", "[1,]", "{,}", R"({"a":NaN,} rest)"})
        EXPECT_EQ(errorOf(text, false), nullptr) << text;
}

TEST(JSONDecoder, RejectsTextsThatWouldTakeTooLong)
{
    std::string lists = "[[]", keys = "{\"a\":0";
    for (int i = 0; i < 3'000'000; ++i)
        lists += ",[]";
    EXPECT_EQ(errorOf((lists + "]").c_str()), "Too many values");
    // Comparing each of these keys with all others would take minutes.
    for (int i = 0; i < 500'000; ++i)
        keys += ",\"" + std::to_string(i) + "\":" + std::to_string(i);
    // The key 7 comes twice and the later value wins. The length is 500,000 numbers plus "a", as
    // the repeated key adds nothing, and one removal must leave no trace of the earlier value.
    auto json = JSONObject::fromString(keys + ",\"7\":-7}");
    EXPECT_EQ(json->length(), 500'001);
    EXPECT_EQ(json->getInt("7"), -7);
    EXPECT_EQ(json->removeKey("7"), -7);
    EXPECT_FALSE(json->containsKey("7"));
    EXPECT_EQ(json->getInt("499999"), 499'999);
}

TEST(JSONDecoder, ReadsWhatTheEncoderWrites)
{
    Text odd = "\" \\ / \b\f\n\r\t \x01\x1f \xC3\xA4 \xF0\x9F\x8E\xB0";
    EXPECT_EQ(written(odd), "\"\\\" \\\\ / \\b\\f\\n\\r\\t \\u0001\\u001f \xC3\xA4 \xF0\x9F\x8E\xB0\"");
    auto decoder = make<JSONDecoder>();
    decoder->decode(written(odd));
    EXPECT_EQ(decoder->getValue(), Value(odd));
    // The two surrogate escapes form a single character, which takes four bytes in UTF-8.
    decoder->decode(R"("\ud83c\udfb0\u0041\/")");
    // The literal is split because A is a hexadecimal digit and would otherwise become part of the
    // escape \xB0.
    EXPECT_EQ(decoder->getValue(),
        Value("\xF0\x9F\x8E\xB0"
              "A/"));
    // Numbers without a JSON form, such as NaN and the infinity from 1e308 * 10, are written as
    // null and therefore come back as null. Negative zero loses its sign.
    for (auto [number, text] : {std::pair{100., "100"}, {0.1, "0.1"}, {1e21, "1e+21"}, {1.5e-7, "1.5e-7"}, {-0., "0"},
             {12345678901234567890., "12345678901234567000"}, {NaN, "null"}, {1e308 * 10, "null"}}) {
        EXPECT_EQ(written(number), text);
        decoder->decode(text);
        EXPECT_EQ(decoder->getValue(), std::isfinite(number) ? Value(number) : Value(nullptr));
    }
    auto endless = make<JSONObject>();
    // The object now holds a reference to itself. The encoder must give up with an error, and the
    // entry is removed at the end to break the cycle.
    endless->putAny("itself", endless);
    EXPECT_THROW(written(endless), Error);
    endless->removeAll();
}

TEST(JSONDecoderObjectPool, HandsOutTheSameObjectsAfterAReset)
{
    auto pool = make<JSONDecoderObjectPool>(2);
    auto read = [&] { return JSONObject::fromString(R"({"a":{"b":[1]},"c":{"d":{}}})", pool); };
    auto first = read();
    auto inner = first->getObject("a");
    // A pool serves one answer at a time: until it is reset, another decode is refused and the
    // objects handed out keep their contents.
    EXPECT_EQ(errorOf("{}", true, pool), "JSONDecoder Object Pool is not reset");
    EXPECT_EQ(inner->getArray("b")->getLength(), 1);
    pool->reset();
    EXPECT_EQ(inner->length(), 0) << "nothing of the answer is kept";
    // The objects are reused, so a reference kept from before the reset now sees the new answer.
    EXPECT_EQ(read(), first);
}
