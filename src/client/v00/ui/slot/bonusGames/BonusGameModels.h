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

// A move of a bonus game got no answer that can be used.
class BonusGameFailedMessage : public Object {
    CLASS()
};

// Takes moves to the server, and its answers to the room. One whose answer is lost is sent again, as a spin is: the
// game on the server has moved on.
class BonusGameCommand : public Object {
    CLASS()
public:
    INJECT Function<void(Ref<Object>)> dispatchMessage;

protected:
    void send(Text facade, Text method, Ref<OrvixRPCObject> request, Ref<Class> answerClass);

private:
    ON_DESTROY void destroy();

    // The latest.
    Ref<OrvixRPC> _call;
};

class JacksOrBetterGameCommand : public BonusGameCommand {
    CLASS()
public:
    HANDLES void onDealRequest(Ref<JacksOrBetteDealRequest> request);
};

class DoubleOrNothingGameCommand : public BonusGameCommand {
    CLASS()
public:
    HANDLES void onGambleRequest(Ref<DoubleOrNothingGambleRequest> request);
    void endGame(double roomId, double gameId);
};

// Keeps one game of the room's state in step. One move is on its way at most.
class BonusGamePm : public Object {
    CLASS()
public:
    PROPERTY bool isWaiting() const { return _isWaiting; }
    HANDLES void onFailure(Ref<BonusGameFailedMessage>) { takeAnswer(nullptr); }

    // When a move has its answer, or has failed: the game is then as it was.
    const Ref<Signal<>> answered = make<Signal<>>();

    INJECT Ref<SlotMachinePm> slotPm;
    INJECT Function<void(Ref<Object>)> dispatchMessage;

protected:
    // The balance on the screen follows when the game is over.
    void takeAnswer(Ref<BasicUser> player);

    bool _isWaiting = false;
};

class JacksOrBetteGamePm : public BonusGamePm {
    CLASS()
public:
    PROPERTY Ref<JacksOrBetterGame> game();
    // Replaces all other cards, counted from 0; after a finished hand it deals the next.
    void deal(Ref<List<int>> heldCards);
    HANDLES void onDealResponse(Ref<JacksOrBetteDealResponse> response);
};

class DoubleOrNothingGamePm : public BonusGamePm {
    CLASS()
public:
    PROPERTY Ref<DoubleOrNothingGame> game();
    // Option A is a red card.
    void gamble(bool onOptionA);
    void endGame();
    HANDLES void onResponse(Ref<DoubleOrNothingResponse> response);

    INJECT Ref<DoubleOrNothingGameCommand> command;
};
