/*
 * Starts the time and counter for purchase session ids afresh at the first login, and offers each
 * activity to an aspect before a script function gets it.
 */
#include "pm/ApplicationAssetActivityPm.h"

#include "GameClock.h"
#include "common/utils/AspectHooks.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "starpak/definition/starscript/SharedMap.h"

void ApplicationAssetActivityPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    // Later logins keep both values, so the running number doesn't repeat.
    if (!message->firstLogin())
        return;
    _loginTime = GameClock::availableNow();
    _runningNumber = 0;
}

void ApplicationAssetActivityPm::logActivity(Ref<ApplicationAssetActivityLogRequest> request)
{
    if (!notifyAspect<"ApplicationAssetActivityPm.logActivity">(this, request))
        SharedMap::invoke("AssetActivity.log", arrayOf(request));
}
