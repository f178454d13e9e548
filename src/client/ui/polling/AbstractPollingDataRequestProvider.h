#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

// Base class for providers that are written as scripts.
class AbstractPollingDataRequestProvider : public Object, public virtual IPollingDataRequestProvider {
    CLASS(scriptable)
public:
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override { return nullptr; }
};
