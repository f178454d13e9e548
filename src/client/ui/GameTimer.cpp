#include "ui/GameTimer.h"

#include "common/ApplicationRestartSignal.h"
#include "platform/clock/Timers.h"
#include "platform/log/Log.h"

static constinit Log logger(GameTimer::record);

Ref<GameTimer> GameTimer::instance()
{
    static Ref<GameTimer>& timer = *new Ref<GameTimer>;
    if (!timer) {
        timer = make<GameTimer>();
        Timers::the().setInterval({timer, &GameTimer::onTimerTick}, 1000);
        ApplicationRestartSignal::signal()->add(
            {timer, [timer = timer.get()] { timer->_application = make<Signal<>>(); }});
    }
    return timer;
}

void GameTimer::onTimerTick()
{
    try {
        _application->dispatch();
    } catch (const std::exception& error) {
        logger.error(
            "onTimerTick application error " + Error::from(error).message() + "\n" + Error::from(error).stackText());
    }
}
