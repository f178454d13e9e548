#pragma once

#include "common/tweens/VisibilityAction.h"
#include "platform/tween/Easing.h"

class DisplayObject;
class Playing;
class Timeline;
class Tween;

// Fades. Times are in seconds. Tweens and timelines run as soon as they are made, and can be ended early with
// DestroyUtils::destroy(): then nothing follows.
class TweenUtils : public Object {
    CLASS()
public:
    // From invisible to visible, or back, whatever the alpha was; the function is called afterwards. 0 is at once.
    static void show(Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete = nullptr);
    static void hide(Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete = nullptr);
    static void tweenToVisible(
        Ref<DisplayObject> displayObject, bool visible, double durationSeconds, Function<void()> onComplete = nullptr);
    static Ref<Tween> getVisibilityTween(Ref<DisplayObject> displayObject, Ref<VisibilityAction> action,
        double durationSeconds, Function<void()> onComplete = nullptr);
    static Ref<Timeline> getMultipleVisibilityTweens(Ref<List<Ref<DisplayObject>>> displayObjects,
        Ref<VisibilityAction> action, double durationSeconds, Function<void()> onComplete = nullptr);
    // These leave alone whether it is visible.
    static void toAlpha0(
        Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete = nullptr);
    static void toAlpha1(
        Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete = nullptr);

    // Hides it, then empties it and takes it from its parent.
    static Ref<Tween> getDisposeTween(
        Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete = nullptr);
    static Ref<Timeline> getDisposeTweens(Ref<List<Ref<DisplayObject>>> displayObjects, double durationSeconds);
    static void tweenToDispose(
        Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete = nullptr);
    // Nothing for null.
    static void dispose(
        Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete = nullptr);

    // Side by side.
    static Ref<Timeline> multiple(Rest tweens);

    static Function<void()> ensureVisibleFunction(Ref<DisplayObject> displayObject);
    // Visible above 0.
    static Function<void()> setAlphaFunction(Ref<DisplayObject> displayObject, double alpha);

    // "Back.easeOut"; null for an unknown one.
    static Easing::Curve* parseTweenEasingFunction(Text name);
};
