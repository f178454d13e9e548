#pragma once

#include "common/tweens/VisibilityAction.h"
#include "platform/tween/Easing.h"

class DisplayObject;
class Playing;
class Timeline;
class Tween;

// Shows and hides objects by fading them. Durations are in seconds. The tweens and timelines that these functions
// return are already running. DestroyUtils::destroy() stops them; then `onComplete` isn't called.
class TweenUtils : public Object {
    CLASS()
public:
    // Fades an object from invisible to visible, whatever its alpha was before, then calls `onComplete`. hide() does
    // the reverse. If the duration is 0, the object changes at once.
    static void show(Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete = nullptr);
    static void hide(Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete = nullptr);
    static void tweenToVisible(
        Ref<DisplayObject> displayObject, bool visible, double durationSeconds, Function<void()> onComplete = nullptr);
    static Ref<Tween> getVisibilityTween(Ref<DisplayObject> displayObject, Ref<VisibilityAction> action,
        double durationSeconds, Function<void()> onComplete = nullptr);
    static Ref<Timeline> getMultipleVisibilityTweens(Ref<List<Ref<DisplayObject>>> displayObjects,
        Ref<VisibilityAction> action, double durationSeconds, Function<void()> onComplete = nullptr);
    // Fades the object out by its alpha only: it still counts as visible. toAlpha1() fades it in.
    static void toAlpha0(
        Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete = nullptr);
    static void toAlpha1(
        Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete = nullptr);

    // Fades the object out, then removes its children and removes it from its parent.
    static Ref<Tween> getDisposeTween(
        Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete = nullptr);
    static Ref<Timeline> getDisposeTweens(Ref<List<Ref<DisplayObject>>> displayObjects, double durationSeconds);
    static void tweenToDispose(
        Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete = nullptr);
    // Fades the object out and removes it, like tweenToDispose(), but does nothing if the object is null.
    static void dispose(
        Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete = nullptr);

    // Returns a timeline that runs the tweens at the same time.
    static Ref<Timeline> multiple(Rest tweens);

    static Function<void()> ensureVisibleFunction(Ref<DisplayObject> displayObject);
    // Returns a function that sets the object's alpha, and makes it visible if the alpha is above 0.
    static Function<void()> setAlphaFunction(Ref<DisplayObject> displayObject, double alpha);

    // Returns the easing curve with this name, such as "Back.easeOut", or null if the name is unknown.
    static Easing::Curve* parseTweenEasingFunction(Text name);
};
