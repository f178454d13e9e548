#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class DataPollingRequest;
class DataPollingResponse;

// How often the server is asked.
class DataPollingSchedulerId : public Enum {
    CLASS()
public:
    static Constant<DataPollingSchedulerId> Scheduler_3_Seconds, Scheduler_6_Seconds, Scheduler_30_Seconds,
        Scheduler_60_Seconds, Scheduler_300_Seconds;
};

class DataPollingScheduler : public Object {
    CLASS()
public:
    DataPollingScheduler(Ref<DataPollingSchedulerId> id, int interval) : id(std::move(id)), interval(interval) {}

    const Ref<DataPollingSchedulerId> id;
    // In ticks of the service, as all times here.
    const int interval;
    int lastRequestTime = 0;
    // Its last requests are under way.
    bool isResponsePending = false;
    Ref<List<Ref<IPollingDataRequestProvider>>> requestProviders = make<List<Ref<IPollingDataRequestProvider>>>();
};

// Asks the server for what changes by itself: standings, jackpots, invitations. All that is due at a tick goes in one
// call. Each answer is sent through the context to those who handle its type.
//
//     DataPollingService::instance->scheduleDataPolling(DataPollingSchedulerId::Scheduler_30_Seconds, this);
class DataPollingService : public Object {
    CLASS()
public:
    // Null outside the main context.
    static inline Ref<DataPollingService> instance;

    // An immediate request goes out at once, beside the schedule.
    void scheduleDataPolling(Ref<DataPollingSchedulerId> schedulerId, Ref<IPollingDataRequestProvider> provider,
        bool performImmediateRequest = false);
    void removeDataPollingScheduler(Ref<DataPollingSchedulerId> schedulerId, Ref<IPollingDataRequestProvider> provider);
    // With each answer, after its handlers.
    PROPERTY Ref<Signal<Ref<BaseOrvixRPCObject>>> responseArrivedSignal() const { return _responseArrivedSignal; }

    // Spins bring standings too. Those of a poll are outdated if a spin was answered after the poll was sent, because
    // the server may have written them before that spin. Returns whether that is so for the answer that is being
    // delivered now; who polls without this service compares the number of spins instead.
    static bool isAnswerOutdated() { return instance && instance->_isAnswerOutdated; }
    PROPERTY int spinsAnswered() const { return _spinsAnswered; }
    // Is called for each spin, and for each round of a double-up.
    void onSpinAnswered() { ++_spinsAnswered; }

    // Their requests may go out again. Answers the names of those that waited for an answer.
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
    // Not on a developer's own machine, where it would fill the log.
    bool _loggingEnabled = true;
    Ref<Signal<Ref<BaseOrvixRPCObject>>> _responseArrivedSignal = make<Signal<Ref<BaseOrvixRPCObject>>>();
};
