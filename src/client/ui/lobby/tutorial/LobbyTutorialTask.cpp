/*
 * Queues six lobby hints and marks the tutorial as shown before the first one. This task completes
 * when the sequence does. Failures are skipped, so one broken hint doesn't block the rest.
 */
#include "ui/lobby/tutorial/LobbyTutorialTask.h"

#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "ui/lobby/SelvinaLobbyManager.h"
#include "ui/lobby/tutorial/LobbyHintTasks.h"

void LobbyTutorialTask::executeImpl(Ref<ExecutionContext> context)
{
    auto hints = make<TaskSequence>();
    hints->appendMethod([] { SelvinaLobbyManager::instance->showedLobbyTutorialMode = true; });
    hints->appendTask(make<ShowLobbyPeriodicBonusHintTask>());
    hints->appendTask(make<ShowLobbyVipButtonHintTask>());
    hints->appendTask(make<ShowTopBarVipButtonHintTask>());
    hints->appendTask(make<ShowLobbyMorePagesHintTask>());
    hints->appendTask(make<ShowPlayerProfileHintTask>());
    hints->appendTask(make<ShowLobbyPrizeQuestHintTask>());
    hints->getCompleteSignal()->addOnce(this, &LobbyTutorialTask::dispatchComplete);
    // The completion listener is attached first, so a hook that takes over and returns true can
    // still end this task by running the sequence.
    if (notifyAspect<"LobbyTutorialTask.executeImpl">(this, hints))
        return;
    hints->setSkipsFailures(true);
    hints->execute(context);
}
