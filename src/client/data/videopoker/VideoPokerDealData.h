#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class VideoPokerCardRank : public Enum {
    CLASS()
public:
    static Constant<VideoPokerCardRank> Two, Three, Four, Five, Six, Seven, Eight, Nine, Ten, Jack, Queen, King, Ace;

    // As in the corner of the card: "10", "J".
    PROPERTY Text sign() const;
};

class VideoPokerCardSuit : public Enum {
    CLASS()
public:
    static Constant<VideoPokerCardSuit> Diamonds, Clubs, Hearts, Spades;
};

class VideoPokerPayoff : public Enum {
    CLASS()
public:
    static Constant<VideoPokerPayoff> RoyalFlush, StraightFlush, FourOfAKind, FullHouse, Flush, Straight, ThreeOfAKind,
        TwoPair, JacksOrBetter, FourDeuces, WildRoyalFlush, FiveOfAKind;
};

class VideoPokerCard : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit VideoPokerCard(Ref<VideoPokerCardRank> rank = nullptr, Ref<VideoPokerCardSuit> suit = nullptr)
        : rank(rank), suit(suit)
    {
    }

    WIRE Ref<VideoPokerCardRank> rank;
    WIRE Ref<VideoPokerCardSuit> suit;
};

class VideoPokerWinData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double winAmount = 0;
    RECEIVED Ref<VideoPokerPayoff> payoff;
    // Of the cards that make the win.
    RECEIVED Ref<List<int>> cardIndices;
};

class VideoPokerHand : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit VideoPokerHand(Ref<List<Ref<VideoPokerCard>>> cards = nullptr) : cards(cards) {}

    WIRE Ref<List<Ref<VideoPokerCard>>> cards;
    // Null when the hand doesn't win.
    RECEIVED Ref<VideoPokerWinData> winData;

    // Null when there is none.
    Ref<VideoPokerCard> getCardAtIndex(int index) const;
};

// A game after its latest deal or draw.
class VideoPokerDealData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<VideoPokerHand>>> hands;
    // 0 when the game is over.
    RECEIVED int drawRoundsLeft = 0;
    RECEIVED double totalBets = 0;

    // The one on which the player holds cards; null without hands.
    Ref<VideoPokerHand> getMainHand() const;
    bool hasAnyWin() const;
    PROPERTY double totalWinAmount() const;
};
