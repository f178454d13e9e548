#pragma once

#include "runtime/Runtime.h"

// Decides when a question that the player has put off is asked again. A system parameter contains the hours between two
// questions, such as "24,72,168". The last number is used again and again, and a negative one means that the question
// isn't repeated. Without the parameter, it is never asked.
class IntervalConfigHelper : public Object {
    CLASS()
public:
    static bool isNextIntervalNow(Text parameter, int hoursPassed);
    // Counts how often the question was shown, so that the next interval applies. Must be called each time it is shown.
    static void advanceCookieIntervals(Text parameter);

    // Returns whether the question must be asked now. lastDisplayKey is the key with which the device saves the time of
    // the last question.
    static bool isDue(Text parameter, Text lastDisplayKey);
    // Saves the current time as the time of the last question.
    static void noteDisplay(Text lastDisplayKey);
    // Returns whether the player's level is below the level in this system parameter. Returns false if the parameter
    // contains no level.
    static bool isPlayerBelow(Text minLevelParameter);
};
