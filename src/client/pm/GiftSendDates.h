#pragma once

#include "runtime/Runtime.h"

// How often the player may send a gift to the same friend. The device keeps the times. A friend is known by the user
// id as a text, or by an id of the social network.
class GiftSendDates : public Object {
    CLASS()
public:
    // While it is NaN no gift is possible.
    static inline double giftsGracePeriodMillis = NaN;

    static bool isGiftSendingPossible(Text userId);
    static void markGiftSentNow(Text userId);
    // With one write for all.
    static void markGiftsSentNow(Ref<List<Text>> userIds);
    // The server has refused them.
    static void forgetGifts(Ref<List<Text>> userIds);

private:
    static Ref<Map<Text, double>> dates();
    static void write();

    static inline Ref<Map<Text, double>> _dates;
};
