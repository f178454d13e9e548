/*
 * Passes the login response's flag about missing conversation data to the AppsFlyer service. Needs
 * a finished login.
 */
#include "ui/application/AppsFlyerServiceConversationDataTask.h"

#include "GameSignals.h"
#include "data/app/ApplicationLoginResponse.h"
#include "services/appsFlyer/MobileAppsFlyerService.h"
#include "ui/application/ApplicationPm.h"

void AppsFlyerServiceConversationDataTask::executeImpl(Ref<ExecutionContext>)
{
    GameSignals::instance->loadPhase->dispatch("AppsFlyer");
    auto login = ApplicationPm::instance->applicationLoginResponse();
    bool isMissing = login->getProperty("AppsFlyerConversationDataMissing", "false") == "true";
    // The task completes even without the service, and a property that wasn't sent counts as
    // "false".
    if (auto service = MobileAppsFlyerService::instance)
        service->setConversationDataSend(isMissing);
    dispatchComplete();
}
