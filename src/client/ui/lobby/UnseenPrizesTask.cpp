#include "ui/lobby/UnseenPrizesTask.h"

#include "starpak/definition/starscript/RaraUtils.h"
#include "ui/minigame/MiniGamePm.h"

UnseenPrizesTask::UnseenPrizesTask()
{
    setSkipsFailures(true);
    appendTask(as<ITask>(RaraUtils::createInstance("com.orvanta.client.ui.levelUp.LobbyLevelUpTask")));
    appendTask(MiniGamePm::instance->createUnstartedGamesTask());
}
