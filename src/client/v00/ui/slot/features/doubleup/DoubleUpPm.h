#pragma once

#include "runtime/Runtime.h"

class DoubleUpSpinResponse;

// The offer to double a win by guessing the colour of a card.
class DoubleUpPm : public Object {
    CLASS()
public:
    // Null outside a slot room.
    static inline Ref<DoubleUpPm> instance;
    ON_INIT void init();
    ON_DESTROY void destroy() { instance = nullptr; }

    // By the login; it stays so while the room lives.
    PROPERTY bool enabled() const { return _enabled; }
    // Not in a contest.
    void showDoubleUpButton();

    void makeBet(double roomId, bool redCardBet);
    // Once for each bet: the answer, or RPC_ERROR.
    PROPERTY Ref<Signal<Ref<DoubleUpSpinResponse>>> spinResponse() const { return _spinResponse; }
    HANDLES void onDoubleUpSpinResponse(Ref<DoubleUpSpinResponse> response) { _spinResponse->dispatch(response); }

    INJECT Function<void(Ref<Object>)> dispatchMessage;

private:
    bool _enabled = false;
    const Ref<Signal<Ref<DoubleUpSpinResponse>>> _spinResponse = make<Signal<Ref<DoubleUpSpinResponse>>>();
};
