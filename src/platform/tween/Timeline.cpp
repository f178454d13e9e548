/*
 * Places parts on a common time axis and moves them along it. The timeline itself is advanced like
 * any other movement, and show() passes its time on to the parts, which no longer run by
 * themselves.
 */
#include "platform/tween/Timeline.h"

#include "platform/tween/Tween.h"

Ref<Timeline> Timeline::append(Ref<Playing> part, double offset)
{
    place(std::move(part), length() + offset);
    return this;
}

Ref<Timeline> Timeline::appendAll(const std::vector<Ref<Playing>>& parts, double offset)
{
    // Read the length once, because each placed part may increase it.
    double at = length() + offset;
    for (auto& part : parts)
        place(part, at);
    return this;
}

Ref<Timeline> Timeline::appendGap(double seconds)
{
    _least = length() + seconds;
    return this;
}

Ref<Timeline> Timeline::paused()
{
    pause();
    return this;
}

void Timeline::place(Ref<Playing> part, double at)
{
    if (auto tween = as<Tween>(part); tween && tween->countsFrames())
        throw Error("a tween that counts frames can't be part of a timeline, which counts seconds");
    // These flags keep advance() from moving the part a second time. A paused part must run again,
    // as show() would skip it.
    part->_inTimeline = true;
    part->_listed = false;
    if (part->_state == Paused)
        part->_state = Running;
    _parts.push_back({std::move(part), std::max(at, 0.)});
}

double Timeline::length() const
{
    double length = _least;
    for (auto& part : _parts)
        length = std::max(length, part.at + part.playing->_delay + part.playing->length());
    return length;
}

void Timeline::show(double time)
{
    // Work on a copy, because listeners of the parts may change the timeline. A part placed at 1.9
    // with a delay of 0.5 gets -0.4 at time 2, and so still waits.
    bool atEnd = !(time < length());
    auto parts = _parts;
    for (auto& [playing, at] : parts) {
        if (atEnd)
            playing->complete();
        else if (playing->_state == Running)
            playing->moveTo(time - at - playing->_delay);
    }
}

void Timeline::killParts()
{
    for (auto& part : _parts)
        part.playing->kill();
}

void Timeline::endTweensOf(const Ref<Object>& target, bool complete)
{
    auto parts = _parts;
    for (auto& part : parts)
        part.playing->endTweensOf(target, complete);
}

bool Timeline::belongsTo(const EndingOwners& owners) const
{
    if (started->listenerCount() + updated->listenerCount() + completed->listenerCount() > 0)
        return Playing::belongsTo(owners);
    // Without listeners of its own, the timeline ends if all parts would. An empty one must be
    // excluded, since all_of() is true for it.
    return !_parts.empty() && std::ranges::all_of(_parts, [&](auto& part) { return part.playing->belongsTo(owners); });
}
