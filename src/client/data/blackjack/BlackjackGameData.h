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

// The dealer's or a player's.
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
    // NaN only in a hand that the client made.
    RECEIVED double winAmount = NaN;

    Ref<BlackjackCard> getCard(int index) const { return (*cards)[index]; }
    bool holdsTwoCards() const { return cards && cards->size() == 2; }
    bool dealtWithBlackjack() const;
    // Only with the ace as the first card.
    bool dealtWithAceBlackjack() const { return dealtWithBlackjack() && getCard(0)->isAce(); }
    // A new hand in play, of this one's first card.
    Ref<BlackjackPlayerHand> createForSplit() const;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};

class BlackjackGamePlayerData : public TablePlayerData {
    CLASS()
public:
    RECEIVED double betEndTime = 0, betAmount = 0, winAmount = 0;
    // The last one that the server took.
    RECEIVED int actionRevision = 0;
    // The second is made by a split.
    RECEIVED Ref<BlackjackPlayerHand> hand1, hand2;
    RECEIVED bool insuranceRequested = false;

    bool isPlayingInGame() const { return bool(hand1); }
    // The first hand that can still act: 0 or 1, and -1 for none.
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

// Of one settled hand.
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
    // By the server's clock.
    RECEIVED double placingBetsEndTime = 0, insuranceEndTime = 0, playerActionEndTime = 0;
    RECEIVED Ref<List<Ref<BlackjackGameEvent>>> events;
    RECEIVED Ref<List<Ref<BlackjackPlayerResult>>> results;

    // This snapshot answers a double that the server took.
    bool doubleHitApproved = false;

    Ref<BlackjackGamePlayerData> getPlayer(double playerId) const;
    Ref<BlackjackGamePlayerData> getPlayerAtSeat(int seatNumber) const;
    // Null when the player is no longer at the table.
    Ref<BlackjackGamePlayerData> getAppUser() const;
    Ref<BlackjackGamePlayerData> getActivePlayer() const;
    // Whether the table waits for a move of this player. The offer of insurance is none.
    bool isAppUserCurrentlyPlaying() const;

    Ref<Enum> status() const override { return gameStatus; }
    bool isCompleted() const override { return gameStatus == BlackjackGameStatus::Completed; }
    std::vector<Ref<TablePlayerData>> seated() const override;
    Ref<TablePlayerData> appUserSeat() const override { return getAppUser(); }
};
