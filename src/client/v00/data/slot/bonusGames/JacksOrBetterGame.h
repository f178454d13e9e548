#pragma once

#include "data/app/CommandRequestMessage.h"
#include "runtime/Enum.h"

class BasicUser;

// The winning hands of the poker game, and what they pay.
class PokerWinningHand : public Enum {
    CLASS()
public:
    static Constant<PokerWinningHand> RoyalFlush, StraightFlush, Quads, FullHouse, Flush, Straight, Trips, TwoPair,
        JacksOrBetter;
    static Ref<PokerWinningHand> from(Text name) { return constantNamed<PokerWinningHand>(name); }

    PROPERTY Text displayName() const;
    // The rank among the winning hands, beginning with 1 for the lowest.
    PROPERTY int order() const;
    PROPERTY double factor() const;
    PROPERTY void setFactor(double factor);
};

// The player's cards, and what they win.
class JacksOrBetterHand : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED bool finished = false;
    RECEIVED double winAmount = 0;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;

    // The ids of the cards, and the positions of the cards that win. Both are counted from 0, whereas the server counts
    // from 1.
    Ref<List<int>> getCardsIds() const { return _cardsIds; }
    Ref<List<int>> getWinningLocations() const { return _winningLocations; }
    // Returns which winning hand the cards form, or null if they win nothing.
    Ref<PokerWinningHand> getWinningType() const { return _winningType; }
    PROPERTY Text winningType() const { return _winningType ? _winningType->name() : nullptr; }
    PROPERTY void setWinningType(Text name) { _winningType = PokerWinningHand::from(name); }

private:
    RECEIVED_AS("cardsIds") Ref<List<int>> _cardsIds;
    RECEIVED_AS("winningLocations") Ref<List<int>> _winningLocations;
    Ref<PokerWinningHand> _winningType;
};

// A game of five-card poker that a spin has won, with several rounds.
class JacksOrBetterGame : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int roundsLeft = 0;
    RECEIVED double roundBet = 0;
    RECEIVED Ref<JacksOrBetterHand> previousHand, currentHand;
    RECEIVED double winAmount = 0;

    PROPERTY bool gameOver() const { return roundsLeft == 0 && currentHand && currentHand->finished; }
    PROPERTY bool firstRound() const { return !previousHand; }
};

class JacksOrBetteDealRequest : public CommandRequestMessage {
    CLASS()
public:
    explicit JacksOrBetteDealRequest(Ref<List<int>> heldCards = nullptr, double roomId = 0)
        : roomId(roomId), heldCards(std::move(heldCards))
    {
    }

    SENT double roomId;
    SENT Ref<List<int>> heldCards;
};

class JacksOrBetteDealResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<JacksOrBetterGame> game;
    RECEIVED Ref<BasicUser> basicUser;
};
