#pragma once

#include "common/gui/Destroyable.h"

class ITask;
class RaraClip;
class Tween;

// A progress bar. Its clip is empty at the label "#Percent_0" and full at "#Percent_100". Without these labels, it uses
// all frames.
class PercentageProgressBar : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit PercentageProgressBar(Ref<RaraClip> clip);

    PROPERTY double percentage() const { return _percentage; }
    PROPERTY void setPercentage(double percentage);
    // Moves the bar from the current percentage to this one, at a constant speed. Stops an earlier move.
    Ref<Tween> moveTo(double percentage, double seconds);
    Ref<ITask> createUpdateTask(int percentage);
    void destroy() override;

private:
    const Ref<RaraClip> _clip;
    int _emptyFrame = 0, _fullFrame;
    double _percentage = 0;
    Ref<Tween> _move;
};
