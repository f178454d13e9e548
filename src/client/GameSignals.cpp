#include "GameSignals.h"

#include "ApplicationRestartHelper.h"
#include "platform/log/Log.h"

static constinit Log logger(GameSignals::record);

template <class Call> static void forEachSignal(Call call)
{
    for (auto& member : GameSignals::record().members())
        if (auto signal = member.get(*GameSignals::instance).as<SignalBase>())
            call(Text(member.name), signal);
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
