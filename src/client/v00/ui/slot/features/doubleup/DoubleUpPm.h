#pragma once

#include "runtime/Runtime.h"

class DoubleUpSpinResponse;

// The model of the game in which the player can double a win by guessing the colour of a card.
class DoubleUpPm : public Object {
    CLASS()
public:
    // The current room's instance, or null while no slot room is open.
    static inline Ref<DoubleUpPm> instance;
    ON_INIT void init();
    ON_DESTROY void destroy() { instance = nullptr; }

    // Whether the server's login response has enabled the game of doubling a win.
    PROPERTY bool enabled() const { return _enabled; }
    // Shows the button with which the player can double a win, except during a contest.
    void showDoubleUpButton();

    void makeBet(double roomId, bool redCardBet);
    // Dispatched once for each bet, with the server's response, or with RPC_ERROR if the call has failed.
    PROPERTY Ref<Signal<Ref<DoubleUpSpinResponse>>> spinResponse() const { return _spinResponse; }
    HANDLES void onDoubleUpSpinResponse(Ref<DoubleUpSpinResponse> response) { _spinResponse->dispatch(response); }

    INJECT Function<void(Ref<Object>)> dispatchMessage;

private:
    bool _enabled = false;
    const Ref<Signal<Ref<DoubleUpSpinResponse>>> _spinResponse = make<Signal<Ref<DoubleUpSpinResponse>>>();
};
