/*
 * Logs the player in to Facebook, finds out which account that is, and links it to the current
 * player on the server. On a device, control goes from executeImpl() through the login and
 * onLoggedIn() to a comparison of ids, and only a new id leads to the server call. The emulator
 * goes straight to the server with a token from its configuration. The static _running holds the
 * task in progress, so each way out has to clear it, and does so before listeners are told.
 */
#include "ui/application/facebook/FacebookMobileConnectionTask.h"

#include "Brand.h"
#include "OrvantaCommons.h"
#include "Platform.h"
#include "common/ApplicationExecution.h"
#include "common/utils/HostVarsManager.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/app/UpdateFacebookPropertiesRequest.h"
#include "platform/log/Log.h"
#include "pm/ClientActivityPm.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/OrvixRPCError.h"
#include "services/ClientActivity.h"
#include "services/device/NexesManager.h"
#include "services/lobby/AccountTakeover.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/MobileApplicationConfiguration.h"
#include "ui/application/MobileFileUtils.h"
#include "ui/application/demo/TesterActions.h"
#include "ui/application/facebook/FacebookConnectionTasks.h"
#include "ui/application/facebook/FacebookSDKLoginTask.h"
#include "ui/application/facebook/MobileFacebookService.h"

static constinit Log logger(FacebookMobileConnectionTask::record);

using Connection = FacebookMobileConnectionTask;

constexpr auto kServerFailure = "Facebook Connect error from Server: ";

static Ref<MobileFacebookService> service() { return MobileFacebookService::instance; }

// Returns a token for the emulator. Its beginning is in the lab's configuration; the rest is in a file that says which
// user the developer wants to be.
static Text emulatorToken()
{
    Text file = "c:/mobile-facebook-id-" + Brand::current->lowerCasedProgramName() + ".txt"
        + HostVarsManager::devSuffix("_instance{x}.txt");
    return HostVarsManager::getString("facebook.emulatorToken", "") + MobileFileUtils::readFileLine(file);
}

// The requests sent through here hold an access token, so their JSON must stay out of the log.
static Ref<OrvixRPC> callWithToken(const char* method, Ref<OrvixRPCObject> request)
{
    auto call = make<OrvixRPC>("mobileLobbyFacade", method, request);
    call->setIsRequestJsonPrintedToLog(false);
    return call;
}

void FacebookMobileConnectionTask::executeImpl(Ref<ExecutionContext>)
{
    if (service()->isUserConnected())
        return dispatchComplete();
    if (_running && !ApplicationExecution::isTaskOutdated(_running)) {
        _running->getCompleteSignal()->addOnce(this, &Connection::dispatchComplete);
        _running->getErrorSignal()->addOnce(this, &Connection::dispatchError);
        // If either caller will report the success, the restart has to wait. For example, a
        // running task with false that is joined by one with true goes on with true, which
        // onRpcResponse() then reads.
        _running->_isSuccessReported |= _isSuccessReported;
        return;
    }
    logger.info("ConnectToFacebookInnerTask - Start");
    // Completes without marking the player as connected, so completion alone doesn't prove that
    // there is a connection.
    if (NexesManager::instance()->isIgnoreNex(NexName::Facebook))
        return dispatchComplete();

    _running = this;
    if (!Platform::current->isEmulator())
        return follow(make<FacebookSDKLoginTask>(), {this, &Connection::onLoggedIn});
    logger.info("Emulator - connect through server");
    connectThroughServer(emulatorToken());
}

// The listeners are added before execute(), because a step may finish inside that call, as
// FacebookSDKLoginTask does when the player is already logged in.
void FacebookMobileConnectionTask::follow(Ref<ITask> step, Function<void()> next)
{
    step->getCompleteSignal()->addOnce(next);
    step->getErrorSignal()->addOnce(this, &Connection::fail);
    try {
        step->execute();
    } catch (const Error& error) {
        // As a step can finish inside execute(), the exception may come from a listener of this
        // task, after succeed() or endFailed() cleared _running. The result is already out then,
        // and fail() would report a second one.
        if (_running != this)
            throw;
        fail(error.message());
    }
}

void FacebookMobileConnectionTask::onLoggedIn()
{
    auto login = as<MobileApplicationLoginResponse>(ApplicationPm::instance->applicationLoginResponse());
    if (login && login->sendFacebookAuthToken) {
        logger.info("Sending Facebook AuthToken to Server");
        // The connection doesn't wait for this call, and goes on even if it fails.
        callWithToken("updateFacebookProperties", make<UpdateFacebookPropertiesRequest>(service()->accessToken()))
            ->ignoreErrors()
            ->call();
    }
    // The service keeps the id, so later attempts skip the loading until disconnectFromFacebook()
    // clears it.
    if (service()->facebookUserId)
        return onReceivedAllClientLoginDataFromFacebook();
    auto loading = make<LoadFacebookUserIdTask>();
    follow(loading, {this, [this, loading] {
                         service()->facebookUserId = loading->fbUserId;
                         onReceivedAllClientLoginDataFromFacebook();
                     }});
}

