#pragma once

#include "ui/polling/IPollingDataRequestProvider.h"

class HashSet2;
class ITask;

// Collects the competitions of one kind, such as tournaments, that have ended for the player. They come from the login
// and from a poll every minute. Each of them is collected only once. While some are waiting, it starts the task that
// shows their results.
class EndedCompetitionTracker : public Object, public virtual IPollingDataRequestProvider {
    CLASS()
public:
    bool hasNotificationsToShow() const { return !_pending->isEmpty(); }

protected:
    // Creates a tracker for one kind of competition. Both texts name this kind in the log, such as "Tournament" and
    // "Tournaments".
    EndedCompetitionTracker(Text noun, Text checksFor);

    virtual double idOf(Ref<Object> item) const = 0;
    virtual double closedTimeOf(Ref<Object> item) const = 0;
    virtual Ref<ITask> createPopupsTask() const = 0;
    // Each time this signal is dispatched, the tracker checks whether results are waiting that it can show.
    virtual Ref<Signal<>> tick() const;

    // Takes the ended competitions of the login. Polling begins a minute later.
    void takeFromLogin(Ref<ListBase> ended);
    // Collects the competitions in the list that aren't known yet. Null is treated as an empty list.
    void check(Ref<ListBase> ended);
    void startTracking();
    // Removes the competition that ended first and returns it. Skips the one with `ignoredId`. Returns null if there is
    // no other.
    Ref<Object> removeEarliest(double ignoredId = NaN);
    void removeById(double id);
    // Marks the result of the competition as shown, so that it won't be shown again, even if it arrives later.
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
