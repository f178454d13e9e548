#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class VideoPokerCardRank : public Enum {
    CLASS()
public:
    static Constant<VideoPokerCardRank> Two, Three, Four, Five, Six, Seven, Eight, Nine, Ten, Jack, Queen, King, Ace;

    // Returns the text in the corner of the card, such as "10" or "J".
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
    // The positions of the cards that are part of the winning combination.
    RECEIVED Ref<List<int>> cardIndices;
};

class VideoPokerHand : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit VideoPokerHand(Ref<List<Ref<VideoPokerCard>>> cards = nullptr) : cards(cards) {}

    WIRE Ref<List<Ref<VideoPokerCard>>> cards;
    // What the hand has won. Null if it doesn't win.
    RECEIVED Ref<VideoPokerWinData> winData;

    // Returns the card at this position, or null if there is none.
    Ref<VideoPokerCard> getCardAtIndex(int index) const;
};

// The state of the game after cards were dealt.
class VideoPokerDealData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<VideoPokerHand>>> hands;
    // How many times the player can still replace cards; 0 if the game is over.
    RECEIVED int drawRoundsLeft = 0;
    RECEIVED double totalBets = 0;

    // Returns the hand in which the player holds cards, or null if there are no hands.
    Ref<VideoPokerHand> getMainHand() const;
    bool hasAnyWin() const;
    PROPERTY double totalWinAmount() const;
};