void FacebookMobileConnectionTask::onReceivedAllClientLoginDataFromFacebook()
{
    logger.info("onReceivedAllClientLoginDataFromFacebook");
    // Compares the account stored with the player to the one on the device. With "A" and "A" the
    // task succeeds at once; with "A" and "B", the server has to decide which player the account
    // belongs to.
    Text linked = UserPm::instance->user->fbUserId;
    if (linked == service()->facebookUserId) {
        logger.info("Same user, connected to facebook without server access");
        return succeed();
    }
    logger.info("New FacebookUserId connecting to facebook through server. Prev facebookId={0}, New FacebookId={1}",
        linked, service()->facebookUserId);
    connectThroughServer(service()->accessToken());
}

void FacebookMobileConnectionTask::connectThroughServer(Text token)
{
    auto request = make<ConnectToFacebookRequest>(HostVarsManager::getPromotionCode(), token,
        HostVarsManager::getApplicationVersion(), AccountTakeover::timezoneOffset(), TesterActions::userName());
    request->transientUserId = UserPm::instance->user->id;
    auto call = callWithToken("connectDeviceToFacebookUser", request);
    AccountTakeover::prepare(*call);
    call->addCallback({this, &Connection::onRpcResponse})
        ->onError({this, &Connection::onRpcError})
        ->ignoreErrors()
        ->call();
}

bool FacebookMobileConnectionTask::onRpcError(Ref<OrvixRPCError> error)
{
    // A network error is no reason to forget that the player has connected before.
    bool isOnlyTheLine = error->errorType == OrvixRPCErrorType::IO && service()->isUserConfiguredAsConnected();
    // With false, the login and the stored setting survive for the next attempt. With true, the
    // player is also logged out.
    endFailed(kServerFailure + error->errorMessage, !isOnlyTheLine);
    return true;
}

void FacebookMobileConnectionTask::onRpcResponse(
    Ref<MobileApplicationLoginResponse> response, Ref<ConnectToFacebookRequest> request)
{
    bool userChanged = false;
    try {
        userChanged = AccountTakeover::isOfAnotherPlayer(response, request->transientUserId);
        // A restart at this point would cut off a popup that is to report the success. If
        // userChanged and _isSuccessReported are both true, it happens only when
        // ShouldRestartApplicationOnFacebookUserChange is set; otherwise takeOver() is told of the
        // change and the task completes.
        bool restartsAtOnce =
            userChanged && (!_isSuccessReported || OrvantaCommons::ShouldRestartApplicationOnFacebookUserChange);
        if (restartsAtOnce && AccountTakeover::restartFor(response->user->id, "facebook_connect_user_id_changed")) {
            // _running is static and would outlast the restart. No signal is dispatched on this
            // path, because the application starts over.
            _running = nullptr;
            MobileApplicationConfiguration::instance()->setConnectedToFacebook(true);
            return;
        }
        if (restartsAtOnce)
            NativeStageMessage::showNotification("Not restarting by hook");
        AccountTakeover::takeOver(response, userChanged);
    } catch (const Error& error) {
        return fail(kServerFailure + error.message());
    }
    ClientActivityPm::staticLogClientActivity(
        make<ClientActivity>("ConnectedToFacebook")->log(response->user->fbUserId)->logBoolean(userChanged));
    succeed();
}

void FacebookMobileConnectionTask::succeed()
{
    // The state is stored and _running cleared before listeners run, so one that starts another
    // connection task finds the player connected and completes at once.
    logger.info("Dispatching connectedToFacebookCompleted successfully");
    service()->setUserConnected(true);
    MobileApplicationConfiguration::instance()->setConnectedToFacebook(true);
    _running = nullptr;
    dispatchComplete();
    service()->connectionStateChangedSignal()->dispatch();
}

void FacebookMobileConnectionTask::endFailed(Text text, bool disconnects)
{
    logger.error("Dispatching connectedToFacebookCompleted FAILED");
    ClientActivityPm::staticLogClientError("#FACEBOOK_CONNECT_FAILED#_error=" + text);
    // Must come first, because a listener may try again at once.
    _running = nullptr;
    if (disconnects)
        service()->disconnectFromFacebook();
    dispatchError(text);
}
