/*
 * Connects the platform's Apple sign-in to the game and links the result to the player's account
 * on the server. MobileAppleService turns the platform's events into a success and a failure
 * signal, and keeps the data of the last success. AppleSignInTask listens to both signals, starts
 * the login, sends the kept data to the server and takes over the account from the response.
 * init() must have succeeded before login(), otherwise the login fails at once.
 */
#include "services/apple/AppleService.h"

#include "Platform.h"
#include "common/ApplicationExecution.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/SafeHooks.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/user/User.h"
#include "platform/extensions/Accounts.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/OrvixRPCError.h"
#include "services/apple/AppleSignInTask.h"
#include "services/device/NexesManager.h"
#include "services/lobby/AccountTakeover.h"
#include "ui/application/demo/TesterActions.h"

static constinit Log logger(MobileAppleService::record);

// The player who has signed in on this device.
constexpr auto kSignedInPlayer = "AppleSignInTask.userId";

// The task recognises a cancelled login by this text, so the sender and the check must both build
// it here. Error 7 gives "errorHandler(): [7] :: ". Thanks to the closing bracket, error 1 is not
// mistaken for error 12.
static Text failureBegin(int errorId) { return Text("errorHandler(): [") + errorId + "] :: "; }

void MobileAppleService::init()
{
    // If the aspect returns true, it replaces the rest of the method. The check of _isStarted
    // prevents the handlers from being added twice, which would report each login twice.
    if (notifyAspect<"MobileAppleService.init">(this) || !Platform::current->isIOS()
        || NexesManager::instance()->isIgnoreNex(NexName::AppleSignIn) || _isStarted)
        return;
    try {
        auto& account = PlatformAccount::the();
        logger.info("Sign-in supported: {0}", account.isSupported());
        if (account.isSupported())
            logger.info("Sign-in version: " + account.version());
        account.signedIn->add({this, &MobileAppleService::successHandler});
        account.failed->add({this, &MobileAppleService::errorHandler});
        // Set last, so that after an error above, login() reports a failure instead of asking the
        // platform.
        _isStarted = true;
    } catch (const Error& error) {
        logger.error("Error: " + error.stackText());
    }
}

void MobileAppleService::login(bool email, bool fullname)
{
    if (notifyAspect<"MobileAppleService.login">(this, email, fullname))
        return;
    logger.info("login()");
    // Reported through the same signal as an error of the device, so callers need no separate
    // check. The signal is dispatched before login() returns.
    if (!_isStarted)
        return errorHandler(0, kNotAvailable);
    auto scopes = make<List<Text>>();
    if (email)
        scopes->push("email");
    if (fullname)
        scopes->push("name");
    PlatformAccount::the().signIn(scopes);
}

void MobileAppleService::errorHandler(int errorId, Text text)
{
    if (notifyAspectSafely<"MobileAppleService.errorHandler">(this, named("errorID", errorId, "text", text)()))
        return;
    logger.error(failureBegin(errorId) + text);
    _failed->dispatch(failureBegin(errorId) + text);
}

void MobileAppleService::successHandler(Ref<PlatformAccountHolder> holder)
{
    if (notifyAspectSafely<"MobileAppleService.successHandler">(this, holder))
        return;
    // The id alone opens the account, and the rest is nobody's business.
    logger.info("successHandler()");
    logger.info("user: ***");
    logger.info("state: " + holder->state);
    if (holder->email)
        logger.info("email: ***");
    if (holder->name)
        logger.info("full name: ***");
    // Stored before the dispatch, because onSignedIn() reads these values while the signal is
    // being dispatched.
    _appleUserId = holder->id;
    _email = holder->email;
    _fullName = holder->name;
    _succeeded->dispatch();
}

// ---- AppleSignInTask ----

bool AppleSignInTask::isUserAlreadyConnnectedToApple()
{
    auto user = UserPm::instance ? UserPm::instance->user : nullptr;
    // The default of -1 stands for a device on which no player has been stored.
    return user && HostCookieManager::getAppCookie()->read(kSignedInPlayer, -1).toNumber() == user->id;
}

void AppleSignInTask::executeImpl(Ref<ExecutionContext>)
{
    auto service = AppleService::appleService;
    // Both listeners must be in place before login(), which can report a failure before it
    // returns.
    service->loginSuccessSignal()->addOnce({this, &AppleSignInTask::onSignedIn});
    service->loginFailedSignal()->addOnce({this, &AppleSignInTask::onSignInFailed});
    try {
        service->login(true, true);
    } catch (const Error& error) {
        // An exception takes the same path as a reported failure, so the listeners are removed
        // here too.
        onSignInFailed(error.message());
    }
}

void AppleSignInTask::stopListening()
{
    // Only one of the two signals fires for a login. The listener of the other one would otherwise
    // stay and react to a later login.
    AppleService::appleService->loginSuccessSignal()->remove({this, &AppleSignInTask::onSignedIn});
    AppleService::appleService->loginFailedSignal()->remove({this, &AppleSignInTask::onSignInFailed});
}

void AppleSignInTask::onSignInFailed(Text reason)
{
    stopListening();
    // Cancelling is not an error: the task completes, and canceled tells the caller that no
    // account was linked.
    canceled = reason.startsWith(failureBegin(PlatformAccount::kCancelled).view());
    canceled ? dispatchComplete() : dispatchError(reason);
}

void AppleSignInTask::onSignedIn()
{
    stopListening();
    // The player may take a long time to sign in. If the task is outdated by then, the result is
    // dropped, and nothing is sent.
    if (ApplicationExecution::isTaskOutdated(this))
        return;
    auto service = AppleService::appleService;
    auto request = make<ConnectToAppleRequest>(HostVarsManager::getPromotionCode(),
        HostVarsManager::getApplicationVersion(), AccountTakeover::timezoneOffset(), TesterActions::userName(),
        service->appleUserId(), service->fullName(), service->email());
    // Remembers who was playing when the request was sent, for the comparison in onRpcResponse().
    // The field is not marked as SENT.
    request->transientUserId = UserPm::instance->user->id;

    auto call = make<OrvixRPC>("mobileLobbyFacade", "connectDeviceToAppleUser", request);
    // The request contains the Apple id, the name and the email address, so it must not appear in
    // the log.
    call->setIsRequestJsonPrintedToLog(false);
    AccountTakeover::prepare(*call);
    call->addCallback({this, &AppleSignInTask::onRpcResponse});
    call->onError({this, [this](Ref<OrvixRPCError> error) {
                       dispatchError("Sign-in error from Server: " + error->errorMessage);
                       return true;
                   }});
    call->ignoreErrors()->call();
}

void AppleSignInTask::onRpcResponse(Ref<MobileApplicationLoginResponse> response, Ref<ConnectToAppleRequest> request)
{
    try {
        bool userChanged = AccountTakeover::isOfAnotherPlayer(response, request->transientUserId);
        AccountTakeover::takeOver(response, userChanged);
    } catch (const Error& error) {
        return dispatchError("Sign-in error from Server: " + error.message());
    }
    // Written only after a successful takeover. From then on, isUserAlreadyConnnectedToApple()
    // returns true for this player.
    HostCookieManager::getAppCookie()->write(kSignedInPlayer, response->user->id);
    dispatchComplete();
}
