/*
 * Puts a clip into the target's parent and flies it to the target, with the clip's own timeline
 * setting the pace. executeImpl() works out both end points, creates a paused tween and starts the
 * clip. onEnterFrame() then follows the frame labels to start the tween and to remove the clip.
 * Both "#Hidden" and cancel() end in dispose(), which gives up the clip, so a task is good for one
 * flight.
 */
#include "common/tasks/ObjectMovingTask.h"

#include "common/gui/StageUtils.h"
#include "common/utils/ClipUtils.h"
#include "starpak/ui/RaraClip.h"

Ref<Tween> LinearTweenCreator::createMovingTween(Ref<RaraClip> clip, double seconds, Point from, Point to)
{
    // The clip stays at the start until it has appeared.
    clip->setX(from.x);
    clip->setY(from.y);
    return Tween::to(clip, seconds, {{"x", to.x}, {"y", to.y}}, _easing);
}

ObjectMovingTask::ObjectMovingTask(Ref<RaraClip> clip, Ref<DisplayObject> source, Ref<DisplayObject> target,
    Ref<Container> targetParent, Ref<ITweenCreator> tweenCreator)
    : _clip(std::move(clip)), _source(std::move(source)), _target(std::move(target)),
      _targetParent(std::move(targetParent)), _tweenCreator(std::move(tweenCreator))
{
}

void ObjectMovingTask::executeImpl(Ref<ExecutionContext>)
{
    _clip->gotoAndStop("#Init");
    if (_clip->containsClientProperty("configureEmitter"))
        throw Error("Must call to configureEmitter");

    // Convert through global coordinates, because source and target may have other parents, while
    // the clip's x and y are relative to _targetParent.
    Point from = _targetParent->globalToLocal(_source->localToGlobal(_sourcePoint));
    Point to = _targetParent->globalToLocal(_target->localToGlobal({}));
    _targetParent->addChild(_clip);
    double seconds = movingSeconds();
    if (!_tweenCreator)
        _tweenCreator = make<LinearTweenCreator>(Easing{Easing::linear});
    _movingTween = _tweenCreator->createMovingTween(_clip, seconds, from, to);
    // Hold the tween until "#Move", so that the time for appearing isn't taken from the flight.
    _movingTween->pause();

    // Listen before the clip plays, to see each frame before the clip moves on to the next.
    _clip->addEventListener("complete", {this, &ObjectMovingTask::dispatchComplete});
    _clip->addEventListener("enterFrame", {this, &ObjectMovingTask::onEnterFrame});
    if (_clip->hasLabel("#Show")) {
        _clip->gotoAndPlay("#Show");
    } else {
        _clip->gotoAndPlay("#Move");
        _movingTween->play();
    }
}

// Returns the duration of the frames from "#Move" to "#Hide".
double ObjectMovingTask::movingSeconds() const
{
    // Both end frames count: with "#Move" at frame 10 and "#Hide" at 24, the flight takes 24 - 10
    // + 1 = 15 frames.
    int frames = ClipUtils::findFrameNumber(_clip, "#Hide") - ClipUtils::findFrameNumber(_clip, "#Move") + 1;
    return StageUtils::getSecondsForFrames(frames);
}

void ObjectMovingTask::onEnterFrame()
{
    if (!_clip)
        return;
    Text label = _clip->currentFrameLabel();
    // The label may be seen on several frames, so a tween that is already running is left alone.
    if (label == "#Move" && !_movingTween->isRunning())
        _movingTween->play();
    else if (label == "#Hidden")
        dispose();
}

void ObjectMovingTask::dispose()
{
    // A cancel() after "#Hidden" comes here a second time and finds nothing to do.
    if (!_clip)
        return;
    _clip->removeEventListener("enterFrame", {this, &ObjectMovingTask::onEnterFrame});
    _clip->removeEventListener("complete", {this, &ObjectMovingTask::dispatchComplete});
    _clip->removeFromParent();
    _clip = nullptr;
}
