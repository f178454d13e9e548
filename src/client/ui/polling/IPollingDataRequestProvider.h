#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Knows what to ask the server for, again and again; the DataPollingService knows when.
class IPollingDataRequestProvider : public Interface {
    INTERFACE()
    // Null to ask for nothing this time.
    virtual Ref<BaseOrvixRPCObject> createDataPollingRequest() = 0;
};
