#pragma once

#include "common/gui/Axis.h"
#include "platform/display/Touch.h"

// Follows the finger that drags a list, along the list's axis, until it is lifted. Other fingers are ignored meanwhile.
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
    // Updates the motion with the finger's position along the axis. To be called whenever the touch changes.
    void follow(double place)
    {
        // A touch that the system cancels must not set the list moving.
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
    // How far the finger has moved along the axis since it was put down.
    double way() const { return _place - _start; }
    void slowDown(double by) { velocity = velocity > 0 ? std::max(velocity - by, 0.) : std::min(velocity + by, 0.); }

    // The finger's speed, smoothed, in pixels from one move to the next. When the finger is lifted, the list glides on
    // at this speed.
    double velocity = 0;

    void visitReferences(ReferenceVisitor& visitor) { visitor.visit(_touch); }

private:
    Ref<Touch> _touch;
    double _start = 0, _place = 0, _smoothed = 0;
};
