#include "platform/tween/Playing.h"

#include "platform/loop/Loop.h"

// All running tweens and sequences, in the order in which they were started. Stopped ones are removed after the frame.
static std::vector<Ref<Playing>>& listed()
{
    static auto& list = *new std::vector<Ref<Playing>>;
    return list;
}
static int advancing = 0;
// Tolerance in seconds: the sum of many frames may miss the end by a rounding error.
constexpr double kToleranceSeconds = 1e-6;

static void tell(const Ref<Signal<>>& signal)
{
    if (signal->listenerCount() > 0)
        turn([&] { signal->dispatch(); });
}

// Kills tweens when all of their listeners belong to owners that have ended.
class Playing::Ender final : CallbackHolder {
public:
    Ender() { holdsCallbacks(true); }

private:
    void dropCallbacksOf(const EndingOwners& owners) override
    {
        for (auto& playing : running())
            if (playing->belongsTo(owners))
                playing->kill();
    }
};

bool Playing::belongsTo(const EndingOwners& owners) const
{
    int all = 0, theirs = 0;
    for (auto& signal : {started, updated, completed}) {
        all += signal->listenerCount();
        theirs += signal->listenerCountOf(owners);
    }
    return all > 0 && theirs == all;
}

Playing::Playing()
{
    [[maybe_unused]] static auto& ender = *new Ender;
    list();
}

void Playing::list()
{
    _late = Loop::isThere() ? std::max(Loop::the().secondsSinceTweens(), 0.) : 0;
    if (_listed || _inTimeline)
        return;
    _listed = true;
    listed().push_back(Ref(this));
}

void Playing::play()
{
    if (_state != Paused)
        return;
    _state = Running;
    list();
}

void Playing::pause()
{
    if (_state == Running)
        _state = Paused;
}

void Playing::kill()
{
    if (_state == Over)
        return;
    _state = Over;
    killParts();
}

void Playing::complete()
{
    if (_state == Ending || _state == Over)
        return;
    beginOnce();
    if (_state != Over)
        arrive();
}

double Playing::totalProgress() const
{
    if (!_begun)
        return 0;
    return _time < length() ? _time / length() : 1;
}

void Playing::setDelay(double seconds)
{
    _delay = seconds;
    _time = -seconds;
}

void Playing::beginOnce()
{
    if (std::exchange(_begun, true))
        return;
    tell(started);
    if (_state != Over)
        begin();
}

void Playing::moveTo(double time)
{
    _time = time;
    if (_time < 0)
        return;
    beginOnce();
    if (_state == Over)
        return;
    if (!(_time < length() - kToleranceSeconds)) {
        arrive();
        return;
    }
    show(_time);
    tell(updated);
}

void Playing::arrive()
{
    _state = Ending;
    _time = length();
    show(_time);
    tell(updated);
    // A listener may have killed the tween in its last update.
    if (_state == Over)
        return;
    _state = Over;
    tell(completed);
}

void Playing::advance(double seconds)
{
    auto& all = listed();
    ++advancing;
    // Animations that are started meanwhile begin with the next frame.
    for (size_t i = 0, count = all.size(); i < count; ++i) {
        Playing& playing = *all[i];
        if (playing._listed && playing._state == Running)
            turn([&] { playing.tick(std::max(seconds - std::exchange(playing._late, 0), 0.)); });
    }
    if (--advancing > 0)
        return;
    std::erase_if(all, [](auto& playing) {
        if (playing->_state != Running)
            playing->_listed = false;
        return !playing->_listed;
    });
}

std::vector<Ref<Playing>> Playing::running()
{
    auto all = listed();
    std::erase_if(all, [](auto& playing) { return !playing->_listed || playing->_state != Running; });
    return all;
}

void Playing::completeAll()
{
    for (auto& playing : running())
        turn([&] { playing->complete(); });
    // Kill what their listeners have started.
    killAll();
}

void Playing::killAll()
{
    for (auto& playing : running())
        playing->kill();
}

void Playing::killTweensOf(Ref<Object> target, bool complete)
{
    for (auto& playing : running())
        playing->endTweensOf(target, complete);
}
