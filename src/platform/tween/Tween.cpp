/*
 * Moves properties of an object from their current values to given goals. to() creates a track for
 * each goal, but the start values are only read in begin(), after the delay. From then on, show()
 * turns the time into a fraction of the current run, bends it with the easing curve and writes a
 * value for each track. Errors of a single property are reported and don't stop the tween.
 */
#include "platform/tween/Tween.h"

Ref<Tween> Tween::to(Ref<Object> target, double seconds, std::vector<Goal> goals, Easing easing, bool inFrames)
{
    if (!target)
        throw NullError("an object to animate");
    Ref<Tween> tween = new Tween(std::move(target), seconds, easing, inFrames);
    for (auto& goal : goals)
        tween->_tracks.push_back(tween->trackOf(std::move(goal.property), goal.value, std::move(goal.way)));
    return tween;
}

Tween::Tween(Ref<Object> target, double seconds, Easing easing, bool inFrames)
    : _target(std::move(target)), _easing(easing), _seconds(seconds), _inFrames(inFrames)
{
}

Tween::Track Tween::trackOf(Text property, double goal, std::vector<double> way) const
{
    // Look up the member once, rather than in each frame. Without both a reader and a writer, the
    // property is accessed by name through reflection.
    auto* member = _target->classOf().find(property);
    if (member && (!member->reader || !member->writer))
        member = nullptr;
    return {std::move(property), member, NaN, goal, std::move(way)};
}

Ref<Tween> Tween::delay(double seconds)
{
    setDelay(seconds);
    return this;
}

Ref<Tween> Tween::repeat(int times, bool backAndForth, double pauseSeconds)
{
    _repeats = std::max(times, 0);
    _backAndForth = backAndForth;
    _pauseSeconds = pauseSeconds;
    return this;
}

Ref<Tween> Tween::autoVisible()
{
    // This track is kept apart from the others: it has no start value, and show() writes it
    // together with "alpha".
    _visible = trackOf("visible");
    return this;
}

Ref<Tween> Tween::paused()
{
    pause();
    return this;
}

Ref<Tween> Tween::setTotalDuration(double seconds)
{
    // Scales runs and pauses alike, so a length of 4 set to 2 halves both. A length of 0 has no
    // usable factor, and the time is then divided evenly among the runs: 6 seconds with 2 repeats
    // give 2 each.
    double factor = seconds / length();
    if (!std::isfinite(factor)) {
        _seconds = seconds / (_repeats + 1.);
        _pauseSeconds = 0;
        return this;
    }
    _seconds *= factor;
    _pauseSeconds *= factor;
    // Keeps the progress the same. A negative time is the remaining delay, which isn't scaled.
    if (_time > 0)
        _time *= factor;
    return this;
}

void Tween::endTweensOf(const Ref<Object>& target, bool complete)
{
    if (_target != target)
        return;
    if (complete)
        this->complete();
    else
        kill();
}

double Tween::read(const Track& track) const
{
    Value value = track.member ? track.member->get(*_target) : _target->getReflectedProperty(track.property);
    return value.toNumber();
}

void Tween::write(const Track& track, const Value& value) const
{
    if (track.member)
        track.member->set(*_target, value);
    else
        _target->setReflectedProperty(track.property, value);
}

void Tween::begin()
{
    std::erase_if(_tracks, [this](Track& track) {
        try {
            track.from = read(track);
            // A property without a value gets its target value at once.
            if (std::isnan(track.from))
                track.from = track.to;
            return false;
        } catch (const std::exception& error) {
            // Continue without this property, because somebody may wait for the end of the tween.
            reportUncaught(error);
            return true;
        }
    });
}

double Tween::fractionAt(double time) const
{
    // These values hold at the end. With one repeat back and forth, the last run is odd, so the
    // tween ends where it began.
    int run = _repeats;
    double fraction = 1;
    if (time < length()) {
        double cycle = _seconds + _pauseSeconds;
        // With 2 seconds, a pause of 1 and one repeat, time 3.5 is in run 1 at (3.5 - 3) / 2 =
        // 0.25, or 0.75 if that run goes back. During a pause the fraction stays at 1.
        run = toInt32(std::min(std::floor(time / cycle), double(_repeats)));
        fraction = _seconds > 0 ? std::min((time - run * cycle) / _seconds, 1.) : 1;
    }
    return _backAndForth && run % 2 ? 1 - fraction : fraction;
}

// Returns a point on a smooth curve through four values at even distances in time. The curve goes from the second value
// to the third.
static double smooth(double before, double from, double to, double after, double time)
{
    // The slope at `from` is half the distance between its neighbours, so consecutive parts join
    // without a kink.
    double bend = 2 * before - 5 * from + 4 * to - after;
    double twist = 3 * (from - to) + after - before;
    return from + time * (to - before + time * (bend + time * twist)) / 2;
}

double Tween::Track::at(double fraction) const
{
    if (way.empty() || fraction == 1)
        return std::lerp(from, to, fraction);
    int parts = int(way.size()) + 1;
    auto place = [&](int i) {
        // Continue in a straight line beyond both ends.
        if (i < 0)
            return 2 * from - way.front();
        if (i > parts)
            return 2 * to - way.back();
        return i == 0 ? from : i == parts ? to : way[size_t(i) - 1];
    };
    // An easing curve may give a fraction below 0 or above 1. The first or last part is then
    // continued beyond its end.
    int part = std::clamp(toInt32(fraction * parts), 0, parts - 1);
    return smooth(place(part - 1), place(part), place(part + 1), place(part + 2), fraction * parts - part);
}

void Tween::show(double time)
{
    // The period is divided by the duration because curves expect it as a part of the whole: 0.6
    // of 2 seconds is 0.3. A duration of 0 gives a fraction of 0 or 1, and never gets to this
    // division.
    double fraction = fractionAt(time);
    // Don't use the curve at the ends, where it may be off by a rounding error.
    if (fraction > 0 && fraction < 1)
        fraction = _easing.curve(fraction, _easing.first, _easing.second / _seconds);
    for (auto& track : _tracks) {
        try {
            double value = track.at(fraction);
            write(track, value);
            if (_visible && track.property == "alpha")
                write(*_visible, value > 0);
        } catch (const std::exception& error) {
            // The track stays in the list, so it is tried again in the next frame.
            reportUncaught(error);
        }
    }
}
