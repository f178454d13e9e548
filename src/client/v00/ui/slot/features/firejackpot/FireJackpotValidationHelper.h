#pragma once

#include "runtime/Runtime.h"

// Tells developers when the server's fire jackpot has a reward that the machine can't present.
class FireJackpotValidationHelper : public Object {
    CLASS()
public:
    // Answers whether all is well; so it is in a room without that jackpot.
    static bool validate(Text programName, Ref<List<Text>> rewardNames);
};
