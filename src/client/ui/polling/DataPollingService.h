#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class DataPollingRequest;
class DataPollingResponse;

// The intervals at which the server can be polled.
class DataPollingSchedulerId : public Enum {
    CLASS()
public:
    static Constant<DataPollingSchedulerId> Scheduler_3_Seconds, Scheduler_6_Seconds, Scheduler_30_Seconds,
        Scheduler_60_Seconds, Scheduler_300_Seconds;
};

// The objects that are polled at the same interval. Each of them provides requests for the server.
class DataPollingScheduler : public Object {
    CLASS()
public:
    DataPollingScheduler(Ref<DataPollingSchedulerId> id, int interval) : id(std::move(id)), interval(interval) {}

    const Ref<DataPollingSchedulerId> id;
    // The number of seconds between two polls. `lastRequestTime` is the time of the last poll, in seconds since the
    // service was started.
    const int interval;
    int lastRequestTime = 0;
    // Whether the server still has to answer the last requests.
    bool isResponsePending = false;
    Ref<List<Ref<IPollingDataRequestProvider>>> requestProviders = make<List<Ref<IPollingDataRequestProvider>>>();
};

// Polls the server for data that changes without the player's doing: standings, jackpots, invitations. All requests
// that are due at the same time are sent in one call. Each answer is dispatched through the context to the handlers of
// its type.
//
//     DataPollingService::instance->scheduleDataPolling(DataPollingSchedulerId::Scheduler_30_Seconds, this);
class DataPollingService : public Object {
    CLASS()
public:
    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<DataPollingService> instance;

    // Asks `provider` for a request at this interval from now on. If `performImmediateRequest` is true, the first
    // request is sent at once.
    void scheduleDataPolling(Ref<DataPollingSchedulerId> schedulerId, Ref<IPollingDataRequestProvider> provider,
        bool performImmediateRequest = false);
    void removeDataPollingScheduler(Ref<DataPollingSchedulerId> schedulerId, Ref<IPollingDataRequestProvider> provider);
    // Dispatched for each answer, after its handlers have been called.
    PROPERTY Ref<Signal<Ref<BaseOrvixRPCObject>>> responseArrivedSignal() const { return _responseArrivedSignal; }

    // Returns whether the answer that is being delivered is outdated. Both polls and spins bring the standings of
    // contests. If a spin was answered after the poll was sent, the server may have written the poll's standings before
    // that spin. Code that polls without this service compares `spinsAnswered` instead.
    static bool isAnswerOutdated() { return instance && instance->_isAnswerOutdated; }
    PROPERTY int spinsAnswered() const { return _spinsAnswered; }
    // Counts a spin that the server has answered. Called for each spin, and for each round in which the player tries to
    // double a win.
    void onSpinAnswered() { ++_spinsAnswered; }

    // Allows the service to poll at these intervals again. Returns the names of the intervals that were waiting for an
    // answer.
    Text release(Ref<List<Ref<DataPollingSchedulerId>>> schedulerIds);

    INJECT Function<void(Ref<Object>)> dispatcher;
    ON_INIT void init();
    ON_DESTROY void destroy();
    HANDLES void onScheduledPollingResponse(Ref<DataPollingResponse> response);

private:
    void onTick();
    void send(Ref<DataPollingRequest> batch);
    void deliver(Ref<BaseOrvixRPCObject> answer, Ref<BaseOrvixRPCObject> request);

    Ref<Map<Ref<DataPollingSchedulerId>, Ref<DataPollingScheduler>>> _schedulers =
        make<Map<Ref<DataPollingSchedulerId>, Ref<DataPollingScheduler>>>();
    int _ticks = 0;
    int _spinsAnswered = 0;
    bool _isAnswerOutdated = false;
    // Whether polls are written to the log. They aren't on a developer's own machine, because they would fill the log.
    bool _loggingEnabled = true;
    Ref<Signal<Ref<BaseOrvixRPCObject>>> _responseArrivedSignal = make<Signal<Ref<BaseOrvixRPCObject>>>();
};
