/*
 * Stores the new score and, if a level-up is pending, runs a sequence: announce the level, show
 * the popup, fetch the balance. The task ends when that sequence ends.
 */
#include "pm/vip/VipScoreUpdateTask.h"

#include "common/tasks/TaskSequence.h"
#include "pm/UserPm.h"
#include "pm/vip/VipLevelPm.h"
#include "ui/vip/VipPopups.h"

VipScoreUpdateTask::VipScoreUpdateTask(double newVipScore)
    : _newVipScore(newVipScore), _vipLevelPm(VipLevelPm::instance)
{
}

// The instance is read in the constructor and can be null, in which case the task doesn't start.
bool VipScoreUpdateTask::wantsToStart(Ref<ExecutionContext>) { return _vipLevelPm && !_vipLevelPm->hasVipBoost(); }

void VipScoreUpdateTask::executeImpl(Ref<ExecutionContext> context)
{
    _vipLevelPm->updateScore(_newVipScore);
    // The flag may also come from an earlier spin, whose new level is then celebrated here.
    if (!_vipLevelPm->levelUpNotificationNeeded)
        return dispatchComplete();

    auto tasks = make<TaskSequence>();
    tasks->appendMethod({_vipLevelPm, &VipLevelPm::dispatchVipLevelChanged});
    tasks->appendTask(make<VipLevelUpPopup>());
    // The server has paid the welcome bonus of the new level, but no response has contained the new balance.
    tasks->appendMethod({this, [] { UserPm::instance->updateUserBalanceFromServer(); }});
    tasks->getCompleteSignal()->addOnce(this, &VipScoreUpdateTask::dispatchComplete);
    tasks->forwardErrorTo(this);
    tasks->execute(context);
}
