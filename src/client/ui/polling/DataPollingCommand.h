#pragma once

#include "runtime/Runtime.h"

class DataPollingRequest;

// Takes what the DataPollingService asks for to the server, and the answer back.
class DataPollingCommand : public Object {
    CLASS()
public:
    static constexpr const char* FACADE = "dataPollingFacade";

    INJECT Function<void(Ref<Object>)> dispatcher;
    HANDLES void onDataPollingRequest(Ref<DataPollingRequest> request);

private:
    void onResponse(Value response, Ref<DataPollingRequest> request);
};
