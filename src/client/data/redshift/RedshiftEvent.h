#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// An event for the analysts. It has a name and numbered values, which are null if they are not set:
//
//     RedshiftEventPm::instance->logEvent(make<RedshiftEvent>("out_of_coins")->logString(source)->logNumber(bet));
class RedshiftEvent : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit RedshiftEvent(Text eventName = nullptr) : eventName(std::move(eventName)) {}
    static Ref<RedshiftEvent> create(Text eventName) { return make<RedshiftEvent>(eventName); }

    // Each of these functions sets the next value of its kind, for example `string2` after `string1`. Only the first
    // ten values are kept.
    Ref<RedshiftEvent> logString(Text text);
    Ref<RedshiftEvent> logNumber(double number);
    Ref<RedshiftEvent> logLongString(Text text);
    Ref<RedshiftEvent> logCoins(double amount);
    // These functions set all ten values. Missing ones become null or 0.
    void logStrings(Rest texts);
    void logNumbers(Rest numbers);

    // The id of the player whom the event is about. -1 stands for the current player.
    SENT double userId = -1;
    SENT Text eventName;
    SENT double coins = NaN;
    SENT Text string1, string2, string3, string4, string5, string6, string7, string8, string9, string10;
    SENT double number1 = NaN, number2 = NaN, number3 = NaN, number4 = NaN, number5 = NaN;
    SENT double number6 = NaN, number7 = NaN, number8 = NaN, number9 = NaN, number10 = NaN;
    SENT Text longString;

    // How many values were set so far.
    int stringIndex = 0, numberIndex = 0;
};
