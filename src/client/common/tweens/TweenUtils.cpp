/*
 * Builds its fades on getVisibilityTween(), which animates the alpha and sets the visibility at
 * both ends. The show and hide functions reach it through showAction(), the dispose functions add
 * a removal to it, and the functions for lists gather one tween per object in a timeline.
 * toAlpha0() and toAlpha1() bypass it and leave the visibility alone. Callbacks run from the
 * completed signal, or directly if showAction() gets a duration of 0.
 */
#include "common/tweens/TweenUtils.h"

#include "com/kelvark/CoreUtils.h"
#include "common/gui/GuiUtils.h"
#include "platform/display/Container.h"
#include "platform/tween/Timeline.h"
#include "platform/tween/Tween.h"

// Keeps the caller's type, so a Tween comes back as a Tween and a Timeline as a Timeline. An empty
// function isn't added.
template <class T> static Ref<T> thenCall(Ref<T> playing, const Function<void()>& onComplete)
{
    if (onComplete)
        playing->completed->add(onComplete);
    return playing;
}

static void showAction(const Ref<DisplayObject>& object, const Ref<VisibilityAction>& action, double durationSeconds,
    const Function<void()>& onComplete)
{
    if (durationSeconds != 0) {
        TweenUtils::getVisibilityTween(object, action, durationSeconds, onComplete);
        return;
    }
    // Without a duration the final state is set directly: Show gives visible and alpha 1, Hide
    // gives invisible and alpha 0. Here onComplete runs before the function returns, not later.
    object->setVisible(action->visible());
    object->setAlpha(action->alpha());
    if (onComplete)
        onComplete();
}

void TweenUtils::show(Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete)
{
    showAction(displayObject, VisibilityAction::Show, durationSeconds, onComplete);
}

void TweenUtils::hide(Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete)
{
    showAction(displayObject, VisibilityAction::Hide, durationSeconds, onComplete);
}

void TweenUtils::tweenToVisible(
    Ref<DisplayObject> displayObject, bool visible, double durationSeconds, Function<void()> onComplete)
{
    showAction(displayObject, VisibilityAction::fromBoolean(visible), durationSeconds, onComplete);
}

Ref<Tween> TweenUtils::getVisibilityTween(
    Ref<DisplayObject> displayObject, Ref<VisibilityAction> action, double durationSeconds, Function<void()> onComplete)
{
    // Runs when the tween starts, not when it's made. Hide begins at alpha 1 and Show at 0, and
    // the object must be visible for the fade to be seen.
    auto begin = [object = displayObject, alpha = action->oppositeAlpha()] {
        object->setVisible(true);
        object->setAlpha(alpha);
    };
    // For Hide, this makes the object invisible once its alpha has gone from 1 to 0.
    auto end = [object = displayObject, visible = action->visible()] { object->setVisible(visible); };
    auto tween = Tween::to(displayObject, durationSeconds, {{"alpha", action->alpha()}})->autoVisible();
    tween->started->add(displayObject, begin);
    tween->completed->add(displayObject, end);
    return thenCall(tween, onComplete);
}

Ref<Timeline> TweenUtils::getMultipleVisibilityTweens(Ref<List<Ref<DisplayObject>>> displayObjects,
    Ref<VisibilityAction> action, double durationSeconds, Function<void()> onComplete)
{
    std::vector<Ref<Playing>> tweens;
    for (auto object : displayObjects)
        tweens.push_back(getVisibilityTween(object, action, durationSeconds));
    // The single tweens get no callback, so onComplete is called once for the timeline, not once
    // per object.
    return thenCall(make<Timeline>()->appendAll(tweens), onComplete);
}

void TweenUtils::toAlpha0(Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete)
{
    // Takes effect at the call, unlike the first alpha in getVisibilityTween(), which waits for
    // the tween to start.
    displayObject->setAlpha(1);
    thenCall(Tween::to(displayObject, durationSeconds, {{"alpha", 0}}), onComplete);
}

void TweenUtils::toAlpha1(Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete)
{
    displayObject->setAlpha(0);
    thenCall(Tween::to(displayObject, durationSeconds, {{"alpha", 1}}), onComplete);
}

Ref<Tween> TweenUtils::getDisposeTween(
    Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete)
{
    auto remove = [object = displayObject] {
        GuiUtils::removeAll(as<Container>(Ref(object)));
        object->removeFromParent();
    };
    auto tween = getVisibilityTween(displayObject, VisibilityAction::Hide, durationSeconds, onComplete);
    // Added after the listeners that hide the object and call onComplete.
    tween->completed->add(displayObject, remove);
    return tween;
}

Ref<Timeline> TweenUtils::getDisposeTweens(Ref<List<Ref<DisplayObject>>> displayObjects, double durationSeconds)
{
    std::vector<Ref<Playing>> tweens;
    for (auto object : displayObjects)
        tweens.push_back(getDisposeTween(object, durationSeconds));
    return make<Timeline>()->appendAll(tweens);
}

void TweenUtils::tweenToDispose(Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete)
{
    getDisposeTween(displayObject, durationSeconds, onComplete);
}

void TweenUtils::dispose(Ref<DisplayObject> displayObject, double durationSeconds, Function<void()> onComplete)
{
    if (displayObject)
        getDisposeTween(displayObject, durationSeconds, onComplete);
}

Ref<Timeline> TweenUtils::multiple(Rest tweens)
{
    std::vector<Ref<Playing>> parts;
    for (auto& tween : tweens->items())
        parts.push_back(tween.to<Ref<Playing>>());
    return make<Timeline>()->appendAll(parts);
}

Function<void()> TweenUtils::ensureVisibleFunction(Ref<DisplayObject> displayObject)
{
    return GuiUtils::showObjectFunction(displayObject);
}

Function<void()> TweenUtils::setAlphaFunction(Ref<DisplayObject> displayObject, double alpha)
{
    return {displayObject, [object = displayObject, alpha] {
                object->setAlpha(alpha);
                // An alpha of 0 or less also hides the object, so the visibility follows the alpha
                // both ways.
                object->setVisible(alpha > 0);
            }};
}

// The name is trimmed first, so " Back.easeOut" finds the same curve as "Back.easeOut".
Easing::Curve* TweenUtils::parseTweenEasingFunction(Text name) { return Easing::named(trimString(name)); }
