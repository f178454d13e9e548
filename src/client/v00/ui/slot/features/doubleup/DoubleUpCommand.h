#pragma once

#include "runtime/Runtime.h"

class DoubleUpSpinRequest;
class DoubleUpSpinResponse;

// Sends the player's bet to the server in the game of doubling a win by guessing the colour of a card, and passes the
// response on to the room.
class DoubleUpCommand : public Object {
    CLASS()
public:
    HANDLES void onDoubleUpSpinRequest(Ref<DoubleUpSpinRequest> request);

    INJECT Function<void(Ref<Object>)> dispatchMessage;

private:
    void onAnswer(Ref<DoubleUpSpinResponse> answer);
    bool onError();
};
