#pragma once

#include "runtime/Runtime.h"

// How often the player may like the same player.
class LikesSentInterval : public Object {
    CLASS()
public:
    static inline int likeGracePeriodMillis = 0;

    static void markLikeSent(double userId);
    static bool isLikeSendingPossible(double userId);
};
