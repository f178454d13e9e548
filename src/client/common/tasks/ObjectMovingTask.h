#pragma once

#include "common/tasks/AbstractTask.h"
#include "platform/tween/Tween.h"

class DisplayObject;
class Container;
class RaraClip;

// Makes the tween that moves a clip between two points of its parent.
class ITweenCreator : public Interface {
    INTERFACE()
    virtual Ref<Tween> createMovingTween(Ref<RaraClip> clip, double seconds, Point from, Point to) = 0;
};

// In a straight line.
class LinearTweenCreator : public Object, public virtual ITweenCreator {
    CLASS()
public:
    explicit LinearTweenCreator(Easing easing) : _easing(easing) {}
    Ref<Tween> createMovingTween(Ref<RaraClip> clip, double seconds, Point from, Point to) override;

private:
    Easing _easing;
};

// Flies a clip from one display object to another. The clip's own frames show it appear ("#Show", if it has that),
// travel ("#Move" to "#Hide") and vanish ("#Hidden"), where it leaves the stage; its "complete" ends the task.
class ObjectMovingTask : public AbstractTask {
    CLASS()
public:
    ObjectMovingTask(Ref<RaraClip> clip, Ref<DisplayObject> source, Ref<DisplayObject> target,
        Ref<Container> targetParent, Ref<ITweenCreator> tweenCreator = nullptr);

    // Null once the clip has left.
    PROPERTY Ref<RaraClip> clip() const { return _clip; }
    PROPERTY Ref<ITweenCreator> tweenCreator() const { return _tweenCreator; }
    // Where it starts, in the coordinates of the source.
    PROPERTY Point sourcePoint() const { return _sourcePoint; }
    PROPERTY void setSourcePoint(Point point) { _sourcePoint = point; }

    void cancel() override { dispose(); }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    double movingSeconds() const;
    void onEnterFrame();
    void dispose();

    Ref<RaraClip> _clip;
    Ref<DisplayObject> _source, _target;
    Ref<Container> _targetParent;
    Ref<ITweenCreator> _tweenCreator;
    Point _sourcePoint;
    Ref<Tween> _movingTween;
};
