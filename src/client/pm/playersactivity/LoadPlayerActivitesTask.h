#pragma once

#include "common/tasks/AbstractTask.h"
#include "pm/playersactivity/PlayersActivityPm.h"

class TaskRace;

// Chooses some players, including friends, so that a screen can show what they are doing. If the server's list is old
// and can't be loaded again, the old one is used.
class LoadPlayerActivitesTask : public AbstractTask {
    CLASS()
public:
    explicit LoadPlayerActivitesTask(int playersCount) : _playersCount(playersCount) {}

    // The chosen players and what they are doing, after the task has completed.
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
