#pragma once

#include "common/gui/Destroyable.h"

class DisplayObject;
class ITask;
class RaraClip;
class Tween;

// A game of timing: the clip's "marker" swings along its "track" until the player presses "stopButton". The client
// property "swingSeconds" is the time for one way. "perfectZone" is how far from the middle the marker may stop to
// count as perfect, as a fraction of half the track.
class Slider : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit Slider(Ref<RaraClip> clip);

    void start();
    void stop();
    const Ref<Signal<>> stopped = make<Signal<>>();
    // How well the marker was stopped: from 0 at the ends of the track to 1 in the middle, in steps of 0.01.
    PROPERTY double accuracy() const;
    // Returns a task that counts the accuracy up in the text field "percentageLabel" while the clip plays
    // "#ShowPercentage".
    Ref<ITask> createShowPercentageTask();

    // The position of the marker, from -1 to 1.
    PROPERTY double position() const { return _position; }
    PROPERTY void setPosition(double position);
    void destroy() override;

private:
    const Ref<RaraClip> _clip;
    const Ref<DisplayObject> _marker;
    const Rectangle _track;
    double _position = -1;
    Ref<Tween> _swing;
};
