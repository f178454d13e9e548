/*
 * Runs the program's frames and the events between them. run() sleeps until a frame or timer is
 * due or the loop is woken, then runDue() takes a whole step() or only handles events. Other
 * threads enter through laterFromThread() and wake(), which touch only what the lock _threads
 * guards.
 */
#include "platform/loop/Loop.h"

#include "platform/clock/Clock.h"
#include "platform/clock/Timers.h"
#include "platform/tween/Tween.h"

void Loop::add(Phase phase, Function<void()> callback)
{
    if (!callback)
        raiseNullFunction();
    holdsCallbacks();
    auto& callbacks = _callbacks[phase];
    // A callback that is added twice keeps its first place and is called once.
    if (std::find(callbacks.begin(), callbacks.end(), callback) == callbacks.end())
        callbacks.push_back(std::move(callback));
}

void Loop::remove(Phase phase, Function<void()> callback) { std::erase(_callbacks[phase], callback); }

void Loop::later(Function<void()> callback)
{
    if (!callback)
        raiseNullFunction();
    holdsCallbacks();
    _later.push_back(std::move(callback));
}

void Loop::dropCallbacksOf(const EndingOwners& owners)
{
    auto ends = [&](auto& callback) { return owners.contains(callback.callbackOwner()); };
    for (auto& callbacks : _callbacks)
        std::erase_if(callbacks, ends);
    std::erase_if(_later, ends);
}

void Loop::laterFromThread(std::function<void()> callback)
{
    // Notify while holding the lock, so that the thread has finished using this loop when the callback runs.
    std::lock_guard lock(_threads);
    _fromThreads.push_back(std::move(callback));
    _wake = true;
    _woken.notify_one();
}

void Loop::setFrameRate(double rate)
{
    // clamp() would let NaN through, and then no frame would ever be due.
    if (!std::isnan(rate))
        _frameRate = std::clamp(rate, 0.01, 1000.);
}

double Loop::secondsSinceTweens() const { return (Clock::the().uptime() - _tweened) / 1000; }

static void runEach(const std::vector<Function<void()>> callbacks)
{
    // The copied list may still hold callbacks whose owner ended during this round, so each is
    // checked just before its call.
    const CallbackMoment began;
    for (auto& callback : callbacks)
        if (!began.hasEndedSince(callback.callbackOwner()))
            turn([&] { callback(); });
}

// Callbacks may add or remove others. That takes effect in the next frame.
void Loop::runPhase(Phase phase) { runEach(_callbacks[phase]); }

void Loop::runEvents()
{
    std::vector<std::function<void()>> fromThreads;
    {
        std::lock_guard lock(_threads);
        fromThreads.swap(_fromThreads);
    }
    // Called without the lock, so that a callback can use laterFromThread() itself.
    for (auto& callback : fromThreads)
        turn(callback);
    // _later is emptied first, so what these callbacks add waits for the next round.
    runEach(std::exchange(_later, {}));
    runPhase(Events);
    Timers::the().run();
}

void Loop::step()
{
    double now = Clock::the().uptime();
    // At 50 frames per second, after a frame due at 100, this one is due at 120. If it begins at
    // 125, 120 is kept and the next is due at 140, without drift. If it begins at 150, counting
    // restarts there.
    double due = _frameDue + interval();
    // Don't make up for missed frames.
    bool onTime = due <= now + kToleranceMs && due > now - interval();
    _frameDue = onTime ? due : now;
    _frameStart = now;
    ++_frameNumber;

    runEvents();
    runPhase(Frame);
    double seconds = (now - _tweened) / 1000;
    _tweened = now;
    Tween::advance(seconds);
    runPhase(Tweens);
    runPhase(Drawing);
    runPhase(FrameEnd);
}

void Loop::runDue()
{
    if (_frameDue + interval() <= Clock::the().uptime() + kToleranceMs)
        step();
    else
        runEvents();
}

double Loop::millisecondsToNext() const
{
    double toFrame = _frameDue + interval() - Clock::the().uptime();
    // An overdue frame gives a negative time, but clamp() needs an upper bound that isn't below 0.
    return std::clamp(Timers::the().millisecondsToNext(), 0., std::max(toFrame, 0.));
}

void Loop::run()
{
    while (!_quit) {
        sleep(millisecondsToNext());
        runDue();
    }
    _quit = false;
}

void Loop::quit(int exitCode)
{
    _exitCode = exitCode;
    _quit = true;
}

void Loop::sleep(double milliseconds)
{
    std::unique_lock lock(_threads);
    // _wake stays set until a sleep ends, so a wake() that comes before the wait isn't lost.
    _woken.wait_for(lock, std::chrono::duration<double, std::milli>(milliseconds), [this] { return _wake; });
    _wake = false;
}

void Loop::wake()
{
    std::lock_guard lock(_threads);
    _wake = true;
    _woken.notify_one();
}
