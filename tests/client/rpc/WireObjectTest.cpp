/*
 * Reads wire objects from JSON text and writes them back, to pin down the format field by field.
 * The fixture registers the sample classes under their ids, read() goes from text to object and
 * written() from object to text. Around that round trip the tests cover defaults, refused input,
 * unknown ids, listeners that step in while an object is read, the appendix, the wrapping of plain
 * values, and containers that hold themselves. Registrations and signals are static, so they are
 * shared by the tests of one process.
 */
#include "OrvixEnvironment.h"
#include "common/CommonSignals.h"
#include "common/retry/RetryManager.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HashMap.h"
#include "common/utils/HashSet.h"
#include "platform/clock/manual/ManualClock.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "services/rpc/OrvixDtoLibraries.h"
#include "tests/Test.h"

// ---- A wire class with every kind of field ----

class WireSymbol : public BaseOrvixRPCObject {
    CLASS()
public:
    // The default lets a symbol be made without arguments, with a null name.
    explicit WireSymbol(Text name = nullptr) : name(std::move(name)) {}

    WIRE Text name;
};

class WireBase : public BaseOrvixRPCObject {
    CLASS()
public:
    WIRE int length = -1;
};

// WIRE fields go both ways, RECEIVED ones are read but not written, and SENT ones are written. The
// round trip below shows it: reels, properties and anything are missing from the written text,
// while sent appears in it without having been read.
class WireSample : public WireBase {
    CLASS()
public:
    // The text uses the key "newName", while the C++ code uses name.
    WIRE_AS("newName") Text name = "nameless";
    // NaN stands for a number that was not set.
    WIRE double ratio = NaN;
    WIRE bool open = true;
    WIRE Ref<RetryType> retry;
    WIRE Ref<WireSymbol> symbol;
    WIRE Ref<List<double>> bets;
    WIRE Ref<List<Ref<WireSymbol>>> symbols;
    WIRE Ref<List<Ref<RetryType>>> retries;
    WIRE Ref<Record> settings;
    RECEIVED Ref<List<Ref<List<Text>>>> reels;
    RECEIVED Ref<Map<Text, Text>> properties;
    RECEIVED Value anything;
    SENT double sent = 5;
};

class WireRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    SENT int id = 3;
};

// ----

class WireObject : public testing::Test {
protected:
    Ref<ManualClock> clock = ManualClock::install();

    void SetUp() override
    {
        OrvixEnvironment::current = OrvixEnvironment::Production;
        CommonSignals::init();
        OrvixDtoLibrary_Shared::init();
        // WireBase is left out of the list, which a later test relies on to write an object that
        // has no id.
        for (auto [wireClass, id] : {std::pair{&WireSample::record(), "Samp"}, {&WireSymbol::record(), "130"},
                 {&WireRequest::record(), "Requ"}})
            OrvixRPCObjectRepository::registerDTO(wireClass->object(), id);
    }
    // A test here adds an aspect listener that captures a local by reference and does not remove
    // it, so the aspects are restarted after each test.
    void TearDown() override { aspects::restart(); }

    // Puts the object under a key of a holder and reads it from there, so that its class comes
    // from "$" and not from T. The result is null when the object has no known type.
    template <class T = BaseOrvixRPCObject> static Ref<T> read(const char* text)
    {
        auto holder = make<JSONObject>();
        holder->putObject("it", JSONObject::fromString(text));
        return as<T>(holder->fromRPCType("it"));
    }
    static Text written(Ref<OrvixRPCObject> object) { return object->toJSONObject()->asString(); }
};

