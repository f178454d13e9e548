#pragma once

#include "runtime/Runtime.h"

class DoubleUpSpinRequest;
class DoubleUpSpinResponse;

// Sends the bet on a card to the server, and passes the response on to the room.
class DoubleUpCommand : public Object {
    CLASS()
public:
    HANDLES void onDoubleUpSpinRequest(Ref<DoubleUpSpinRequest> request);

    INJECT Function<void(Ref<Object>)> dispatchMessage;

private:
    void onAnswer(Ref<DoubleUpSpinResponse> answer);
    bool onError();
};
