/*
 * Keeps the shared list of players' activities with the time it was last set. The login message
 * fills it first, and LoadPlayerActivitesTask renews it when that time is too long ago. Likes are
 * also sent from here.
 */
#include "pm/playersactivity/PlayersActivityPm.h"

#include "com/kelvark/CoreUtils.h"
#include "common/utils/CollectionUtils.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/friends/FriendRequest.h"
#include "pm/LikesSentInterval.h"
#include "pm/playersactivity/LoadPlayerActivitesTask.h"
#include "rpc/OrvixRPC.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"

void PlayersActivityPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    auto sent = message->response()->playersActivity;
    // Without activity data, no friends are required and the list becomes null.
    _minFriendsCount = sent ? sent->minFriendsCount : 0;
    updatePlayerActivityList(sent ? sent->playerActivityList : nullptr);
    if (_playerActivityList)
        CollectionUtils::shuffleVector(_playerActivityList);
}

void PlayersActivityPm::updatePlayerActivityList(Ref<Activities> list)
{
    _playerActivityList = list;
    // The time is also set for a null list, so a load task soon after such a login doesn't ask the
    // server again.
    _dataUpdateTime = CoreUtils::getTimer2();
}

Ref<LoadPlayerActivitesTask> PlayersActivityPm::getLoadPlayerActivitesTask(int playersCount)
{
    return make<LoadPlayerActivitesTask>(playersCount);
}

void PlayersActivityPm::sendLike(double userId)
{
    make<OrvixRPC>("userFacade", "sendLike", make<SendLikeRequest>(userId))->call();
    // The like is marked at once, without waiting for the server's answer.
    LikesSentInterval::markLikeSent(userId);
}
