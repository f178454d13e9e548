/*
 * Turns a JSON answer into a tree of objects and answers a slot game's questions about it. The
 * repository picks a class for each object by its "$" id, so the classes must be registered before
 * the answer is read. The questions are worked out from the fields at each call and nothing is
 * cached, so they follow whatever the fields hold now. A null reference is an ordinary state here,
 * and the questions test for it before they follow it.
 */
#include "OrvixEnvironment.h"
#include "rpc/serialization/BaseOrvixRPCObject.h"
#include "rpc/serialization/OrvixRPCObjectRepository.h"
#include "tests/Test.h"

// A whole wire class of the size that most of them have, with just what it needs of others: its lines declare its
// fields once, and answer the game's questions.
namespace sample {

class Property : public BaseOrvixRPCObject {
    CLASS()
public:
    WIRE Text key;
    WIRE Text value;
};

class BasicUser : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double balance = 0;
};

class SpinResult : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double winAmount = 0;
};

class SpinData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<SpinResult> spinResult;
    RECEIVED bool respinRequired = false;
};

class FreeSpinsData : public BaseOrvixRPCObject {
    CLASS()
public:
    // An owed respin keeps free spins going even when the count is down to 0. Without spinData no
    // respin is owed, and the count alone decides.
    bool isFinished() const { return !(spinData && spinData->respinRequired) && spinsRemaining == 0; }

    RECEIVED Ref<SpinData> spinData;
    RECEIVED int spinsRemaining = 0;
};

class RoomStateExtraData : public BaseOrvixRPCObject {
    CLASS()
};

// The player's state in one slot room as the server keeps it: it comes when the room is entered, and with every spin.
// Machines with more to keep extend it.
class RoomState : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<BasicUser> user;
    RECEIVED double roomId = 0;
    // The regular spin in play.
    RECEIVED Ref<SpinData> spinData;
    RECEIVED Ref<FreeSpinsData> freeSpinsData;
    RECEIVED Ref<List<Ref<Property>>> properties;
    RECEIVED Ref<RoomStateExtraData> extraData;

    // Free spins come before the regular spin.
    Ref<SpinData> getCurrentSpinData() const
    {
        // When free spins are there but none of them has been played, this falls back to the
        // regular spin.
        return isFreeSpinsEnabled() && freeSpinsData->spinData ? freeSpinsData->spinData : spinData;
    }
    Ref<SpinResult> getCurrentSpinResult() const;
    // Looks at the regular spin even while free spins are on, and gives 0 when there is no spin or
    // no result yet.
    double getRegularSpinWinAmount() const
    {
        return spinData && spinData->spinResult ? spinData->spinResult->winAmount : 0;
    }
    bool hasPerformedSpinBefore() const { return bool(getCurrentSpinResult()); }

    bool isFreeSpinsEnabled() const { return bool(freeSpinsData); }
    bool isFreeSpinEnabledAndHasResult() const
    {
        return freeSpinsData && freeSpinsData->spinData && freeSpinsData->spinData->spinResult;
    }
    bool hasFreeSpinsDataSpinResult() const { return isFreeSpinEnabledAndHasResult(); }
    // Free spins have been granted, but none has been played yet.
    bool isFreeSpinsFirstActivation() const { return freeSpinsData && !freeSpinsData->spinData; }
    bool isFreeSpinsActiveAndHasMoreSpins() const { return freeSpinsData && !freeSpinsData->isFinished(); }
    bool isFreeSpinsHasResultAndMoreSpins() const
    {
        return isFreeSpinEnabledAndHasResult() && isFreeSpinsActiveAndHasMoreSpins();
    }

    // With no spin at all there is nothing left to acknowledge, so the answer is true.
    bool wasLastSpinAcknowledged() const { return !getCurrentSpinData() || !getCurrentSpinData()->respinRequired; }
    // Asks the regular spin alone. Free spins that are still running don't make it false, unlike
    // in isSpinSessionFinished.
    bool isStartingNewSpinSession() const { return !spinData || !spinData->respinRequired; }
    virtual bool isSpinSessionFinished() const;
    // Of machines that have one.
    virtual Ref<Object> getBonusGame() const { return nullptr; }

    Ref<List<Ref<Property>>> getProperties() const { return properties; }
    bool hasProperty(Text key) const { return bool(find(key)); }
    Text getProperty(Text key, Text defaultValue = nullptr) const;
    // A value that is there and begins with no number is an error.
    int getPropertyInt(Text key, int defaultValue = 0) const;
    double getPropertyNumber(Text key, double defaultValue = 0) const;

