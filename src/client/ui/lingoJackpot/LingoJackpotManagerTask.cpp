/*
 * Plays one LingoJackpotTask after another, in the order of the model's list, and completes when
 * the whole sequence does. Without an active model the task doesn't want to start, so executeImpl
 * can use the model unchecked.
 */
#include "ui/lingoJackpot/LingoJackpotManagerTask.h"

#include "common/tasks/ITask.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/ListSearch.h"
#include "pm/SlotRoomLingoJackpotPm.h"
#include "ui/lingoJackpot/LingoJackpotTask.h"

using Model = SlotRoomLingoJackpotPm;

bool LingoJackpotManagerTask::wantsToStart(Ref<ExecutionContext>)
{
    return Model::instance && Model::instance->isActive();
}

void LingoJackpotManagerTask::executeImpl(Ref<ExecutionContext>)
{
    auto tasks = _tasks = make<TaskSequence>("LingoJackpotManagerTask.executeImpl.tasks");
    // One jackpot whose task fails must not keep the others from being shown.
    tasks->setSkipsFailures(true);
    for (auto& jackpot : presentIn(Model::instance->lingoJackpots()))
        tasks->appendTask(make<LingoJackpotTask>(jackpot));
    tasks->getCompleteSignal()->addOnce(this, &LingoJackpotManagerTask::dispatchComplete);
    tasks->execute();
}

void LingoJackpotManagerTask::cancel() { DestroyUtils::destroy(std::exchange(_tasks, nullptr)); }
