#pragma once

#include "platform/tween/Easing.h"
#include "platform/tween/Playing.h"

// Changes properties of an object to new values over some time. It starts by itself, in the frame after it was created.
// The old values are read when it really starts, after `started` was dispatched.
//
//     Tween::to(popup, 0.3, {{"alpha", 1}, {"y", 20}}, {Easing::backOut})->completed->add(this, &Popup::shown);
class Tween final : public Playing {
    CLASS()
public:
    struct Goal {
        Text property;
        double value;
        // Values that the property takes on the way to `value`, on a smooth curve.
        std::vector<double> way{};
    };
    // Creates a tween that moves properties of the target to their goals. If `inFrames` is true, the duration is in
    // frames instead of seconds.
    UNLISTED static Ref<Tween> to(
        Ref<Object> target, double seconds, std::vector<Goal> goals, Easing easing = {}, bool inFrames = false);

    // Waits for this time before the movement starts. Returns the tween itself, like the functions below.
    Ref<Tween> delay(double seconds);
    // Repeats the movement this many times, with a pause before each repetition. If `backAndForth` is true, every
    // second one goes backwards.
    Ref<Tween> repeat(int times, bool backAndForth = false, double pauseSeconds = 0);
    // Makes the object invisible while its alpha is 0, and visible above that.
    Ref<Tween> autoVisible();
    Ref<Tween> paused();
    // Changes the duration. The part of the movement that is already done stays the same.
    Ref<Tween> setTotalDuration(double seconds);

    PROPERTY Ref<Object> target() const { return _target; }
    bool countsFrames() const { return _inFrames; }

protected:
    double length() const override { return _seconds * (_repeats + 1.) + _pauseSeconds * _repeats; }
    void begin() override;
    void show(double time) override;
    void tick(double seconds) override { moveTo(_time + (_inFrames ? 1 : seconds)); }
    void endTweensOf(const Ref<Object>& target, bool complete) override;
    bool belongsTo(const EndingOwners& owners) const override
    {
        return owners.contains(_target.get()) || Playing::belongsTo(owners);
    }

private:
    // A property that the tween changes.
    struct Track {
        Text property;
        // The member that the tween changes; null if the object looks up its members itself, as a Record does.
        const Member* member;
        double from;
        double to;
        std::vector<double> way;
        double at(double fraction) const;
    };
    Tween(Ref<Object> target, double seconds, Easing easing, bool inFrames);
    // Returns how far the current repetition has come, from 0 to 1.
    double fractionAt(double time) const;
    double read(const Track& track) const;
    void write(const Track& track, const Value& value) const;
    Track trackOf(Text property, double goal = NaN, std::vector<double> way = {}) const;

    Ref<Object> _target;
    std::vector<Track> _tracks;
    // The property `visible` of the target. Empty unless autoVisible() was called.
    std::optional<Track> _visible;
    Easing _easing;
    double _seconds;
    int _repeats = 0;
    double _pauseSeconds = 0;
    bool _backAndForth = false;
    bool _inFrames;
};
