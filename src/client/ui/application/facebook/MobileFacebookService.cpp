/*
 * Keeps the state of the Facebook connection for the rest of the game and hands out the tasks that
 * change it. init() has to run first: it publishes the shared instance and starts the device's
 * library. The connected flag and the user id belong to one service object and end with it, while
 * _isStarted is static, because the library keeps running when the application restarts. The
 * sharing classes at the end pass their work on to SocialLogin through tasks.
 */
#include "ui/application/facebook/MobileFacebookService.h"

#include "ApplicationRestartHelper.h"
#include "Platform.h"
#include "common/tasks/NoOpTask.h"
#include "common/utils/AspectHooks.h"
#include "platform/extensions/Accounts.h"
#include "platform/log/Log.h"
#include "ui/application/MobileApplicationConfiguration.h"
#include "ui/application/facebook/ConnectToFacebookPopupsFlowTask.h"
#include "ui/application/facebook/FacebookConnectionTasks.h"
#include "ui/application/facebook/SendFacebookMobileGameRequestTask.h"

static constinit Log logger(MobileFacebookService::record);

void MobileFacebookService::init()
{
    logger.info("Init Facebook: Starting");
    instance = this;
    ApplicationRestartHelper::onNextRestart({this, &MobileFacebookService::onRestart});
    // A library that fails to start is only logged. The game goes on, and `instance` is already
    // set for its callers.
    try {
        if (!_isStarted && !Platform::current->isEmulatorOrWindows())
            startExtension();
    } catch (const Error& error) {
        logger.error("The social network can't be started: {0}", error.stackText());
    }
}

void MobileFacebookService::startExtension()
{
    auto& network = SocialLogin::the();
    network.setCollectsAdvertiserId(false);
    network.setLogsEvents(false);
    // A hook that takes over the start leaves _isStarted false, so init() asks it again after a
    // restart.
    if (notifyAspect<"MobileFacebookService.initFacebook">(this))
        return;
    network.start();
    logger.info("facebookAppId initializedResponse: {0}", network.isSupported());
    logger.info("SDK version:            {0}", network.version());
    logger.info("isFacebookAppInstalled: {0}", network.isAppInstalled());
    // Set last, so that an exception in start() lets the next init() try again.
    _isStarted = true;
}

void MobileFacebookService::onRestart()
{
    instance = nullptr;
    _shareService->destroy();
    _connectionStateChanged->removeAll();
}

Text MobileFacebookService::accessToken()
{
    // Without a login the result is an empty text, not an error.
    auto token = SocialLogin::the().accessToken();
    return token ? token->token : Text();
}

bool MobileFacebookService::isUserConfiguredAsConnected()
{
    // This is the stored setting, not the state of this run. After a network error it can still be
    // true while isUserConnected() is false.
    return MobileApplicationConfiguration::instance()->isConnectedToFacebook();
}

void MobileFacebookService::disconnectFromFacebook()
{
    logger.info("disconnectFromFacebook:: Begin");
    // The game's own state is cleared before the library is asked to log out. If logOut() throws,
    // the player still counts as disconnected and the listeners are still told.
    _userConnected = false;
    facebookUserId = nullptr;
    MobileApplicationConfiguration::instance()->setConnectedToFacebook(false);
    try {
        SocialLogin::the().logOut();
    } catch (const Error& error) {
        logger.error("Logging out of the social network failed: {0}", error.message());
    }
    _connectionStateChanged->dispatch();
}

Ref<ITask> MobileFacebookService::getConnectToFacebookPopupsFlowTask()
{
    if (Platform::current->isWindows())
        return make<NoOpTask>();
    return make<ConnectToFacebookPopupsFlowTask>(FacebookConnectPopupSource::LobbyButton);
}

Ref<ITask> MobileFacebookService::getConnectToFacebookQuietlyTask() { return make<ConnectToFacebookQuietlyTask>(); }

Ref<ITask> MobileFacebookService::getConnectToFacebookTaskOnRoomPlayFlow(Ref<ITask> defaultTask)
{
    return ConnectToFacebookPopupsFlowTask::getTaskOnRoomPlayFlow(defaultTask);
}

Ref<ITask> MobileFacebookService::getConnectToFacebookTaskOnAppLoginFlow(Ref<ITask> defaultTask)
{
    return ConnectToFacebookPopupsFlowTask::getTaskOnLobbyLoginFlow(defaultTask);
}

void MobileFacebookShareService::shareOnWall(
    Text imageUrl, Text title, Text description, Function<void()> onCompleteFunction)
{
    auto task = make<FacebookMobileShareOnWallTask>(imageUrl, title, description);
    // Added before execute(), so that it isn't missed if the task completes inside that call.
    if (onCompleteFunction)
        task->getCompleteSignal()->addOnce(onCompleteFunction);
    task->execute();
}

void MobileFacebookShareService::sendRequestToRecipients(
    Ref<List<Text>> toFbUserIds, Text message, Text title, Ref<Signal<Ref<FacebookRecipientsResult>>> onCompleteSignal)
{
    make<SendFacebookMobileGameRequestTask>(toFbUserIds, message, title, onCompleteSignal)->execute();
}

void FacebookMobileShareOnWallTask::executeImpl(Ref<ExecutionContext>)
{
    SocialLogin::the().post(_imageUrl, _title, _description, {this, [this] { dispatchComplete(); }});
}
