#pragma once

#include "data/friends/PlayerActivity.h"

class ApplicationLoginResponseMessage;
class LoadPlayerActivitesTask;

// Other players, and what they are doing.
class PlayersActivityPm : public Object {
    CLASS()
public:
    using Activities = List<Ref<PlayerActivity>>;

    // Null outside the main context.
    static inline Ref<PlayersActivityPm> instance;

    // Null before the first login.
    PROPERTY Ref<Activities> playerActivityList() const { return _playerActivityList; }
    void updatePlayerActivityList(Ref<Activities> list);
    // In milliseconds since the application started.
    PROPERTY int dataUpdateTime() const { return _dataUpdateTime; }
    // So many of those who are shown should be the player's friends.
    PROPERTY int minFriendsCount() const { return _minFriendsCount; }

    Ref<LoadPlayerActivitesTask> getLoadPlayerActivitesTask(int playersCount);
    void sendLike(double userId);

    HANDLES void onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message);

private:
    ON_INIT void init() { instance = this; }
    ON_DESTROY void destroyByContext();

    Ref<Activities> _playerActivityList;
    int _minFriendsCount = 0;
    int _dataUpdateTime = 0;
};
