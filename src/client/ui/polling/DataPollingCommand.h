#pragma once

#include "runtime/Runtime.h"

class DataPollingRequest;
class DataPollingService;
class OrvixRPCError;
class OrvixRPCObject;

// Sends the requests of the DataPollingService to the server, and dispatches the response through the context.
class DataPollingCommand : public Object {
    CLASS()
public:
    static constexpr const char* FACADE = "dataPollingFacade";

    INJECT Function<void(Ref<Object>)> dispatcher;
    INJECT Ref<DataPollingService> service;
    HANDLES void onDataPollingRequest(Ref<DataPollingRequest> request);

private:
    void onResponse(Value data, Ref<OrvixRPCObject> request);
    bool onError(Ref<OrvixRPCError> error);
};
