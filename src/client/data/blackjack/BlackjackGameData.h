#pragma once

#include "data/blackjack/BlackjackResultType.h"
#include "data/cards/CardTableRecords.h"
#include "data/table/TableRecords.h"

class BlackjackGameStatus : public Enum {
    CLASS()
public:
    static Constant<BlackjackGameStatus> Pending, PlacingBets, Playing, PlayingInsurance, Completed;

    bool wereCardsGiveToPlayers() const;
};

class BlackjackHandState : public Enum {
    CLASS()
public:
    static Constant<BlackjackHandState> Playing, Stand, Busted;

    bool isCompleted() const;
};

class BlackjackCard : public TableCard {
    CLASS()
public:
    bool isAce() const { return number == 1; }
};

// The cards of the dealer or of a player.
class BlackjackPlayerHand : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit BlackjackPlayerHand(Ref<List<Ref<BlackjackCard>>> cards = nullptr,
        Ref<BlackjackHandState> handState = nullptr, bool wasDoubled = false)
        : cards(cards), handState(handState), wasDoubled(wasDoubled)
    {
    }

    RECEIVED Ref<List<Ref<BlackjackCard>>> cards;
    RECEIVED Ref<BlackjackHandState> handState;
    RECEIVED bool wasDoubled;
    // The coins that the hand has won. NaN in a hand that the client itself has created.
    RECEIVED double winAmount = NaN;

    Ref<BlackjackCard> getCard(int index) const { return (*cards)[index]; }
    bool holdsTwoCards() const { return cards && cards->size() == 2; }
    bool dealtWithBlackjack() const;
    // Whether the hand is a blackjack whose first card is the ace.
    bool dealtWithAceBlackjack() const { return dealtWithBlackjack() && getCard(0)->isAce(); }
    // Returns a new hand that contains only the first card of this one.
    Ref<BlackjackPlayerHand> createForSplit() const;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

class BlackjackGamePlayerData : public TablePlayerData {
    CLASS()
public:
    RECEIVED double betEndTime = 0, betAmount = 0, winAmount = 0;
    // The number of the player's latest action that the server has accepted.
    RECEIVED int actionRevision = 0;
    // The player's hands. There is a second one only after a split.
    RECEIVED Ref<BlackjackPlayerHand> hand1, hand2;
    RECEIVED bool insuranceRequested = false;

    bool isPlayingInGame() const { return bool(hand1); }
    // Returns the first hand that is still in play, 0 or 1, or -1 if there is none.
    int getActivePlayingHand() const;
    bool isActive() const { return getActivePlayingHand() != -1; }
};

class BlackjackGameEvent : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double time = 0;
    RECEIVED Text name;
    RECEIVED Ref<Record> data;
    RECEIVED Ref<BlackjackGamePlayerData> joiningPlayer;
};

// The result of a single hand.
class BlackjackPlayerResult : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED int seatNumber = 0, hand = 0;
    RECEIVED double winAmount = 0;
    RECEIVED Ref<BlackjackResultType> resultType;
    RECEIVED double balance = 0, xpScore = 0;
};

class BlackjackGameData : public CardTableGameData {
    CLASS()
public:
    RECEIVED Ref<BlackjackGameStatus> gameStatus;
    RECEIVED Ref<List<Ref<BlackjackGamePlayerData>>> players;
    RECEIVED int lastTimeToBet = 0, durationMillis = 0;
    RECEIVED Ref<BlackjackPlayerHand> dealerHand;
    RECEIVED double currentPlayerIdTurn = 0;
    // When the time for bets, for insurance and for the player's move ends, in the server's time.
    RECEIVED double placingBetsEndTime = 0, insuranceEndTime = 0, playerActionEndTime = 0;
    RECEIVED Ref<List<Ref<BlackjackGameEvent>>> events;
    RECEIVED Ref<List<Ref<BlackjackPlayerResult>>> results;

    // Whether this is the response to a "double" that the server has accepted.
    bool doubleHitApproved = false;

    Ref<BlackjackGamePlayerData> getPlayer(double playerId) const;
    Ref<BlackjackGamePlayerData> getPlayerAtSeat(int seatNumber) const;
    // Returns the data of the current player, or null if the player has left the table.
    Ref<BlackjackGamePlayerData> getAppUser() const;
    Ref<BlackjackGamePlayerData> getActivePlayer() const;
    // Whether it is the player's turn. An offer of insurance doesn't count as a turn.
    bool isAppUserCurrentlyPlaying() const;

    Ref<Enum> status() const override { return gameStatus; }
    bool isCompleted() const override { return gameStatus == BlackjackGameStatus::Completed; }
    std::vector<Ref<TablePlayerData>> seated() const override;
    Ref<TablePlayerData> appUserSeat() const override { return getAppUser(); }
};
