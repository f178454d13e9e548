#pragma once

#include "common/tasks/AbstractTask.h"
#include "platform/tween/Tween.h"

class DisplayObject;
class Container;
class RaraClip;

// Creates the tween that moves a clip between two points of its parent.
class ITweenCreator : public Interface {
    INTERFACE()
    virtual Ref<Tween> createMovingTween(Ref<RaraClip> clip, double seconds, Point from, Point to) = 0;
};

// Moves a clip in a straight line.
class LinearTweenCreator : public Object, public virtual ITweenCreator {
    CLASS()
public:
    explicit LinearTweenCreator(Easing easing) : _easing(easing) {}
    Ref<Tween> createMovingTween(Ref<RaraClip> clip, double seconds, Point from, Point to) override;

private:
    Easing _easing;
};

// Lets a clip fly from one display object to another. The clip plays "#Show" while it appears (if it has that label),
// and "#Move" to "#Hide" while it flies. At "#Hidden" it is removed from the stage. The task completes when the clip
// raises "complete".
class ObjectMovingTask : public AbstractTask {
    CLASS()
public:
    ObjectMovingTask(Ref<RaraClip> clip, Ref<DisplayObject> source, Ref<DisplayObject> target,
        Ref<Container> targetParent, Ref<ITweenCreator> tweenCreator = nullptr);

    // The clip that flies; null after it was removed from the stage.
    PROPERTY Ref<RaraClip> clip() const { return _clip; }
    PROPERTY Ref<ITweenCreator> tweenCreator() const { return _tweenCreator; }
    // The point where the flight begins, in the coordinates of the source.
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
