#pragma once

#include "common/tasks/AbstractTask.h"
#include "data/friends/PlayerActivity.h"

class ApplicationLoginResponseMessage;
class LoadPlayerActivitesTask;
class TaskRace;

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

// Picks so many players to show, topped up with the player's friends. When the server's list is old and can't be had
// anew, the old one serves.
class LoadPlayerActivitesTask : public AbstractTask {
    CLASS()
public:
    explicit LoadPlayerActivitesTask(int playersCount) : _playersCount(playersCount) {}

    // Once it has completed.
    PROPERTY Ref<PlayersActivityPm::Activities> playerActivityList() const { return _list; }

    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void refresh(Ref<Signal<>> refreshed);
    void pick();
    int countFriends() const;
    bool isEnough() const;
    void addFriends();
    void addDemoPlayers();

    const int _playersCount;
    Ref<PlayersActivityPm::Activities> _list = make<PlayersActivityPm::Activities>();
    Ref<TaskRace> _race;
};
