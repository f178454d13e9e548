#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

// The base of those that scripts write.
class AbstractPollingDataRequestProvider : public Object, public virtual IPollingDataRequestProvider {
    CLASS(scriptable)
public:
    Ref<BaseOrvixRPCObject> createDataPollingRequest() override { return nullptr; }
};
