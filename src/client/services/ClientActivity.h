#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Reports to the analysts what the player has done. Besides its type, a report has up to five texts, five integers,
// five numbers and five booleans. Only the values that were logged are sent.
class ClientActivity : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit ClientActivity(Text activityType = nullptr) : activityType(std::move(activityType)) {}
    static Ref<ClientActivity> create(Text activityType) { return make<ClientActivity>(activityType); }

    // These functions add a value to the report. Further values are lost if there are already five of the same kind.
    Ref<ClientActivity> log(Text text) { return put("string", stringIndex, text); }
    Ref<ClientActivity> logInt(int integer) { return put("int", intIndex, integer); }
    Ref<ClientActivity> logNumber(double number) { return put("number", numberIndex, number); }
    Ref<ClientActivity> logBoolean(bool flag) { return put("boolean", booleanIndex, flag); }

    SENT Text activityType;
    // The time since the start of the application, in milliseconds. Set when the report is sent.
    SENT int applicationRunningTime = 0;
    // The id of the open room, or the negative id of the open lobby page. Set when the report is sent.
    double roomOrLobbyId = NaN;

    Text string1, string2, string3, string4, string5;
    int int1 = 0, int2 = 0, int3 = 0, int4 = 0, int5 = 0;
    double number1 = NaN, number2 = NaN, number3 = NaN, number4 = NaN, number5 = NaN;
    bool boolean1 = false, boolean2 = false, boolean3 = false, boolean4 = false, boolean5 = false;
    // How many values of each kind have been logged.
    int stringIndex = 0, intIndex = 0, numberIndex = 0, booleanIndex = 0;

    Ref<JSONObject> toJSONObject() override;

private:
    UNLISTED Ref<ClientActivity> put(const char* kind, int& index, const Value& value);
};
