#pragma once

#include "data/friends/PlayerActivity.h"

class ApplicationLoginResponseMessage;
class LoadPlayerActivitesTask;

// Other players, and what they are doing.
class PlayersActivityPm : public Object {
    CLASS()
public:
    using Activities = List<Ref<PlayerActivity>>;

    // The shared instance, or null if the application's context doesn't exist.
    static inline Ref<PlayersActivityPm> instance;

    // What other players are doing, or null before the first login.
    PROPERTY Ref<Activities> playerActivityList() const { return _playerActivityList; }
    void updatePlayerActivityList(Ref<Activities> list);
    // The time at which the list was last updated, in milliseconds since the application has started.
    PROPERTY int dataUpdateTime() const { return _dataUpdateTime; }
    // How many friends of the player should be among those who are shown.
    PROPERTY int minFriendsCount() const { return _minFriendsCount; }

    Ref<LoadPlayerActivitesTask> getLoadPlayerActivitesTask(int playersCount);
    void sendLike(double userId);

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext() { instance = nullptr; }

    Ref<Activities> _playerActivityList;
    int _minFriendsCount = 0;
    int _dataUpdateTime = 0;
};
