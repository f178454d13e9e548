#pragma once

#include "common/gui/Destroyable.h"

class ITask;
class RaraClip;
class Tween;

// A bar whose frames go from empty to full: those from "#Percent_0" to "#Percent_100", or else all.
class PercentageProgressBar : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit PercentageProgressBar(Ref<RaraClip> clip);

    PROPERTY double percentage() const { return _percentage; }
    PROPERTY void setPercentage(double percentage);
    // Evenly, from where it is. An earlier move ends.
    Ref<Tween> moveTo(double percentage, double seconds);
    Ref<ITask> createUpdateTask(int percentage);
    void destroy() override;

private:
    const Ref<RaraClip> _clip;
    int _emptyFrame = 0, _fullFrame;
    double _percentage = 0;
    Ref<Tween> _move;
};
