#pragma once

#include "common/gui/Axis.h"
#include "platform/display/Touch.h"

// The one finger that drags a list, along the list's axis. It lasts until it is lifted: another one that comes down
// meanwhile is passed over.
class FingerMotion {
public:
    bool isDown() const { return bool(_touch); }
    bool is(const Ref<TouchPhase>& phase) const { return _touch && _touch->phase() == phase; }

    void putDown(Ref<Touch> touch, double place)
    {
        _touch = std::move(touch);
        _start = _place = _smoothed = place;
        velocity = 0;
    }
    // With every event that tells of it.
    void follow(double place)
    {
        // What the system takes away has not moved.
        if (_touch->isCancelled()) {
            velocity = 0;
            return;
        }
        if (is(TouchPhase::Moved)) {
            _smoothed = (place + _smoothed) / 2;
            velocity = place - _smoothed;
        }
        _place = place;
    }
    void lift() { _touch = nullptr; }

    const Ref<Touch>& touch() const { return _touch; }
    // How far it is from where it was put down.
    double way() const { return _place - _start; }
    void slowDown(double by) { velocity = velocity > 0 ? std::max(velocity - by, 0.) : std::min(velocity + by, 0.); }

    // In pixels from one move to the next, smoothed; what it is when the finger is lifted, a glide goes on with.
    double velocity = 0;

    void visitReferences(ReferenceVisitor& visitor) { visitor.visit(_touch); }

private:
    Ref<Touch> _touch;
    double _start = 0, _place = 0, _smoothed = 0;
};
