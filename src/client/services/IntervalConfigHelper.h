#pragma once

#include "runtime/Runtime.h"

// Decides when a question that the player has put off is asked again. A system parameter contains the hours between two
// questions, such as "24,72,168". The last number is used again and again, and a negative one means that the question
// isn't repeated. Without the parameter, it is never asked.
class IntervalConfigHelper : public Object {
    CLASS()
public:
    static bool isNextIntervalNow(Text parameter, int hoursPassed);
    // Must be called each time the question is shown.
    static void advanceCookieIntervals(Text parameter);

    // lastDisplayKey is the key with which the device saves the time of the last question.
    static bool isDue(Text parameter, Text lastDisplayKey);
    static void noteDisplay(Text lastDisplayKey);
    // Returns false if the parameter contains no level.
    static bool isPlayerBelow(Text minLevelParameter);
};
