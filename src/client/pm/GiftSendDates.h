#pragma once

#include "runtime/Runtime.h"

// Limits how often the player can send a gift to the same friend. The times are saved on the device. A friend is
// identified by the user id as a text, or by a Facebook id.
class GiftSendDates : public Object {
    CLASS()
public:
    // How long the player must wait before sending another gift to the same friend, in milliseconds. No gifts can be
    // sent while this is NaN.
    static inline double giftsGracePeriodMillis = NaN;

    static bool isGiftSendingPossible(Text userId);
    static void markGiftSentNow(Text userId);
    // Remembers that all these friends have just been sent a gift.
    static void markGiftsSentNow(Ref<List<Text>> userIds);
    // Allows the player to send gifts to these friends again at once. Called when the server has refused the gifts.
    static void forgetGifts(Ref<List<Text>> userIds);

private:
    static Ref<Map<Text, double>> dates();
    static void write();

    static inline Ref<Map<Text, double>> _dates;
};