TEST_F(WireObject, IsReadAndWrittenAsItsClassDeclares)
{
    constexpr auto text = R"({"$":"Samp","length":7,"newName":"Fish","ratio":0.5,"open":false,"retry":"Prompt",)"
                          R"("symbol":{"$":"130","name":"L1"},"bets":[1,2.5],"symbols":[{"$":"130","name":"H1"},null],)"
                          R"("retries":["Automatic"],"settings":{"lines":["a"]},"reels":[["L1"],[]],)"
                          R"("properties":{"a":1},"anything":[{"b":2}]})";
    auto sample = read<WireSample>(text);
    EXPECT_EQ(sample->length, 7);
    EXPECT_EQ(sample->name, "Fish");
    EXPECT_EQ(sample->retry, RetryType::Prompt);
    EXPECT_EQ(sample->symbol->name, "L1");
    EXPECT_EQ(sample->reels->first()->first(), "L1");
    // The map is declared with Text values, so the number 1 arrives as the text "1".
    EXPECT_EQ(sample->properties->get("a"), "1");
    // A field of type Value has no declared shape: a JSON array becomes an Array and a JSON object
    // a Record.
    EXPECT_EQ(sample->anything.as<Array>()->first().as<Record>()->get("b"), Value(2));
    EXPECT_EQ(sample->getReflectedProperty("ratio"), Value(0.5));
    // The keys come in reverse order of declaration: the last field, sent, is first, then the
    // fields of the base class, and "$" is last. The text is compared exactly, so moving a field
    // in WireSample changes what is expected here. Items of a list keep their order, and a null
    // among them stays.
    EXPECT_EQ(written(sample),
        R"({"sent":5,"settings":{"lines":["a"]},"retries":["Automatic"],"symbols":[{"name":"H1","$":"130"},null],)"
        R"("bets":[1,2.5],"symbol":{"name":"L1","$":"130"},"retry":"Prompt","open":false,"ratio":0.5,)"
        R"("newName":"Fish","length":7,"$":"Samp"})");
}

TEST_F(WireObject, KeepsItsDefaultsForMissingKeys)
{
    auto empty = read<WireSample>(R"({"$":"Samp"})");
    EXPECT_EQ(empty->length, -1);
    EXPECT_EQ(empty->name, "nameless");
    EXPECT_TRUE(std::isnan(empty->ratio));
    EXPECT_EQ(empty->bets, nullptr);

    // A null is not the same as a missing key, because it overwrites the default: length becomes 0
    // rather than -1, and name becomes null rather than "nameless". A retry name that isn't known
    // gives null and no error.
    auto nulls =
        read<WireSample>(R"({"$":"Samp","length":null,"newName":null,"ratio":null,"bets":null,"retry":"Maybe"})");
    EXPECT_EQ(nulls->length, 0);
    EXPECT_TRUE(nulls->name.isNull());
    EXPECT_TRUE(std::isnan(nulls->ratio)) << "an optional number stays unset";
    EXPECT_EQ(nulls->bets, nullptr);
    EXPECT_EQ(nulls->retry, nullptr);
}

TEST_F(WireObject, RefusesWhatItCantHold)
{
    // Each line breaks a declared type: an object of another class in a field for a symbol, a text
    // in a list of symbols, and a number in place of a list.
    EXPECT_THROW(read(R"({"$":"Samp","symbol":{"$":"Samp"}})"), TypeError);
    EXPECT_THROW(read(R"({"$":"Samp","symbols":["L1"]})"), TypeError);
    EXPECT_THROW(read(R"({"$":"Samp","bets":5})"), TypeError);
    EXPECT_THROW(read(R"({"$":"Requ"})"), Error) << "a request is never read";
    EXPECT_THROW(make<BaseOrvixRPCObject>()->fromJSONObject(make<JSONObject>()), Error);
}

TEST_F(WireObject, OfAnUnknownTypeIsLeftOut)
{
    std::vector<Text> missing;
    Function<void(Text)> listener{make<Array>().get(), [&](Text id) { missing.push_back(id); }};
    OrvixRPCObjectRepository::TYPE_ID_NOT_REGISTERED()->add(listener);
    // The unknown entry is dropped from the list and leaves no null behind, so three entries
    // become two. A null in the text itself is kept, as the round trip above shows.
    auto sample =
        read<WireSample>(R"({"$":"Samp","symbol":{"$":"none"},"symbols":[{"$":130},{"$":"Gone"},{"$":"130"}]})");
    // The signal is static and the listener writes to a local vector, so it must be gone before
    // the test ends.
    OrvixRPCObjectRepository::TYPE_ID_NOT_REGISTERED()->remove(listener);
    EXPECT_EQ(sample->symbol, nullptr);
    EXPECT_EQ(sample->symbols->size(), 2) << "a type id may be a number";
    EXPECT_EQ(missing, (std::vector<Text>{"none", "Gone"}));
    EXPECT_EQ(read("{}"), nullptr);

    Text error;
    CommonSignals::notifyError->add(make<Array>().get(), [&](Text text) { error = text; });
    // An object without a registered id is still written, with null as its "$", and the error goes
    // to the signal instead of being thrown.
    EXPECT_EQ(written(make<WireBase>()), R"({"length":-1,"$":null})");
    EXPECT_EQ(error, "Null DTO Id for: tests.client.rpc::WireBase");
}

