#pragma once

#include "platform/tween/Easing.h"
#include "platform/tween/Playing.h"

// Moves properties of an object to new values. It runs as soon as it is made, from the next frame on; the
// values that it starts from are read when it really starts, after `started`.
//
//     Tween::to(popup, 0.3, {{"alpha", 1}, {"y", 20}}, {Easing::backOut})->completed->add(this, &Popup::shown);
class Tween final : public Playing {
    CLASS()
public:
    struct Goal {
        Text property;
        double value;
        // Passed before it, on a smooth curve.
        std::vector<double> way{};
    };
    // Frames count instead of seconds when `inFrames` is set.
    UNLISTED static Ref<Tween> to(
        Ref<Object> target, double seconds, std::vector<Goal> goals, Easing easing = {}, bool inFrames = false);

    // These return the tween itself.
    Ref<Tween> delay(double seconds);
    // Runs so many times more, there and back again if asked, with a pause before each.
    Ref<Tween> repeat(int times, bool backAndForth = false, double pauseSeconds = 0);
    // Invisible at alpha 0, visible above it.
    Ref<Tween> autoVisible();
    Ref<Tween> paused();
    // Keeps the fraction that is done.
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
    // One property, on its way.
    struct Track {
        Text property;
        // Null where the target finds its members by itself, as a record does.
        const Member* member;
        double from;
        double to;
        std::vector<double> way;
        double at(double fraction) const;
    };
    Tween(Ref<Object> target, double seconds, Easing easing, bool inFrames);
    // How far the present run has come.
    double fractionAt(double time) const;
    double read(const Track& track) const;
    void write(const Track& track, const Value& value) const;
    Track trackOf(Text property, double goal = NaN, std::vector<double> way = {}) const;

    Ref<Object> _target;
    std::vector<Track> _tracks;
    // Only when it follows the alpha.
    std::optional<Track> _visible;
    Easing _easing;
    double _seconds;
    int _repeats = 0;
    double _pauseSeconds = 0;
    bool _backAndForth = false;
    bool _inFrames;
};
