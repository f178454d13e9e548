#include "ui/lobby/UnseenPrizesTask.h"

#include "common/utils/ListSearch.h"
#include "pm/UserPm.h"
#include "pm/challenge/ChallengePm.h"
#include "pm/vip/VipLevelPm.h"
#include "pm/vip/VipScoreUpdateTask.h"
#include "services/lobby/AccountTakeover.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "ui/challenge/ChallengeViews.h"
#include "ui/minigame/MiniGamePm.h"

UnseenPrizesTask::UnseenPrizesTask()
{
    setSkipsFailures(true);
    // The prizes belong to the previous player.
    if (AccountTakeover::hasPlayerChanged())
        return;
    auto levelUp = as<ITask>(RaraUtils::createInstance("com.orvanta.client.ui.levelUp.LobbyLevelUpTask"));
    // Also celebrates a new VIP level.
    if (levelUp->wantsToStart())
        appendTask(levelUp);
    else if (VipLevelPm::instance->isEnabled())
        appendTask(make<VipScoreUpdateTask>(UserPm::instance->user->vipScore));
    if (auto challenges = ChallengePm::instance)
        for (auto& list : {challenges->takeCompletions(), presentIn(challenges->systemChallenges())})
            for (auto& challenge : list)
                appendTask(make<NewChallengeUpdateTask>(challenge));
    // Only created when the challenges are done, which play their mini-games themselves.
    appendAsyncTask({MiniGamePm::instance, &MiniGamePm::createUnstartedGamesTask});
}