// Listeners are called twice. Phase 1 comes before the fields are read, so name is still null and
// a change to the JSON takes effect; phase 2 comes after, when name is already "changed".
TEST_F(WireObject, NotifiesListenersOfItsTypeWhenItIsRead)
{
    Text endIn;
    auto listeners = aspects::signalOf("OrvixRPCObject.Aspect.130", true);
    listeners->add(make<Array>().get(), [&](Ref<AspectJoinPoint> point) {
        auto data = point->data().as<Record>();
        auto symbol = data->get("orvixRPCObject").as<WireSymbol>();
        Text phase = data->get("phase").toText();
        symbol->putAppendix("phase" + phase, symbol->name);
        symbol->putAppendix("source", "listener");
        if (phase == "1")
            data->get("jsonObject").as<JSONObject>()->putString("name", "changed");
        // endIn is null for the first read, so neither phase stops it. The loop below sets it to
        // each phase in turn through the captured reference, and the halted read then gives null.
        point->setHaltExecution(phase == endIn);
    });
    constexpr auto text =
        R"({"$":"130","name":"L1","appendix":{"$":"uFrg","keys":["source"],"values":[{"$":"Pmko","value":"x"}]}})";
    auto symbol = read<WireSymbol>(text);
    EXPECT_EQ(symbol->name, "changed");
    EXPECT_EQ(symbol->getAppendixValue("phase1"), Value(nullptr));
    EXPECT_EQ(symbol->getAppendixValue("phase2"), Value("changed"));
    // The entry made in phase 1 is still there and still first, so the appendix in the text is
    // added to the existing one and does not replace it.
    EXPECT_EQ(symbol->appendix()->keys()->first(), Value("phase1"));
    for (auto phase : {"1", "2"}) {
        endIn = phase;
        EXPECT_EQ(read(text), nullptr) << phase;
    }
}

TEST_F(WireObject, HasAnAppendixForAdditionalData)
{
    auto symbol = make<WireSymbol>("L1");
    EXPECT_EQ(symbol->appendix(), nullptr);
    symbol->putAppendix("source", "lobby");
    symbol->putAppendix("n", 3.);
    symbol->putAppendix("ok", true);
    symbol->putAppendix("x", nullptr);
    symbol->putAppendix("f", 2.5);
    symbol->putAppendix("list", arrayOf(1, "a"));
    Text text = written(symbol);
    // Keys and values are two lists that match by position. Each value is wrapped according to its
    // kind: 3. gets the same id as the whole number 1 in the list, 2.5 gets another, and null has
    // an id but no value. Items of a list are wrapped one by one.
    EXPECT_EQ(text,
        R"({"name":"L1","appendix":{"values":[{"value":"lobby","$":"Pmko"},{"value":3,"$":"ZCYG"},)"
        R"({"value":true,"$":"1bMD"},{"$":"522M"},{"value":2.5,"$":"arvp"},)"
        R"({"value":[{"value":1,"$":"ZCYG"},{"value":"a","$":"Pmko"}],"$":"yeHx"}],)"
        R"("keys":["source","n","ok","x","f","list"],"$":"uFrg"},"$":"130"})");
    auto back = read<WireSymbol>(text.chars());
    EXPECT_EQ(written(back), text);
    // containsKey tells a stored null from a key that was never put.
    EXPECT_TRUE(back->appendix()->containsKey("x"));
    EXPECT_EQ(back->getAppendixValue("list").as<Array>()->items(), (std::vector<Value>{1, "a"}));
    EXPECT_EQ(BaseOrvixRPCObject::propertyOrAppendix(back, "name"), Value("L1"));
    EXPECT_EQ(BaseOrvixRPCObject::propertyOrAppendix(back, "n"), Value(3));
    EXPECT_EQ(BaseOrvixRPCObject::propertyOrAppendix(back, "none", "default"), Value("default"));
    // One key and no value: lists of different lengths can't be matched, so this is refused.
    EXPECT_THROW(read(R"({"$":"uFrg","keys":["a"],"values":[]})"), Error);
}

