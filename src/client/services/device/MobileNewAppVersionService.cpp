/*
 * Decides about the upgrade popup in two steps: a newer version for this platform is enough by
 * itself, otherwise the host variable displayUpgradePopup decides. Without a login response of the
 * mobile type, or if one of the two versions to compare is null, the answer is false at once.
 */
#include "services/device/MobileNewAppVersionService.h"

#include "Platform.h"
#include "common/utils/HostVarsManager.h"
#include "data/app/ApplicationLoginResponse.h"
#include "platform/log/Log.h"
#include "pm/MobileVersionHelper.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/NewApplicationVersionPopup.h"

static constinit Log logger(MobileNewAppVersionService::record);

bool MobileNewAppVersionService::shouldShowUpgradePopup()
{
    auto login = as<MobileApplicationLoginResponse>(ApplicationPm::instance->applicationLoginResponse());
    if (!login)
        return false;
    Text version = HostVarsManager::getApplicationVersion();
    logger.info("Client Application Version={0}, Android latest Version={1}, iOs latest Version={2}", version,
        login->androidLatestVersion, login->iosLatestVersion);
    auto platform = Platform::current;
    if (platform->isAndroidOrIos() || platform->isWindows()) {
        Text latest = platform->isAndroid() ? login->androidLatestVersion
            : platform->isIOS()             ? login->iosLatestVersion
                                            : login->windowsLatestVersion;
        if (latest.isNull() || version.isNull())
            return false;
        // With 2.5 as the latest version, a client at 2.4 returns here, while one at 2.5 goes on
        // to the host variable.
        if (MobileVersionHelper::isVersionGreater(latest, version))
            return true;
    }
    return HostVarsManager::getBoolean("displayUpgradePopup");
}

Ref<ITask> MobileNewAppVersionService::getPopup() { return make<NewApplicationVersionPopup>(true); }
