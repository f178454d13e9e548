#pragma once

#include "runtime/Runtime.h"

class GetUserBalanceRequest;
class GetUserBalanceResponse;

// Asks the server for the player's balance.
class UserCommand : public Object {
    CLASS()
public:
    HANDLES void onGetAndUpdateNewUserBalanceRequest(Ref<GetUserBalanceRequest> request);
    void onGetAndUpdateNewUserBalanceResponse(Ref<GetUserBalanceResponse> response);
};
