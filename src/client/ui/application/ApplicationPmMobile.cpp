/*
 * Connects the model to the login messages and works out whether this version has run on the
 * device before. Each login message passes its response to handleResponseBase(). The questions
 * about launches all go through determineFirstLaunch(), which compares the stored version with the
 * running one on the first call and keeps the answers in fields.
 */
#include "ui/application/ApplicationPmMobile.h"

#include "OrvixEnvironment.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/HostVarsManager.h"
#include "data/app/ApplicationLoginResponse.h"
#include "platform/log/Log.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/MobileApplicationConfiguration.h"

static constinit Log logger(ApplicationPmMobile::record);

void ApplicationPmMobile::init()
{
    ApplicationLoginResponseMessage::responseSignal()->register_(
        "Subscriber_ApplicationPm", {this, &ApplicationPmMobile::onApplicationLoginResponseMessage});
}

void ApplicationPmMobile::destroyByContext()
{
    // From here on, ApplicationPm::isDevModeOrTestPlayer() depends on the environment alone.
    ApplicationPm::instance = nullptr;
    _lastLaunchedVersion = nullptr;
}

void ApplicationPmMobile::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    handleResponseBase(message->response());
}

Ref<MobileApplicationLoginResponse> ApplicationPmMobile::applicationLoginResponseMobile()
{
    return as<MobileApplicationLoginResponse>(_applicationLoginResponse);
}

bool ApplicationPmMobile::isDesignersMobileDevice() const { return OrvixEnvironment::current->isDesigners(); }

// ---- Whether this version has run here before ----

// Also clears the tester's request, because it only applies to one launch.
static bool takeForcedFirstLaunch()
{
    auto store = HostCookieManager::getAppCookie();
    bool isForced = store->read(ApplicationPmBase::FORCE_FIRST_LAUNCH, false).toBoolean();
    if (isForced)
        store->write(ApplicationPmBase::FORCE_FIRST_LAUNCH, false);
    return isForced;
}

void ApplicationPmMobile::determineFirstLaunch()
{
    // The flag is set on entry, so later calls keep the first answers even if the stored version
    // changes meanwhile.
    if (std::exchange(initiatedMembers, true))
        return;
    _lastLaunchedVersion = MobileApplicationConfiguration::instance()->getLastLaunchedVersion();
    // With "1.2" stored and "1.3" running, this is true. If the host variable already forces it,
    // the tester's request isn't read and stays stored for a later launch.
    _isFirstLaunchForCurrentVersion = HostVarsManager::getBoolean("force_first_launch") || takeForcedFirstLaunch()
        || HostVarsManager::getApplicationVersion() != _lastLaunchedVersion;
    // Depends only on the stored version, so a forced first launch doesn't change it.
    _isFirstLaunchEver = _lastLaunchedVersion.isEmpty();
    if (_isFirstLaunchEver) {
        logger.info("First ever launch on this device");
        return;
    }
    logger.info("Last launched version: {0}", _lastLaunchedVersion);
    logger.info(_isFirstLaunchForCurrentVersion ? "First launch for current version"
                                                : "NOT The First launch for current version");
}

bool ApplicationPmMobile::isFirstLaunchForCurrentVersion()
{
    determineFirstLaunch();
    // Checked on every call, unlike the rest. Once it has set the field, the field stays true.
    if (HostVarsManager::getBoolean("force.first.version.launch.tasks"))
        _isFirstLaunchForCurrentVersion = true;
    return _isFirstLaunchForCurrentVersion;
}

bool ApplicationPmMobile::isFirstLaunchEver()
{
    determineFirstLaunch();
    return _isFirstLaunchEver;
}

Text ApplicationPmMobile::lastLaunchedVersion()
{
    determineFirstLaunch();
    return _lastLaunchedVersion;
}
