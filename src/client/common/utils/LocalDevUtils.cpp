/*
 * Recognizes a developer's machine by the current environment, and there adds two polling
 * endpoints to the disabled calls of OrvixRPC. OrvixEnvironment::current must be set before
 * init(), which HostVarsManager::init() takes care of.
 */
#include "common/utils/LocalDevUtils.h"

#include "OrvixEnvironment.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/HashSet.h"
#include "rpc/OrvixRPC.h"

void LocalDevUtils::init()
{
    if (isLocalDev())
        for (auto endpoint : {"cashRaceFacade.pollData", "dataPollingFacade.pollData"})
            OrvixRPC::disabledOrvixRPCs()->add(endpoint);
}

bool LocalDevUtils::isLocalDev() { return OrvixEnvironment::current == OrvixEnvironment::LocalDev; }
bool LocalDevUtils::isDeveloper(Text name) { return isLocalDev() && getCurrentDeveloperName() == name; }

Text LocalDevUtils::getCurrentDeveloperName()
{
    return isLocalDev() ? HostCookieManager::getAppCookie()->read("Developer.Name", "").toText() : nullptr;
}