TEST_F(WireObject, WrapsPlainValues)
{
    auto map = make<HashMap>();
    auto set = make<HashSet>();
    auto symbol = make<WireSymbol>();
    // A double becomes a DynamicInteger when it is whole and fits in 32 bits. 3e9 is whole but
    // above 2147483647, so it stays a number. A wire object is passed on without a wrapper.
    for (auto& [value, wrapped] : std::vector<std::pair<Value, Text>>{
             {5., "DynamicInteger"},
             {5.5, "DynamicNumber"},
             {3e9, "DynamicNumber"},
             {map, "DynamicMap"},
             {make<Dictionary>(), "DynamicMap"},
             {set, "DynamicList"},
             {symbol, "WireSymbol"},
         })
        EXPECT_EQ(DynamicDtoUtils::toDynamicDTO(value).object()->classOf().simpleName(), wrapped);
    EXPECT_EQ(ValueHolderUtils::getValue(DynamicDtoUtils::toDynamicDTO(map)), Value(map));
    EXPECT_THROW(DynamicDtoUtils::toDynamicDTO(make<Record>()), Error);

    auto holder = make<DynamicDtoObject>();
    holder->value = symbol;
    EXPECT_EQ(holder->getValue(), Value(symbol));
    // A holder that contains another wrapper gives the plain value inside it.
    holder->value = make<DynamicString>("x");
    EXPECT_EQ(holder->getValue(), Value("x"));

    EXPECT_EQ(written(make<GenericData>()), R"({"object":{},"$":"42"})");
    auto data = read<GenericData>(written(make<GenericData>()->add("score", 3)->put("won", true)).chars());
    EXPECT_EQ(data->getReflectedProperty("object").as<Record>()->get("score"), Value(3));
    auto prizes = make<Dictionary>();
    prizes->set("coins", 5);
    for (Value entries : std::initializer_list<Value>{prizes, HashMap::fromDictionary(prizes)})
        EXPECT_EQ(
            written(make<GenericData>()->add("prizes", entries)), R"({"object":{"prizes":{"coins":5}},"$":"42"})");
}

// Each kind of container is made to hold itself, and writing it must end in an error instead of
// endless recursion. The last line makes sure that a failed write leaves no state behind that
// would spoil the next one.
TEST_F(WireObject, CannotContainItself)
{
    auto record = make<Record>();
    record->set("me", record);
    EXPECT_THROW(written(make<GenericData>(record)), Error);
    auto list = make<Array>();
    list->push(list);
    EXPECT_THROW(written(make<DynamicList>(list)), Error);
    auto map = make<HashMap>();
    map->put("me", map);
    EXPECT_THROW(written(make<DynamicMap>(map)), Error);
    auto holder = make<DynamicDtoObject>();
    holder->value = holder;
    EXPECT_THROW(written(holder), Error);
    EXPECT_NO_THROW(written(make<GenericData>()->add("score", 3))) << "the next request isn't affected";
}

TEST_F(WireObject, TheModulesRegisterTheirTypesWhenTheyStart)
{
    // Holds only as long as nothing in this process has started that module before, which is why
    // SetUp does not do it.
    EXPECT_FALSE(OrvixRPCObjectRepository::isRegistered("9y1H"));
    OrvixDtoLibrary_Module::init();
    EXPECT_TRUE(OrvixRPCObjectRepository::isRegistered("9y1H"));
}

#include "tests/client/rpc/WireObjectTest.classes.h"
