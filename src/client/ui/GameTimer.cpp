/*
 * Drives two signals from one interval timer, which starts when the instance is first requested.
 * Each tick dispatches the application signal and then, if the lobby is shown, the lobby signal. A
 * restart replaces both signals but keeps the instance and its timer.
 */
#include "ui/GameTimer.h"

#include "ApplicationRestartHelper.h"
#include "common/utils/HostApplicationState.h"
#include "platform/clock/Timers.h"
#include "platform/log/Log.h"
#include "ui/application/ApplicationGameView.h"

static constinit Log logger(GameTimer::record);

Ref<GameTimer> GameTimer::instance()
{
    if (!_instance) {
        _instance = make<GameTimer>();
        Timers::the().setInterval({_instance, &GameTimer::onTimerTick}, SECOND);
        ApplicationRestartHelper::onEveryRestart({_instance, &GameTimer::onRestart});
    }
    return _instance;
}

static void tell(const Ref<Signal<>>& signal, const char* name)
{
    // An exception from a listener of one signal must not keep the other signal from being
    // dispatched.
    try {
        signal->dispatch();
    } catch (const std::exception& exception) {
        logger.error("onTimerTick {0} error {1}", name, Error::from(exception).stackText());
    }
}

void GameTimer::onTimerTick()
{
    if (HostApplicationState::isSuspended())
        return;
    tell(_application, "application");
    if (ApplicationGameView::isLobbyShown())
        tell(_lobby, "lobby");
}

void GameTimer::onRestart()
{
    // Code that kept a reference to an old signal isn't notified any more. It must fetch the new
    // signal and add its listener again.
    for (auto* signal : {&_lobby, &_application}) {
        (*signal)->removeAll();
        *signal = make<Signal<>>();
    }
}
