#include "platform/clock/Timers.h"

#include "platform/clock/Clock.h"

unsigned Timers::setTimeout(Function<void()> callback, double milliseconds)
{
    return add(std::move(callback), milliseconds, false);
}

unsigned Timers::setInterval(Function<void()> callback, double milliseconds)
{
    return add(std::move(callback), milliseconds, true);
}

unsigned Timers::add(Function<void()> callback, double milliseconds, bool again)
{
    if (!callback)
        raiseNullFunction();
    // Wait at least a millisecond, also if the value is NaN. Otherwise, a timer that starts itself again would leave no
    // time for frames.
    double wait = milliseconds > 1 ? milliseconds : 1;
    holdsCallbacks();
    if (++_lastId == 0)
        ++_lastId;
    _timers.push_back({_lastId, std::move(callback), Clock::the().uptime() + wait, again ? wait : NaN});
    return _lastId;
}

void Timers::clear(unsigned id)
{
    std::erase_if(_timers, [id](auto& timer) { return timer.id == id; });
}

void Timers::dropCallbacksOf(const EndingOwners& owners)
{
    std::erase_if(_timers, [&](auto& timer) { return owners.contains(timer.callback.callbackOwner()); });
}

void Timers::run()
{
    // Collect the timers that are due, to run the earliest first. Those that are started meanwhile wait for the next
    // run.
    double now = Clock::the().uptime();
    std::vector<std::pair<double, unsigned>> due;
    for (auto& timer : _timers)
        if (timer.due <= now)
            due.emplace_back(timer.due, timer.id);
    std::stable_sort(due.begin(), due.end(), [](auto& a, auto& b) { return a.first < b.first; });

    for (auto& [time, id] : due) {
        auto timer = std::find_if(_timers.begin(), _timers.end(), [id = id](auto& timer) { return timer.id == id; });
        if (timer == _timers.end())
            continue;
        auto callback = timer->callback;
        if (std::isnan(timer->every))
            _timers.erase(timer);
        else
            timer->due = timer->due + timer->every > now ? timer->due + timer->every : now + timer->every;
        turn([&] { callback(); });
    }
}

double Timers::millisecondsToNext() const
{
    double next = std::numeric_limits<double>::infinity();
    for (auto& timer : _timers)
        next = std::min(next, timer.due);
    return std::max(next - Clock::the().uptime(), 0.);
}
