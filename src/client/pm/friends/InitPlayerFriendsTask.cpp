/*
 * Starts PlayerFriendsPm's initialization and completes when that calls back.
 */
#include "pm/friends/InitPlayerFriendsTask.h"

#include "pm/PlayerFriendsPm.h"

void InitPlayerFriendsTask::executeImpl(Ref<ExecutionContext>)
{
    PlayerFriendsPm::instance->init({this, &InitPlayerFriendsTask::dispatchComplete});
}
