/*
 * Queues a popup for each reward club that has coins and completes when the queue has ended.
 */
#include "ui/lobby/login/RewardClubCoinsPerkPopupsTask.h"

#include "common/tasks/TaskSequence.h"
#include "common/utils/ListSearch.h"
#include "data/rewardclub/RewardClubData.h"
#include "pm/RewardClubPm.h"
#include "ui/rewardclub/RewardClubPerkPopup.h"

bool RewardClubCoinsPerkPopupsTask::wantsToStart(Ref<ExecutionContext>)
{
    return RewardClubPm::instance->hasPopupsOnAppLogin();
}

void RewardClubCoinsPerkPopupsTask::executeImpl(Ref<ExecutionContext> context)
{
    auto popups = make<TaskSequence>();
    // A popup that fails is skipped, so the clubs after it still get their turn.
    popups->setSkipsFailures(true);
    for (auto& club : presentIn(RewardClubPm::instance->rewardClubDatas()))
        if (club->coins > 0)
            popups->appendTask(make<RewardClubPerkPopup>(club));
    // Connected before execute(), so that even a sequence that ends at once is noticed.
    popups->getCompleteSignal()->addOnce(this, &RewardClubCoinsPerkPopupsTask::dispatchComplete);
    popups->execute(context);
}
