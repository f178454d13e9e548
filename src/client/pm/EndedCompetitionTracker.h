#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class HashSet2;
class ITask;

// Collects the competitions of one family that have ended for the player, from the login and from a poll each minute,
// each of them once, and starts the family's popups while some wait.
class EndedCompetitionTracker : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    bool hasNotificationsToShow() const { return !_pending->isEmpty(); }

protected:
    // How the log speaks of the family: "Leaderboard", and what it checks for every minute.
    EndedCompetitionTracker(Text noun, Text checksFor);

    virtual double idOf(Ref<Object> item) const = 0;
    virtual double closedTimeOf(Ref<Object> item) const = 0;
    virtual Ref<ITask> createPopupsTask() const = 0;
    // On which it looks whether it can show something.
    virtual Ref<Signal<>> tick() const;

    // Tracking begins a minute later.
    void takeFromLogin(Ref<ListBase> ended);
    // Null counts as empty.
    void check(Ref<ListBase> ended);
    void startTracking();
    // The one that closed first, other than that; null when there is none.
    Ref<Object> removeEarliest(double ignoredId = NaN);
    void removeById(double id);
    // It is not shown, whether it has arrived yet or not.
    void markShown(double id);
    void forgetAll();

    INJECT Function<void(Ref<Object>)> dispatchMessage;
    Ref<HashSet2> _knownIds;
    Ref<List<Ref<Object>>> _pending = make<List<Ref<Object>>>();

private:
    void scheduleTrackPolling();
    void onTimerTick();

    const Text _noun, _checksFor;
};
