#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

// Knows what to ask the server for, again and again; the DataPollingService knows when.
class IPollingDataRequestProvider : public Interface {
    INTERFACE()
    // Null to ask for nothing this time.
    virtual Ref<BaseOrvixRPCObject> createDataPollingRequest() = 0;
};

// The base of those that scripts write.
class AbstractPollingDataRequestProvider : public Object, public virtual IPollingDataRequestProvider {
    CLASS(scriptable)
public:
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override { return nullptr; }
};
