/*
 * Picks players for a screen from the shared activity list. A TaskRace combines a delay, the
 * friends' initialization and, if the list is old, a new request to the server; its completion
 * leads to pick(). That takes players from the list, fills up with friends if there are too few
 * players or friends, shuffles the result and completes the task. On an emulator, made-up players
 * are added in place of friends.
 */
#include "pm/playersactivity/LoadPlayerActivitesTask.h"

#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/ListSearch.h"
#include "data/friends/PlayerActivity.h"
#include "pm/PlayerFriendsPm.h"
#include "pm/vip/VipLevelPm.h"
#include "rpc/CallFailure.h"

static constexpr int kListLifetimeMs = 60000;

void LoadPlayerActivitesTask::executeImpl(Ref<ExecutionContext>)
{
    _race = make<TaskRace>();
    // The setting is multiplied by 1000, so 2.5 becomes 2500. If it isn't set, the delay is -1000.
    _race->appendDelay(toInt32(HostVarsManager::getNumber("LoadPlayerActivitiesDelay", -1) * 1000));
    _race->appendTask(PlayerFriendsPm::instance->getInitTask());
    // A list that is exactly 60000 old is still used as it is; from 60001 on, the server is asked
    // again.
    if (CoreUtils::getTimer2() - PlayersActivityPm::instance->dataUpdateTime() > kListLifetimeMs)
        _race->appendAsyncMethod({this, &LoadPlayerActivitesTask::refresh});
    // The listener is added before the race starts, so a race that completes at once isn't missed.
    _race->getCompleteSignal()->addOnce(this, &LoadPlayerActivitesTask::pick);
    _race->execute();
}

void LoadPlayerActivitesTask::cancel()
{
    if (auto race = std::exchange(_race, nullptr))
        race->destroy();
}

void LoadPlayerActivitesTask::refresh(Ref<Signal<>> refreshed)
{
    auto pm = PlayersActivityPm::instance;
    // The lambda holds the shared object and the signal, not this task, so an answer that comes
    // after the race can still renew the list for the next task.
    auto onAnswer = [pm, refreshed](Ref<PlayersActivityResponse> answer) {
        // The list is stored before the signal, because pick() can run from it and reads the list.
        pm->updatePlayerActivityList(answer->playerActivityList);
        refreshed->dispatch();
    };
    auto call = make<OrvixRPC>("playersActivityFacade", "getPlayersActivity", make<PlayersActivityRequest>(),
        OrvixRPC::Callback{pm, onAnswer});
    // A failure also signals, so the race doesn't wait for an answer that won't come. The list's
    // time stays old, so the next task tries again.
    alsoOnFailure(call, {pm, [refreshed] { refreshed->dispatch(); }})->call();
}

void LoadPlayerActivitesTask::pick()
{
    // The race is over, so a later cancel() has nothing to destroy.
    _race = nullptr;
    for (auto& activity : presentIn(PlayersActivityPm::instance->playerActivityList()))
        if (_list->size() < _playersCount)
            _list->push(activity);
    if (!isEnough())
        Platform::current->isEmulator() ? addDemoPlayers() : addFriends();
    // Friends are added at the end, so shuffling keeps them from standing together there.
    CollectionUtils::shuffleVector(_list);
    dispatchComplete();
}

static bool isOfFriend(const PlayerActivity& activity) { return PlayerFriendsPm::instance->isFriend(activity.userId); }

int LoadPlayerActivitesTask::countFriends() const { return allIn(_list, isOfFriend)->size(); }

bool LoadPlayerActivitesTask::isEnough() const
{
    // Both limits count. With 5 players wanted and at least 2 friends, a full list with 1 friend
    // isn't enough, and addFriends() swaps in another.
    return _list->size() >= _playersCount && countFriends() >= PlayersActivityPm::instance->minFriendsCount();
}

static Ref<PlayerActivity> activityOf(const BasicUser& user)
{
    auto activity = make<PlayerActivity>();
    activity->userId = user.id;
    activity->firstName = user.firstName;
    activity->lastName = user.lastName;
    activity->levelNumber = user.level;
    // If no level is found for the score, vipLevelNumber keeps its initial value.
    if (auto vipLevel = VipLevelPm::instance->getUserVipLevel(user.vipScore))
        activity->vipLevelNumber = vipLevel->levelNumber;
    activity->country = user.country;
    activity->profileImage = user.imageUrl;
    return activity;
}

void LoadPlayerActivitesTask::addFriends()
{
    auto friends = PlayerFriendsPm::instance->friendsWithUserId();
    // Only the first few may be needed, so chance decides which friends appear.
    CollectionUtils::shuffleVector(friends);
    for (auto user : friends) {
        // Checking before each friend stops as soon as both limits are met, so no more players are
        // replaced than needed.
        if (isEnough())
            return;
        // A friend who came with the server's list must not appear twice.
        if (firstIn(_list, [&](const PlayerActivity& listed) { return listed.userId == user->id; }))
            continue;
        // If the list is full, the friend replaces a player who is not a friend.
        if (_list->size() >= _playersCount && !_list->remove(firstIn(_list, std::not_fn(isOfFriend))))
            return;
        // There was room, or a player has just been removed, so the list doesn't grow beyond
        // _playersCount here.
        _list->push(activityOf(*user));
    }
}

void LoadPlayerActivitesTask::addDemoPlayers()
{
    static constexpr struct {
        const char *firstName, *lastName, *country;
        int level, vipLevel;
    } kPlayers[] = {{"Ada", "Stone", "GB", 1, 1}, {"Bruno", "Vale", "BR", 100, 2}, {"Chloe", "Marsh", "FR", 200, 3},
        {"Dev", "Anand", "IN", 50, 3}, {"Elsa", "Berg", "SE", 80, 4}, {"Finn", "Doyle", "IE", 120, 2},
        {"Greta", "Holm", "DE", 120, 4}};
    // The seven players get the ids 1000 to 1006, so each one differs.
    double userId = 1000;
    for (auto& player : kPlayers) {
        auto activity = make<PlayerActivity>();
        activity->userId = userId++;
        activity->firstName = player.firstName;
        activity->lastName = player.lastName;
        activity->country = player.country;
        activity->levelNumber = player.level;
        activity->vipLevelNumber = player.vipLevel;
        _list->push(activity);
    }
}
