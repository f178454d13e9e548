/*
 * Runs an Apple login as a task and links the Apple account to the player on the server.
 * executeImpl() listens to the service and starts the login, onSignedIn() sends the data that the
 * service has kept, and onRpcResponse() takes over the returned account. The task ends with an
 * error if the login, the call or the takeover fails, but a cancelled login completes it normally.
 */
#include "services/apple/AppleSignInTask.h"

#include "common/ApplicationExecution.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/HostVarsManager.h"
#include "data/app/ApplicationLoginResponse.h"
#include "platform/extensions/Accounts.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/OrvixRPCError.h"
#include "services/apple/AppleService.h"
#include "services/lobby/AccountTakeover.h"
#include "ui/application/demo/TesterActions.h"

// The key under which the device stores the player who has signed in.
constexpr auto kSignedInPlayer = "AppleSignInTask.userId";

bool AppleSignInTask::isUserAlreadyConnnectedToApple()
{
    auto user = UserPm::instance ? UserPm::instance->user : nullptr;
    // Compares with the current player, so after a change to another player the stored id no
    // longer counts.
    return user && HostCookieManager::getAppCookie()->read(kSignedInPlayer, -1).toNumber() == user->id;
}

void AppleSignInTask::executeImpl(Ref<ExecutionContext>)
{
    auto service = AppleService::appleService;
    // Added before the login starts, because the service can dispatch a failure from within
    // login().
    service->loginSuccessSignal()->addOnce(this, &AppleSignInTask::onSignedIn);
    service->loginFailedSignal()->addOnce(this, &AppleSignInTask::onSignInFailed);
    try {
        service->login(true, true);
    } catch (const Error& error) {
        onSignInFailed(error.message());
    }
}

void AppleSignInTask::stopListening()
{
    // The signal that did not fire still holds its listener, which would react to the next login
    // of the shared service.
    AppleService::appleService->loginSuccessSignal()->remove(this, &AppleSignInTask::onSignedIn);
    AppleService::appleService->loginFailedSignal()->remove(this, &AppleSignInTask::onSignInFailed);
}

void AppleSignInTask::onSignInFailed(Text reason)
{
    stopListening();
    // The service puts the error number at the start of the text, so the prefix is enough to tell
    // a cancelled login from a real error.
    canceled = reason.startsWith(AppleService::failureBegin(PlatformAccount::kCancelled).view());
    canceled ? dispatchComplete() : dispatchError(reason);
}

void AppleSignInTask::onSignedIn()
{
    stopListening();
    // An outdated task stops here without reporting a result.
    if (ApplicationExecution::isTaskOutdated(this))
        return;
    auto service = AppleService::appleService;
    auto request = make<ConnectToAppleRequest>(HostVarsManager::getPromotionCode(),
        HostVarsManager::getApplicationVersion(), AccountTakeover::timezoneOffset(), TesterActions::userName(),
        service->appleUserId(), service->fullName(), service->email());
    // Kept on the request, so that the response is compared with the player from the time of
    // sending, even if the current player has changed since.
    request->transientUserId = UserPm::instance->user->id;

    auto call = make<OrvixRPC>("mobileLobbyFacade", "connectDeviceToAppleUser", request);
    // Keeps the player's Apple data out of the log.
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
    // Comes after the takeover, so that a failed one does not mark the player as connected.
    HostCookieManager::getAppCookie()->write(kSignedInPlayer, response->user->id);
    dispatchComplete();
}
