/*
 * Waits for the first application login after init() and then starts AdMob on mobile or Windows,
 * if the adverts service exists. Later logins don't start it again.
 */
#include "pm/adverts/ModuleAdvertsPm.h"

#include "GameSignals.h"
#include "Platform.h"
#include "services/externalads/ExternalAdsService.h"

void ModuleAdvertsPm::init()
{
    GameSignals::instance->applicationLoginResponseArrived->addOnce(
        this, &ModuleAdvertsPm::onApplicationLoginResponseArrived);
}

void ModuleAdvertsPm::onApplicationLoginResponseArrived()
{
    // An error in the adverts must not stop the login.
    if (Platform::current->isMobileOrWindows() && ExternalAdsService::instance)
        turn([] { ExternalAdsService::instance->initAdMob(); });
}
