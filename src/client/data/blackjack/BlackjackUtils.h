#pragma once

#include "runtime/Runtime.h"

class BlackjackCard;
class BlackjackGamePlayerData;
class RaraClip;

// Works out which scores to show and which moves to offer. The server decides who wins.
class BlackjackUtils : public Object {
    CLASS()
public:
    // Returns the score of the cards. Counts an ace as 11 if the score stays within 21 that way.
    static int computeHighScore(Ref<List<Ref<BlackjackCard>>> cards);
    // Returns the score of the cards. Counts every ace as 1.
    static int computeLowScore(Ref<List<Ref<BlackjackCard>>> cards);
    // Returns both scores, such as "17/7", or only one if they are the same.
    static Text computeHighLowScores(Ref<List<Ref<BlackjackCard>>> cards, Text separator);
    // Returns the high score and then the low score.
    static Ref<List<int>> computeCardsValue(Ref<List<Ref<BlackjackCard>>> cards);

    static bool isPlaying(Ref<BlackjackGamePlayerData> player);
    // Whether the player has two cards with the same number. A ten and a queen can't be split.
    static bool isSplitPossible(Ref<BlackjackGamePlayerData> player);
    static bool isDoubleHitPossible(Ref<BlackjackGamePlayerData> player);

    // Creates the clip of a card. A card without a suit shows no face.
    static Ref<RaraClip> createCardClip(Ref<BlackjackCard> card);
    static Ref<BlackjackCard> getCard(Ref<RaraClip> cardClip);
};
