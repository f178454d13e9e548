#pragma once

#include "runtime/Runtime.h"

class DoubleUpSpinRequest;
class DoubleUpSpinResponse;

// Takes the bet on a card to the server, and tells the room how it went.
class DoubleUpCommand : public Object {
    CLASS()
public:
    HANDLES void onDoubleUpSpinRequest(Ref<DoubleUpSpinRequest> request);

    INJECT Function<void(Ref<Object>)> dispatchMessage;

private:
    void onAnswer(Ref<DoubleUpSpinResponse> answer);
    bool onError();
};
