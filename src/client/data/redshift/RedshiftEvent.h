#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Something that the analysts count: a name, and values in numbered places. What is not set is sent as null.
//
//     RedshiftEventPm::instance->logEvent(make<RedshiftEvent>("out_of_coins")->logString(source)->logNumber(bet));
class RedshiftEvent : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit RedshiftEvent(Text eventName = nullptr) : eventName(std::move(eventName)) {}
    static Ref<RedshiftEvent> create(Text eventName) { return make<RedshiftEvent>(eventName); }

    // Into the next place of its kind; from the eleventh on they are lost.
    Ref<RedshiftEvent> logString(Text text);
    Ref<RedshiftEvent> logNumber(double number);
    Ref<RedshiftEvent> logLongString(Text text);
    Ref<RedshiftEvent> logCoins(double amount);
    // All ten places at once: those without a value get null, or 0.
    void logStrings(Rest texts);
    void logNumbers(Rest numbers);

    // -1 for the player.
    SENT double userId = -1;
    SENT Text eventName;
    SENT double coins = NaN;
    SENT Text string1, string2, string3, string4, string5, string6, string7, string8, string9, string10;
    SENT double number1 = NaN, number2 = NaN, number3 = NaN, number4 = NaN, number5 = NaN;
    SENT double number6 = NaN, number7 = NaN, number8 = NaN, number9 = NaN, number10 = NaN;
    SENT Text longString;

    // How many have been logged.
    int stringIndex = 0, numberIndex = 0;
};