private:
    Ref<Property> find(const Text& key) const;
    double numberOf(const Text& key, double defaultValue, double (*parse)(std::string_view), const char* type) const;
};

// The free spin must have a result here, while getCurrentSpinData is content with the spin itself,
// so the two can speak of different spins. In the test below the free spin has no result: the
// current spin is the free one, but the current result is the regular one with 20.
Ref<SpinResult> RoomState::getCurrentSpinResult() const
{
    if (isFreeSpinEnabledAndHasResult())
        return freeSpinsData->spinData->spinResult;
    return spinData ? spinData->spinResult : nullptr;
}

bool RoomState::isSpinSessionFinished() const
{
    // Without a regular spin the session counts as finished, whatever the free spins say.
    return !spinData || (!spinData->respinRequired && !isFreeSpinsActiveAndHasMoreSpins());
}

// The first entry with the key wins and later duplicates are ignored. A missing list is treated
// like an empty one.
Ref<Property> RoomState::find(const Text& key) const
{
    if (properties)
        for (auto property : properties)
            if (property->key == key)
                return property;
    return nullptr;
}

Text RoomState::getProperty(Text key, Text defaultValue) const
{
    auto property = find(key);
    // The default stands in for a missing key only. A property that is there with a null value
    // gives null.
    return property ? property->value : defaultValue;
}

// Both number getters share this and differ in the parser they pass. The parser returns a double
// so that NaN can report that there was no number. The type is used in the error text alone.
double RoomState::numberOf(
    const Text& key, double defaultValue, double (*parse)(std::string_view), const char* type) const
{
    if (!hasProperty(key))
        return defaultValue;
    Text value = getProperty(key);
    double number = parse(value.orEmpty());
    if (std::isnan(number))
        throw Error(Text("Illegal ") + type + " value for property '" + key + "' - " + value);
    return number;
}

int RoomState::getPropertyInt(Text key, int defaultValue) const
{
    // Narrowed only after numberOf has checked for NaN, which an int could not carry.
    return toInt32(numberOf(key, defaultValue, leadingInteger, "int"));
}

double RoomState::getPropertyNumber(Text key, double defaultValue) const
{
    return numberOf(key, defaultValue, leadingNumber, "Number");
}

} // namespace sample

TEST(RoomState, IsReadFromAnAnswerAndAnswersTheRoomsQuestions)
{
    using namespace sample;
    OrvixEnvironment::current = OrvixEnvironment::Production;
    const std::pair<const Class&, const char*> types[] = {{RoomState::record(), "s95"}, {Property::record(), "s74"},
        {SpinData::record(), "s61"}, {SpinResult::record(), "s135"}, {FreeSpinsData::record(), "s55"},
        {BasicUser::record(), "s386"}};
    for (auto& [type, id] : types)
        OrvixRPCObjectRepository::registerDTO(type.object(), id);

    // The free spins have 0 remaining but owe a respin, and the regular spin leaves respinRequired
    // out, so it stays false. The key "reel" comes twice on purpose.
    auto json = JSONObject::fromString(R"({"$":"s95","user":{"$":"s386","balance":500},"roomId":7,
        "spinData":{"$":"s61","spinResult":{"$":"s135","winAmount":20}},
        "freeSpinsData":{"$":"s55","spinsRemaining":0,"spinData":{"$":"s61","respinRequired":true}},
        "properties":[{"$":"s74","key":"reel","value":"0x1F"},{"$":"s74","key":"reel","value":"2"},
                      {"$":"s74","key":"odd","value":"abc"}]})");
    auto state = as<RoomState>(OrvixRPCObjectRepository::fromJSONObject(json));
    EXPECT_EQ(state->user->balance, 500);
    EXPECT_EQ(state->getReflectedProperty("roomId"), Value(7));
    EXPECT_EQ(state->getRegularSpinWinAmount(), 20);
    EXPECT_TRUE(state->isFreeSpinsActiveAndHasMoreSpins()) << "a respin is still to come";
    EXPECT_FALSE(state->isSpinSessionFinished());
    EXPECT_TRUE(state->isStartingNewSpinSession());
    // The first "reel" is "0x1F", read as hexadecimal: 1 * 16 + 15 = 31. The second one, "2", is
    // not reached.
    EXPECT_EQ(state->getPropertyInt("reel"), 31);
    EXPECT_EQ(state->getPropertyInt("none", 5), 5);
    EXPECT_THROW(state->getPropertyNumber("odd"), Error);
    EXPECT_EQ(state->extraData, nullptr);
}

#include "tests/client/rpc/RoomStateTest.classes.h"
