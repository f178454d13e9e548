#pragma once

#include "runtime/Runtime.h"

// Limits how often the player can send a like to the same player.
class LikesSentInterval : public Object {
    CLASS()
public:
    static inline int likeGracePeriodMillis = 0;

    static void markLikeSent(double userId);
    static bool isLikeSendingPossible(double userId);
};
