/*
 * Builds the links to the game's store pages from the ids that HostVarsManager supplies.
 */
#include "services/OutsideAddresses.h"

#include "common/utils/HostVarsManager.h"

Text OutsideAddresses::googlePlayPage()
{
    return "https://play.google.com/store/apps/details?id=" + HostVarsManager::getPackageName();
}

Text OutsideAddresses::appStorePage()
{
    return "itms-apps://itunes.apple.com/app/id" + HostVarsManager::getAppleAppId();
}
