#pragma once

#include "runtime/Runtime.h"

class GetUserBalanceRequest;
class GetUserBalanceResponse;

// Asks the server for the player's balance, and has it shown. An answer that was overtaken, by that to a spin or by a
// prize, would set the balance back: then the server is asked again.
class UserCommand : public Object {
    CLASS()
public:
    HANDLES void onGetAndUpdateNewUserBalanceRequest(Ref<GetUserBalanceRequest> request);
    void onGetAndUpdateNewUserBalanceResponse(Ref<GetUserBalanceResponse> response, Ref<GetUserBalanceRequest> request);

private:
    Ref<GetUserBalanceRequest> _latest;
};
