#pragma once

#include "ui/polling/DataPollingService.h"

// All that is asked for at one tick.
class DataPollingRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    SENT Ref<List<Ref<BaseOrvixRPCObject>>> requests = make<List<Ref<BaseOrvixRPCObject>>>();
    // Each once.
    Ref<List<Ref<DataPollingSchedulerId>>> requestingSchedulers = make<List<Ref<DataPollingSchedulerId>>>();
    // The number of spins that had been answered when it was made.
    const int spinsAnswered = countAnsweredSpins();

    // An immediate request comes without a scheduler.
    void addRequest(Ref<DataPollingSchedulerId> schedulerId, Ref<BaseOrvixRPCObject> request);

    static int countAnsweredSpins()
    {
        auto service = DataPollingService::instance;
        return service ? service->spinsAnswered() : 0;
    }
};

class DataPollingResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    // Each at the place of the request that it answers; null for none.
    Ref<List<Ref<BaseOrvixRPCObject>>> responses = make<List<Ref<BaseOrvixRPCObject>>>();
    // Those of the request.
    Ref<List<Ref<BaseOrvixRPCObject>>> requests = make<List<Ref<BaseOrvixRPCObject>>>();
    Ref<List<Ref<DataPollingSchedulerId>>> requestingSchedulers = make<List<Ref<DataPollingSchedulerId>>>();
    int spinsAnswered = DataPollingRequest::countAnsweredSpins();

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
};
