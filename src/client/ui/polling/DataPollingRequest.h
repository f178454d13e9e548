#pragma once

#include "ui/polling/DataPollingService.h"

// All requests that are due at the same time when the server is polled. They are sent in one call.
class DataPollingRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    SENT Ref<List<Ref<BaseOrvixRPCObject>>> requests = make<List<Ref<BaseOrvixRPCObject>>>();
    // The polling intervals to which the requests belong, without duplicates.
    Ref<List<Ref<DataPollingSchedulerId>>> requestingSchedulers = make<List<Ref<DataPollingSchedulerId>>>();
    // The number of spins that had been answered when this object was created.
    const int spinsAnswered = countAnsweredSpins();

    // Adds a request that is due at the interval `schedulerId`, which is null for an immediate request.
    void addRequest(Ref<DataPollingSchedulerId> schedulerId, Ref<BaseOrvixRPCObject> request);

    static int countAnsweredSpins()
    {
        auto service = DataPollingService::instance;
        return service ? service->spinsAnswered() : 0;
    }
};

// The server's answers to a DataPollingRequest.
class DataPollingResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    // The answers in the order of the requests. An answer is null if it is missing or can't be read.
    Ref<List<Ref<BaseOrvixRPCObject>>> responses = make<List<Ref<BaseOrvixRPCObject>>>();
    // The requests to which these are the answers. This field and the next two are copied from the DataPollingRequest.
    Ref<List<Ref<BaseOrvixRPCObject>>> requests = make<List<Ref<BaseOrvixRPCObject>>>();
    Ref<List<Ref<DataPollingSchedulerId>>> requestingSchedulers = make<List<Ref<DataPollingSchedulerId>>>();
    int spinsAnswered = DataPollingRequest::countAnsweredSpins();

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};
