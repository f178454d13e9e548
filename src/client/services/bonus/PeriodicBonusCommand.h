#pragma once

#include "runtime/Runtime.h"

class PeriodicBonusClaimRequest;
class PeriodicBonusClaimResponse;

// Claims the lobby's bonus from the server, and dispatches the answer as a message.
class PeriodicBonusCommand : public Object {
    CLASS()
public:
    INJECT Function<void(Ref<Object>)> dispatcher;

    HANDLES void onClaimPeriodicBonusRequest(Ref<PeriodicBonusClaimRequest> request);
    void onClaimPeriodicBonusResponse(Ref<PeriodicBonusClaimResponse> response);

private:
    void onClaimFailed();
};
