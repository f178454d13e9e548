/*
 * Reads the server's clock at short intervals to update a bar and a seconds label until an end
 * time. runUntil() starts a chain in which each tick() schedules the next, and stop() breaks it.
 * process() must come first, because both use the clip.
 */
#include "v00/ui/table/TableCountdown.h"

#include "GameClock.h"
#include "common/gui/ContainerUtils.h"
#include "common/utils/timeout/InvokeLaterInRoom.h"
#include "starpak/ui/RaraClip.h"

static constexpr int kTickMs = 100;

void TableCountdown::process(Ref<RaraClip> clip)
{
    _clip = clip;
    _bar = clip->fishRaraClip("bar");
    stop();
}

void TableCountdown::runUntil(double endTime)
{
    if (endTime == _elapsedAt || (isRunning() && endTime == _endTime))
        return;
    stop();
    _endTime = endTime;
    // At least 1, because show() divides by it even if the end time has passed.
    _length = std::max(endTime - GameClock::availableNow(), 1.);
    _clip->setVisible(true);
    show();
    _timeout = invokeLaterInRoom({this, &TableCountdown::tick}, kTickMs);
}

void TableCountdown::stop()
{
    _timeout = clearTimeoutInRoom(_timeout);
    _clip->setVisible(false);
}

double TableCountdown::show()
{
    double left = std::clamp(_endTime - GameClock::availableNow(), 0., _length);
    if (_bar)
        _bar->gotoAndStopFrame(toInt32(left / _length * (_bar->totalFrames() - 1)));
    _seconds = toInt32(std::ceil(left / 1000));
    ContainerUtils::updateSmartTextField(_clip, "secondsLabel", Text::of(_seconds));
    return left;
}

void TableCountdown::tick()
{
    int before = _seconds;
    if (show() <= 0) {
        // Set before the dispatch, so that a listener that passes the same time to runUntil()
        // doesn't restart the countdown. Stopping first also leaves a countdown started by a
        // listener running.
        _elapsedAt = _endTime;
        stop();
        return elapsed->dispatch();
    }
    _timeout = invokeLaterInRoom({this, &TableCountdown::tick}, kTickMs);
    if (_seconds != before)
        ticked->dispatch(_seconds);
}
