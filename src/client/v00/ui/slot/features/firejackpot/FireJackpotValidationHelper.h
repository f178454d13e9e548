#pragma once

#include "runtime/Runtime.h"

// Shows developers a message if the server's fire jackpot has a reward that the machine can't display.
class FireJackpotValidationHelper : public Object {
    CLASS()
public:
    // Returns true if `rewardNames` contains all rewards of the room's jackpot with the name `programName`, or if the
    // room doesn't have that jackpot.
    static bool validate(Text programName, Ref<List<Text>> rewardNames);
};
