#include "services/lobby/AccountTakeover.h"

#include "ApplicationRestartHelper.h"
#include "GameSignals.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/user/User.h"
#include "platform/clock/Clock.h"
#include "rpc/OrvixRPC.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "ui/application/ApplicationGameView.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/rooms/SharedRoomManager.h"
#include "ui/user/BalanceCheck.h"

void AccountTakeover::prepare(OrvixRPC& call)
{
    constexpr int kTimeout = 40'000;
    call.setAttemptTimeouts({kTimeout});
    call.onError([](Ref<OrvixRPCError> error) {
        if (error->errorType == OrvixRPCErrorType::IO)
            BalanceCheck::request();
        return false;
    });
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
    auto message = make<ApplicationLoginResponseMessage>(response, false, userChanged);
    try {
        ApplicationLoginResponseMessage::responseSignal()->dispatchWithData(message);
        GameSignals::instance->iocMessage->dispatch(message);
    } catch (const std::exception&) {
        // Some models have the other player by now, and some don't. The server has made the change.
        if (userChanged)
            ApplicationRestartHelper::requestRestartOnNativeThread("The other account was taken over in part");
        throw;
    }
}

void AccountTakeover::leaveRoom()
{
    if (SharedRoomManager::isActive() || ApplicationGameView::currentView() == ApplicationGameView::RoomLoader)
        BackToLobbyHelper::goBackWithDefaultTask();
}
