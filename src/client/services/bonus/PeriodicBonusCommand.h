#pragma once

#include "runtime/Runtime.h"

class PeriodicBonusClaimRequest;
class PeriodicBonusClaimResponse;

// Claims the bonus that the player can collect in the lobby from time to time, and dispatches the server's answer as a
// message.
class PeriodicBonusCommand : public Object {
    CLASS()
public:
    INJECT Function<void(Ref<Object>)> dispatcher;

    HANDLES void onClaimPeriodicBonusRequest(Ref<PeriodicBonusClaimRequest> request);
    void onClaimPeriodicBonusResponse(Ref<PeriodicBonusClaimResponse> response);

private:
    void onClaimFailed();
};
