#pragma once

#include "runtime/Runtime.h"

class BlackjackCard;
class BlackjackGamePlayerData;
class RaraClip;

// The rules by which hands are shown and moves are offered. Busts and wins are the server's to decide.
class BlackjackUtils : public Object {
    CLASS()
public:
    // An ace counts 11 where the hand stays within 21.
    static int computeHighScore(Ref<List<Ref<BlackjackCard>>> cards);
    // Every ace counts 1.
    static int computeLowScore(Ref<List<Ref<BlackjackCard>>> cards);
    // "17/7" for a soft hand, else "17".
    static Text computeHighLowScores(Ref<List<Ref<BlackjackCard>>> cards, Text separator);
    // The high value, then the low one.
    static Ref<List<int>> computeCardsValue(Ref<List<Ref<BlackjackCard>>> cards);

    static bool isPlaying(Ref<BlackjackGamePlayerData> player);
    // Takes a pair: a ten and a queen are none.
    static bool isSplitPossible(Ref<BlackjackGamePlayerData> player);
    static bool isDoubleHitPossible(Ref<BlackjackGamePlayerData> player);

    // Shows no face for a card without a suit.
    static Ref<RaraClip> createCardClip(Ref<BlackjackCard> card);
    static Ref<BlackjackCard> getCard(Ref<RaraClip> cardClip);
};
