#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Creates the requests that the DataPollingService sends at regular intervals.
class IPollingDataRequestProvider : public Interface {
    INTERFACE()
    // Returns the next request, or null if there is nothing to ask for this time.
    virtual Ref<BaseOrvixRPCObject> createDataPollingRequest() = 0;
};
