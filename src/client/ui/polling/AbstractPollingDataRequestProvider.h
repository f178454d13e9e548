#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

// Base class for scripts that provide the requests with which the server is polled.
class AbstractPollingDataRequestProvider : public Object, public virtual IPollingDataRequestProvider {
    CLASS(scriptable)
public:
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override { return nullptr; }
};
