#pragma once

#include "common/gui/Destroyable.h"

class DisplayObject;
class ITask;
class RaraClip;
class Tween;

// A test of timing: the clip's "marker" swings along its "track" until the player presses "stopButton". One way takes
// its "swingSeconds"; within "perfectZone" of the middle, as a part of half the track, the stop is perfect.
class Slider : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit Slider(Ref<RaraClip> clip);

    void start();
    void stop();
    const Ref<Signal<>> stopped = make<Signal<>>();
    // From 0 at the ends to 1, in hundredths.
    PROPERTY double accuracy() const;
    // Counts it up in "percentageLabel", while the clip plays "#ShowPercentage".
    Ref<ITask> createShowPercentageTask();

    // Of the marker: from -1 to 1.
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
