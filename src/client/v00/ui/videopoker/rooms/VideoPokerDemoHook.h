#pragma once

#include "data/lobby/DemoHook.h"

class VideoPokerHand;

// Lets testers choose the next hand that the server deals.
class VideoPokerDemoHook : public Object {
    CLASS()
public:
    static Ref<DemoHook> create(Text label, Ref<VideoPokerHand> hand);
};

// Creates sample hands for testers, one for each payoff (winning combination). Only payoffs that need wild cards
// contain Twos, so that the other hands win the same in all rooms.
class VideoPokerHookHandGenerator : public Object {
    CLASS()
public:
    static Ref<VideoPokerHand> generateRoyalFlushHand() { return handOf("10S JS QS KS AS"); }
    static Ref<VideoPokerHand> generateFourDeucesHand() { return handOf("2D 2C 2H 2S 7H"); }
    static Ref<VideoPokerHand> generateWildRoyalFlush() { return handOf("10H JH 2C KH AH"); }
    static Ref<VideoPokerHand> generateFiveOfAKind() { return handOf("8D 8C 8H 2S 2D"); }
    static Ref<VideoPokerHand> generateStraightFlushHand() { return handOf("5C 6C 7C 8C 9C"); }
    static Ref<VideoPokerHand> generateFourOFAKindHand() { return handOf("9D 9C 9H 9S 4H"); }
    static Ref<VideoPokerHand> generateFullHouseHand() { return handOf("KD KC KH 6S 6H"); }
    static Ref<VideoPokerHand> generateFlushHand() { return handOf("3D 6D 9D JD AD"); }
    static Ref<VideoPokerHand> generateStraightHand() { return handOf("6D 7C 8H 9S 10H"); }
    static Ref<VideoPokerHand> generateThreeOFAKindHand() { return handOf("7D 7C 7H JS 4H"); }
    static Ref<VideoPokerHand> generateTwoPairHand() { return handOf("5D 5C 10H 10S AH"); }
    static Ref<VideoPokerHand> generateJackOrBetterHand() { return handOf("QD 4C QH 7S 9H"); }

private:
    // Returns the hand with these cards. Each card is written as its rank and the first letter of its suit, such as
    // "10S".
    static Ref<VideoPokerHand> handOf(Text cards);
};
