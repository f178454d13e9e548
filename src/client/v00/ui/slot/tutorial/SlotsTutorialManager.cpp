/*
 * Builds the player's first steps in a slot room as one sequence: welcome popup, Facebook
 * connection flow, spin hint. An aspect hook can replace the whole sequence, and receivers of the
 * shared event get it before the caller does, while steps can still be added.
 */
#include "v00/ui/slot/tutorial/SlotsTutorialManager.h"

#include "common/tasks/ITask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/AspectHooks.h"
#include "services/facebook/FacebookService.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "v00/ui/slot/tutorial/SpinTheReelsTutorialTask.h"
#include "v00/ui/slot/tutorial/TutorialWelcomePopup.h"

Ref<ITask> SlotsTutorialManager::getFirstDisplayTask()
{
    if (auto replaced = notifyAspect<"SlotsTutorialManager.getFirstDisplayTask", Ref<ITask>>(this))
        return *replaced;
    auto tasks = make<TaskSequence>();
    tasks->appendTask(make<TutorialWelcomePopup>());
    tasks->appendTask(FacebookService::instance->getConnectToFacebookPopupsFlowTask());
    tasks->appendTask(make<SpinTheReelsTutorialTask>());
    SharedMap::invoke("SlotsTutorialManager.processFirstDisplayTasks", arrayOf(tasks));
    return tasks;
}
