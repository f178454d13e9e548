/*
 * Keeps the list of open retry sessions and routes each operation to the session with the given
 * id. Callers reach the operations by name through SharedMap. A session lives from
 * createRetrySession until it is destroyed or its last member unregisters, and onTick reports
 * those that stay idle. While the retry feature is off, the session operations do nothing.
 */
#include "services/retry/ModulesRetryManagerImpl.h"

#include "com/kelvark/CoreUtils.h"
#include "common/utils/DestroyUtils.h"
#include "platform/log/Log.h"
#include "pm/RedshiftEventPm.h"
#include "services/retry/RetryPopup.h"
#include "services/retry/RetryQuestion.h"
#include "services/retry/RetrySession.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/GameTimer.h"

static constinit Log logger(ModulesRetryManagerImpl::record);

void ModulesRetryManagerImpl::init()
{
    _sessions = make<List<Ref<RetrySession>>>();
    GameTimer::instance()->application()->add(this, &ModulesRetryManagerImpl::onTick);
    // These names are looked up by reflection when a call arrives, so they must match the method
    // names exactly. Renaming a method means changing its entry here too.
    for (auto operation :
        {"createRetrySession", "registerToSession", "unregisterFromSession", "destroyRetrySession", "onNetworkError"})
        SharedMap::registerInvoke(Text("ModulesRetryManagerImpl.") + operation,
            {this, [this, operation](Ref<Array> arguments) {
                 return getReflectedProperty(operation).to<Ref<Callable>>()->call(arguments->items());
             }});
    SharedMap::registerInvoke("RetryPopup.isOpen", [] { return RetryPopup::isOpen(); });
    RetryQuestion::install();
}

Ref<RetrySession> ModulesRetryManagerImpl::find(int retryId) const
{
    for (auto session : _sessions)
        if (session->retryId == retryId)
            return session;
    return nullptr;
}

int ModulesRetryManagerImpl::createRetrySession(Ref<RetryType> type, Text name, RetryCallback callback)
{
    // An id of 0 means that there is no session. The methods for unregistering, destroying and
    // network errors ignore it, so callers can pass it on without a check.
    if (!RetryManager::featureActive)
        return 0;
    auto session = make<RetrySession>(type, name);
    _sessions->push(session);
    // With a callback, the creator becomes the first member. Without one, the session starts empty
    // and stays until someone joins and leaves, or destroys it.
    if (callback)
        registerToSession(session->retryId, name, callback);
    return session->retryId;
}

bool ModulesRetryManagerImpl::registerToSession(int retryId, Text name, RetryCallback callback)
{
    if (!RetryManager::featureActive)
        return false;
    logger.info("registerToSession: retryId={0}, registrarName={1}", retryId, name);
    auto session = find(retryId);
    if (session)
        session->addResponseCallback(name, callback);
    return bool(session);
}

void ModulesRetryManagerImpl::unregisterFromSession(int retryId, RetryCallback callback)
{
    if (!RetryManager::featureActive)
        return;
    logger.info("unregisterFromSession: retryId={0}", retryId);
    if (retryId == 0)
        return;
    auto session = find(retryId);
    if (!session) {
        logger.info("unregisterFromSession: retryId={0}, Couldn't find Retry Session", retryId);
        return;
    }
    session->removeResponseCallback(callback);
    if (session->responseCallbackPairs().empty())
        destroyRetrySession(retryId);
}

void ModulesRetryManagerImpl::destroyRetrySession(int retryId)
{
    if (!RetryManager::featureActive || retryId == 0)
        return;
    auto session = find(retryId);
    if (!session) {
        logger.debug("destroyRetrySession [COULDN'T FIND]: retryId={0}", retryId);
        return;
    }
    // Taken off the list first, so that find can't return a session that is being destroyed. The
    // log line needs the session intact and therefore comes before destroy.
    _sessions->remove(session);
    logger.debug("destroyRetrySession: {0}", session->printString());
    DestroyUtils::destroy(session);
}

void ModulesRetryManagerImpl::onNetworkError(int retryId, Text name)
{
    if (!RetryManager::featureActive || retryId == 0)
        return;
    if (auto session = find(retryId))
        session->onNetworkError(name);
    else
        logger.debug("onNetworkError [COULDN'T FIND]: retryId={0}, registrarName={1}", retryId, name);
}

void ModulesRetryManagerImpl::onTick()
{
    int now = CoreUtils::getTimer2();
    if (now - _lastIdleCheck < 5000)
        return;
    _lastIdleCheck = now;
    for (auto session : _sessions) {
        int idle = now - session->lastActivityTime;
        // The count rises only at checks where the session has been idle for over two minutes.
        // With checks 5 seconds apart, one first seen idle at 121 seconds is reported at the
        // fifth, at 141. Testing for exactly 5 keeps the checks after that silent.
        if (idle > MINUTE_2 && ++session->tickCount == 5 && RedshiftEventPm::instance)
            RedshiftEventPm::instance->logEvent(make<RedshiftEvent>("retry_session_timeout")
                    ->logLongString(session->sessionName)
                    ->logNumber(idle / 1000.));
    }
}
