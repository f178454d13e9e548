#pragma once

#include "common/tasks/AbstractTask.h"
#include "pm/playersactivity/PlayersActivityPm.h"

class TaskRace;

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
