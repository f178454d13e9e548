#pragma once

#include "runtime/Runtime.h"

// When a question that the player has put off may be asked again. A system parameter holds the hours between two
// showings, as "24,72,168": the last number goes on for ever, and one below 0 ends the asking. Without the parameter
// the question is never due.
class IntervalConfigHelper : public Object {
    CLASS()
public:
    static bool isNextIntervalNow(Text parameter, int hoursPassed);
    // At each showing.
    static void advanceCookieIntervals(Text parameter);

    // By the server's time of the last showing, which the application's store has under that key.
    static bool isDue(Text parameter, Text lastDisplayKey);
    static void noteDisplay(Text lastDisplayKey);
    // False where the parameter names no level.
    static bool isPlayerBelow(Text minLevelParameter);
};
