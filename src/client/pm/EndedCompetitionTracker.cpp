/*
 * Gathers ended competitions in _pending and starts a popup task for them when the timer ticks.
 * Lists come in through check(), and _knownIds keeps an id even after its item has left _pending,
 * so a result isn't queued twice. Derived classes supply the ids, the closing times and the task.
 * startTracking() begins both the polling and the ticks.
 */
#include "pm/EndedCompetitionTracker.h"

#include "common/tasks/ITask.h"
#include "common/utils/CollectionUtils.h"
#include "common/utils/HashSet2.h"
#include "common/utils/ListSearch.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/log/Log.h"
#include "ui/GameTimer.h"
#include "ui/polling/DataPollingService.h"

static constinit Log logger(EndedCompetitionTracker::record);

EndedCompetitionTracker::EndedCompetitionTracker(Text noun, Text checksFor)
    : _knownIds(make<HashSet2>()), _noun(noun), _checksFor(checksFor)
{
}

Ref<Signal<>> EndedCompetitionTracker::tick() const { return GameTimer::instance()->application(); }

void EndedCompetitionTracker::takeFromLogin(Ref<ListBase> ended)
{
    // The results of the login are queued at once, but takeFromLogin() connects the tick that
    // shows them only 60,000 ms later.
    check(ended);
    TimeoutHelper::invokeLater({this, &EndedCompetitionTracker::scheduleTrackPolling}, 60'000);
}

void EndedCompetitionTracker::scheduleTrackPolling()
{
    logger.debug("Registering Polling Service to check for Ended {0} every minute", _checksFor);
    startTracking();
}

void EndedCompetitionTracker::startTracking()
{
    DataPollingService::instance->scheduleDataPolling(DataPollingSchedulerId::Scheduler_60_Seconds, this);
    tick()->add(this, &EndedCompetitionTracker::onTimerTick);
}

void EndedCompetitionTracker::check(Ref<ListBase> ended)
{
    if (!ended || ended->size() == 0)
        return;
    logger.debug("Processing {0} Ended {1}(s) - {2}", ended->size(), _noun, CollectionUtils::join(ended));
    for (auto item : listOf<Object>(ended)) {
        double id = idOf(item);
        // This also catches duplicates within one list: the ids 7, 7 and 9 queue only 7 and 9.
        if (_knownIds->contains(id)) {
            logger.debug("{0} {1} - Skipping, already processed this {2} before", _noun, id, _noun.toLower());
            continue;
        }
        logger.debug("{0} {1} - Adding to pending notification popups", _noun, id);
        _knownIds->add(id);
        _pending->push(item);
    }
}

void EndedCompetitionTracker::onTimerTick()
{
    if (!hasNotificationsToShow())
        return;
    // If the task doesn't want to start, the items stay in _pending and the next tick tries again
    // with a new task.
    if (auto task = createPopupsTask(); task->wantsToStart())
        task->execute();
}

Ref<Object> EndedCompetitionTracker::removeEarliest(double ignoredId)
{
    Ref<Object> earliest;
    // The default ignoredId is NaN, which differs from every number, so nothing is skipped. With
    // closing times 300, 100 and 200 the second item is taken. Of equal times, the item queued
    // first wins.
    for (auto item : _pending)
        if (idOf(item) != ignoredId && (!earliest || closedTimeOf(item) < closedTimeOf(earliest)))
            earliest = item;
    _pending->remove(earliest);
    return earliest;
}

void EndedCompetitionTracker::removeById(double id)
{
    std::erase_if(_pending->items(), [&](auto& item) { return idOf(item) == id; });
}

void EndedCompetitionTracker::markShown(double id)
{
    // The id is recorded even if the competition hasn't arrived yet, so check() will skip it
    // later. The next call covers the case that it is already waiting.
    _knownIds->add(id);
    removeById(id);
}

void EndedCompetitionTracker::forgetAll()
{
    _knownIds->clear();
    _pending->clear();
}
