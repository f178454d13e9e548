/*
 * Handles a login that may have switched the device to another player. A caller compares the ids
 * with isOfAnotherPlayer(), then takeOver() publishes the login, and restartIfPlayerChanged()
 * restarts later. The static _awaitedUserId links a restart with the login after it and prevents
 * an endless series of restarts.
 */
#include "services/lobby/AccountTakeover.h"

#include "ApplicationRestartHelper.h"
#include "GameSignals.h"
#include "common/persistent/HostCookieManager.h"
#include "common/tasks/NoOpTask.h"
#include "data/app/ApplicationLoginResponse.h"
#include "platform/clock/Clock.h"
#include "rpc/OrvixRPC.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "ui/lobby/BackToLobbyHelper.h"

void AccountTakeover::prepare(OrvixRPC& call)
{
    constexpr int kTimeoutMs = 40'000;
    // The list has one entry per attempt, so this means one attempt of 40 seconds.
    call.setAttemptTimeouts({kTimeoutMs});
}

int AccountTakeover::timezoneOffset() { return toInt32(Clock::the().minutesAheadOfUtc(Clock::the().now())); }

bool AccountTakeover::isOfAnotherPlayer(Ref<ApplicationLoginResponse> response, double userId)
{
    if (!response || !response->user)
        throw Error("the server's answer names no player");
    return response->user->id != userId;
}

void AccountTakeover::takeOver(Ref<ApplicationLoginResponse> response, bool userChanged)
{
    // The constructor also stores the message as Current, which hasPlayerChanged() reads later.
    auto message = make<ApplicationLoginResponseMessage>(response, false, userChanged);
    try {
        ApplicationLoginResponseMessage::responseSignal()->dispatchWithData(message);
        GameSignals::instance->iocMessage->dispatch(message);
    } catch (const std::exception&) {
        // Some models already contain the new player, but others don't. The server has changed the account, so only a
        // restart helps.
        if (userChanged)
            restartFor(response->user->id, "The change to another account has failed halfway");
        // Thrown again even if a restart was requested, so that the caller doesn't go on as if the
        // login had succeeded.
        throw;
    }
    if (userChanged && BackToLobbyHelper::isExitNeeded())
        // Without the lobby's usual popups, because they would cover the one that reports the success.
        BackToLobbyHelper::goBackWithTask_StayInLobby(make<NoOpTask>());
}

bool AccountTakeover::restartFor(double userId, Text reason)
{
    // NaN equals nothing, so the first restart always passes. After a restart for player 7,
    // another for 7 is refused until onFirstLogin(7) resets the field.
    if (userId == _awaitedUserId)
        return false;
    _awaitedUserId = userId;
    // The next boot login sends this id.
    HostCookieManager::getAppCookie()->write("USER_ID", userId);
    ApplicationRestartHelper::requestRestartOnNativeThread(reason);
    return true;
}

void AccountTakeover::onFirstLogin(double userId)
{
    // If the server logs in a different player, the awaited id stays, and restartFor() keeps
    // refusing it.
    if (userId == _awaitedUserId)
        _awaitedUserId = NaN;
}

bool AccountTakeover::hasPlayerChanged()
{
    auto login = ApplicationLoginResponseMessage::Current;
    return login && !login->firstLogin() && login->userIdChanged() && login->response()->user->id != _awaitedUserId;
}

bool AccountTakeover::restartIfPlayerChanged()
{
    return hasPlayerChanged()
        && restartFor(ApplicationLoginResponseMessage::Current->response()->user->id,
            "The player has changed to another account");
}
