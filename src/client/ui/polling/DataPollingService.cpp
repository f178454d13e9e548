/*
 * Asks registered providers for requests at fixed intervals and hands out the server's answers.
 * onTick() gathers the requests of all due intervals into one batch, and send() marks these
 * intervals as waiting and dispatches it. The response comes back through
 * onScheduledPollingResponse(), which frees the intervals and then delivers the answers one by
 * one. An interval that still waits isn't polled again, so each way a poll can end has to lead to
 * release().
 */
#include "ui/polling/DataPollingService.h"

#include "ApplicationContextHelper.h"
#include "GameSignals.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/LocalDevUtils.h"
#include "platform/log/Log.h"
#include "ui/GameTimer.h"
#include "ui/polling/DataPollingRequest.h"

static constinit Log logger(DataPollingService::record);

// Indexed by the ordinals of DataPollingSchedulerId, so both lists need the same order and length.
static constexpr int kIntervals[] = {3, 6, 30, 60, 300};
// All intervals are multiples of the shortest one, so that requests are due at the same ticks and share a call.
static_assert(std::ranges::all_of(kIntervals, [](int interval) { return interval % kIntervals[0] == 0; }));

void DataPollingService::init()
{
    instance = this;
    _loggingEnabled = !LocalDevUtils::isLocalDev();
    for (Ref<DataPollingSchedulerId> id : constantsOf<DataPollingSchedulerId>())
        _schedulers->set(id, make<DataPollingScheduler>(id, kIntervals[id->ordinal()]));
    GameSignals::instance->spinResponse->add(this, &DataPollingService::onSpinAnswered);
    ApplicationContextHelper::postInit(
        {this, [this] { GameTimer::instance()->application()->add(this, &DataPollingService::onTick); }});
}

void DataPollingService::destroy()
{
    // A provider that is removed later finds no scheduler here, and nothing happens.
    _schedulers->clear();
    instance = nullptr;
}

void DataPollingService::scheduleDataPolling(
    Ref<DataPollingSchedulerId> schedulerId, Ref<IPollingDataRequestProvider> provider, bool performImmediateRequest)
{
    if (_loggingEnabled)
        logger.debug("Registering schedule '{0}' with {1}", schedulerId->name(), provider.object()->toString());
    auto providers = _schedulers->get(schedulerId)->requestProviders;
    // A provider that is already registered isn't added twice, and gets no second immediate
    // request either.
    if (providers->contains(provider))
        return;
    providers->push(provider);
    if (!performImmediateRequest)
        return;
    if (auto request = provider->createDataPollingRequest()) {
        auto batch = make<DataPollingRequest>();
        // The null id keeps this request apart from the interval: it neither marks it as waiting
        // nor delays its next regular poll.
        batch->addRequest(nullptr, request);
        dispatcher(batch);
    }
}

void DataPollingService::removeDataPollingScheduler(
    Ref<DataPollingSchedulerId> schedulerId, Ref<IPollingDataRequestProvider> provider)
{
    if (!schedulerId)
        return;
    if (_loggingEnabled)
        logger.debug("Removing schedule '{0}' from {1}", schedulerId->name(), provider.object()->toString());
    // The service may have been destroyed before its providers.
    if (auto scheduler = _schedulers->get(schedulerId))
        scheduler->requestProviders->remove(provider);
}

void DataPollingService::onTick()
{
    ++_ticks;
    auto batch = make<DataPollingRequest>();
    for (auto [id, scheduler] : _schedulers) {
        // An interval of 30 that was polled at tick 30 is due at 60. If the answer comes only
        // after tick 64, the next poll is at 65, and the one after that at 95 at the earliest. An
        // interval without providers keeps its old time, so a provider added after a long pause is
        // asked at the next tick.
        bool isDue = _ticks - scheduler->lastRequestTime >= scheduler->interval;
        if (scheduler->isResponsePending || scheduler->requestProviders->isEmpty() || !isDue)
            continue;
        // Set even if no provider has a request. Otherwise, they would be asked again at every
        // tick.
        scheduler->lastRequestTime = _ticks;
        // A provider may change its schedule when it is called, or fail. The others still need their data.
        for (Ref<IPollingDataRequestProvider> provider : scheduler->requestProviders->copy())
            turn([&] {
                if (auto request = provider->createDataPollingRequest())
                    batch->addRequest(id, request);
            });
    }
    if (!batch->requests->isEmpty())
        send(batch);
}

void DataPollingService::send(Ref<DataPollingRequest> batch)
{
    if (_loggingEnabled)
        logger.debug("Sending Polling Data Request with {0} message(s) - [{1}]", batch->requests->size(),
            CollectionUtils::join(batch->requests));
    // Marked before the dispatch, so that an answer or error that arrives during it can still
    // clear the mark.
    for (Ref<DataPollingSchedulerId> id : batch->requestingSchedulers)
        _schedulers->get(id)->isResponsePending = true;
    try {
        dispatcher(batch);
    } catch (...) {
        // A batch that couldn't be dispatched gets no answer that would free its intervals.
        release(batch->requestingSchedulers);
        throw;
    }
}

Text DataPollingService::release(Ref<List<Ref<DataPollingSchedulerId>>> schedulerIds)
{
    Text released = "";
    // Reads and clears the mark in one step, so only intervals that were really waiting are named.
    for (auto [id, scheduler] : _schedulers)
        if (schedulerIds->contains(id) && std::exchange(scheduler->isResponsePending, false))
            released += id->name() + "   ";
    return released;
}

void DataPollingService::onScheduledPollingResponse(Ref<DataPollingResponse> response)
{
    // Freed before the answers are delivered, so that a failing handler can't block the intervals.
    Text released = release(response->requestingSchedulers);
    if (_loggingEnabled)
        logger.debug("Data Polling arrived with {0} messages: {1} Cleared 'pending state' for {2}",
            response->responses->size(), CollectionUtils::join(response->responses), released);
    // If the batch was created after 12 answered spins and there are 13 now, its answers are
    // outdated. The flag holds only during the loop below.
    _isAnswerOutdated = response->spinsAnswered != _spinsAnswered;
    for (int i = 0; i < response->responses->size(); ++i)
        if (auto answer = response->responses[i])
            turn([&] { deliver(answer, i < response->requests->size() ? response->requests[i] : nullptr); });
    _isAnswerOutdated = false;
}

void DataPollingService::deliver(Ref<BaseOrvixRPCObject> answer, Ref<BaseOrvixRPCObject> request)
{
    // The answer gets its request first, so that the handlers see it complete.
    if (auto aware = as<IRequestAware>(answer); aware && request)
        aware->processOriginalRequest(request);
    dispatcher(answer);
    _responseArrivedSignal->dispatch(answer);
}
