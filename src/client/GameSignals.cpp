#include "GameSignals.h"

#include "ApplicationRestartHelper.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/lobby/Room.h"
#include "data/lobby/RoomLoginResponse.h"
#include "data/slot/SpinResponse.h"
#include "platform/log/Log.h"
#include "rpc/OrvixRPC.h"
#include "services/push/PushNotificationMessage.h"
#include "services/shop/PaymentSuccessMessage.h"
#include "services/shop/PaymentType.h"
#include "services/user/UserMessages.h"

static constinit Log logger(GameSignals::record);

template <class Call> static void forEachSignal(Call call)
{
    for (auto& member : GameSignals::record().members())
        if (auto signal = member.get(*GameSignals::instance).as<SignalBase>())
            call(Text(member.name), signal);
}

template <class Kind> static void create(Ref<Kind>& signal) { signal = make<Kind>(); }

GameSignals::GameSignals()
{
    create(applicationLoginResponseArrived);
    create(loadingRoom);
    create(roomLoginRequest);
    create(roomLoginResponse);
    create(spinResponse);
    create(updateUserBalanceRequest);
    create(paymentProcessing);
    create(paymentSuccess);
    create(pushNotificationMessageReceived);
    create(paymentFlowEnded);
    create(callSent);
    create(callEnded);
}

void GameSignals::init()
{
    ApplicationRestartHelper::onEveryRestart(&GameSignals::rebuild);
    rebuild();
}

void GameSignals::rebuild()
{
    if (instance)
        forEachSignal([](const Text&, auto& signal) { signal->removeAll(); });
    instance = make<GameSignals>();
}

void GameSignals::printStatus()
{
    forEachSignal([](const Text& name, auto& signal) {
        Text shown = name == "rpcError" ? "serverError" : name == "vipLevelChanged" ? "vipLevelUp" : name;
        std::string column = shown.str();
        column.resize(33, ' ');
        logger.debug("Signal {0} {1} Listener(s)", column, signal->listenerCount());
    });
}
