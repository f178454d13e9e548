/*
 * Counts by letting a tween change the property "value", whose setter stores the number and
 * renders it. After each step the update signal is dispatched, then the update callback is called.
 * There is at most one count at a time, because a new one clears the tween and the callbacks of
 * the one before.
 */
#include "common/gui/NumberTickupHelper.h"

#include "common/utils/DestroyUtils.h"
#include "platform/tween/Tween.h"

NumberTickupHelper::NumberTickupHelper(double value) : _value(value) {}

// Doesn't stop a running count, whose next step replaces the value again. clearAndSetValue() stops
// it first.
void NumberTickupHelper::setValue(double value)
{
    _value = value;
    render();
}

void NumberTickupHelper::clearAndSetValue(double value)
{
    clear();
    setValue(value);
}

Ref<Tween> NumberTickupHelper::tickup(
    double targetValue, double durationSeconds, Function<void()> onCompleteCallback, Function<void()> onUpdateCallback)
{
    return startTickup(targetValue, durationSeconds, onCompleteCallback, onUpdateCallback);
}

Ref<Tween> NumberTickupHelper::tickupByAmount(
    double amountToAdd, double durationSeconds, Function<void()> onCompleteCallback, Function<void()> onUpdateCallback)
{
    // The amount is added to the value reached so far, not to the target of a running count: at 40
    // on the way to 100, adding 10 counts to 50.
    return startTickup(_value + amountToAdd, durationSeconds, onCompleteCallback, onUpdateCallback);
}

Ref<Tween> NumberTickupHelper::startTickup(
    double targetValue, double durationSeconds, Function<void()> onCompleteCallback, Function<void()> onUpdateCallback)
{
    // Must come before the assignments, since it also drops the callbacks.
    clear();
    _targetValue = targetValue;
    _onCompleteCallback = onCompleteCallback;
    _onUpdateCallback = onUpdateCallback;
    _tween = Tween::to(this, durationSeconds, {{"value", targetValue}}, {Easing::linear});
    _tween->updated->add(this, &NumberTickupHelper::onUpdated);
    _tween->completed->add(this, &NumberTickupHelper::onCompleted);
    return _tween;
}

void NumberTickupHelper::onUpdated()
{
    getUpdateSignal()->dispatch();
    callUpdateCallback();
}

void NumberTickupHelper::callUpdateCallback()
{
    if (_onUpdateCallback)
        _onUpdateCallback();
}

void NumberTickupHelper::onCompleted()
{
    // A listener may start the next count or destroy this helper.
    auto finished = _tween;
    _completeSignal->dispatch();
    if (_tween != finished)
        return;
    // Copied because clear() drops it. Clearing comes first, so that the callback can start a new
    // count that isn't cleared afterwards.
    auto callback = _onCompleteCallback;
    clear();
    if (callback)
        callback();
}

void NumberTickupHelper::complete(double durationSeconds)
{
    if (_tween)
        _tween->setTotalDuration(durationSeconds);
}

void NumberTickupHelper::clear()
{
    if (_tween)
        _tween->kill();
    _tween = nullptr;
    _onCompleteCallback = nullptr;
    _onUpdateCallback = nullptr;
}

Ref<Signal<>> NumberTickupHelper::getUpdateSignal()
{
    // Unlike the complete signal, this one is created again if it is needed after destroy().
    if (!_updateSignal)
        _updateSignal = make<Signal<>>();
    return _updateSignal;
}

void NumberTickupHelper::destroy()
{
    clear();
    _completeSignal = DestroyUtils::destroy(_completeSignal);
    _updateSignal = DestroyUtils::destroy(_updateSignal);
}
