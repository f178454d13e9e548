#pragma once

#include "runtime/Runtime.h"

class BasicUser;
class DoubleOrNothingGambleRequest;
class DoubleOrNothingGame;
class DoubleOrNothingResponse;
class JacksOrBetteDealRequest;
class JacksOrBetteDealResponse;
class JacksOrBetterGame;
class OrvixRPC;
class OrvixRPCObject;
class SlotMachinePm;

// Reports that a move in a bonus game has failed, or that its response was invalid.
class BonusGameFailedMessage : public Object {
    CLASS()
};

// Sends moves to the server, and passes its responses on to the room. If a response is lost, the request is sent again,
// because the server may already have executed the move.
class BonusGameCommand : public Object {
    CLASS()
public:
    INJECT Function<void(Ref<Object>)> dispatchMessage;

protected:
    void send(Text facade, Text method, Ref<OrvixRPCObject> request, Ref<Class> answerClass);

private:
    ON_DESTROY void destroy();

    // The call for the last move.
    Ref<OrvixRPC> _call;
};

// Sends the player's moves in the poker game to the server.
class JacksOrBetterGameCommand : public BonusGameCommand {
    CLASS()
public:
    HANDLES void onDealRequest(Ref<JacksOrBetteDealRequest> request);
};

// Sends the player's moves to the server in the game of betting on the next card.
class DoubleOrNothingGameCommand : public BonusGameCommand {
    CLASS()
public:
    HANDLES void onGambleRequest(Ref<DoubleOrNothingGambleRequest> request);
    void endGame(double roomId, double gameId);
};

// The base class for the models of bonus games. Only one move can be waiting for its response at a time.
class BonusGamePm : public Object {
    CLASS()
public:
    PROPERTY bool isWaiting() const { return _isWaiting; }
    HANDLES void onFailure(Ref<BonusGameFailedMessage>) { takeAnswer(nullptr); }

    // Dispatched when the response to a move has arrived, or when the move has failed and the game is unchanged.
    const Ref<Signal<>> answered = make<Signal<>>();

    INJECT Ref<SlotMachinePm> slotPm;
    INJECT Function<void(Ref<Object>)> dispatchMessage;

protected:
    // Takes the new balance from a response. It is displayed when the game has ended.
    void takeAnswer(Ref<BasicUser> player);

    bool _isWaiting = false;
};

// The model of the poker game.
class JacksOrBetteGamePm : public BonusGamePm {
    CLASS()
public:
    PROPERTY Ref<JacksOrBetterGame> game();
    // Keeps the held cards, which are counted from 0, and replaces all others. After a finished hand, deals the next
    // one.
    void deal(Ref<List<int>> heldCards);
    HANDLES void onDealResponse(Ref<JacksOrBetteDealResponse> response);
};

// The model of the game in which the player bets on the next card.
class DoubleOrNothingGamePm : public BonusGamePm {
    CLASS()
public:
    PROPERTY Ref<DoubleOrNothingGame> game();
    // Bets on the next card: red is option A.
    void gamble(bool onOptionA);
    void endGame();
    HANDLES void onResponse(Ref<DoubleOrNothingResponse> response);

    INJECT Ref<DoubleOrNothingGameCommand> command;
};
