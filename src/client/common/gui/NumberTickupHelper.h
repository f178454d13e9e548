#pragma once

#include "common/gui/Destroyable.h"

class Tween;

// Counts a number up to another one in a given time. The owner has to show it; use TickupHelper to count in a text
// field.
//
//     progress->tickup(85, 2, {this, &SplashScreen::onLoaded});
class NumberTickupHelper : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit NumberTickupHelper(double value = 0);

    // Starts to count to the target value; tickupByAmount() counts up by an amount instead. Times are in seconds. A
    // count that is still running stops where it is, and its callbacks aren't called.
    Ref<Tween> tickup(double targetValue, double durationSeconds, Function<void()> onCompleteCallback = nullptr,
        Function<void()> onUpdateCallback = nullptr);
    Ref<Tween> tickupByAmount(double amountToAdd, double durationSeconds, Function<void()> onCompleteCallback = nullptr,
        Function<void()> onUpdateCallback = nullptr);
    bool isTickupRunning() const { return bool(_tween); }
    // The target of the current or last count.
    PROPERTY double targetValue() const { return _targetValue; }
    // Changes how long the running count takes in total, in seconds.
    void complete(double durationSeconds);
    void clear();
    void stopTickup() { clear(); }

    PROPERTY double value() const { return _value; }
    // The setter of the property "value". setValue() is separate because scripts also pass it to tasks as a function.
    PROPERTY_AS(value) void assignValue(double value) { setValue(value); }
    void setValue(double value);
    void clearAndSetValue(double value);
    void incrementValue(double delta = 1) { setValue(_value + delta); }

    // Dispatched when a count has ended. Null after destroy().
    Ref<Signal<>> getCompleteSignal() const { return _completeSignal; }
    Ref<Signal<>> getUpdateSignal();

    // Any data that the owner wants to keep with this object. The object itself doesn't use it.
    Value extraData;

    void destroy() override;

protected:
    virtual Ref<Tween> startTickup(double targetValue, double durationSeconds, Function<void()> onCompleteCallback,
        Function<void()> onUpdateCallback);
    // Shows the current value. Called after every change of the value.
    virtual void render() {}
    virtual void callUpdateCallback();

    double _value;
    Function<void()> _onUpdateCallback;

private:
    void onUpdated();
    void onCompleted();

    Ref<Tween> _tween;
    double _targetValue = NaN;
    Function<void()> _onCompleteCallback;
    Ref<Signal<>> _completeSignal = make<Signal<>>();
    Ref<Signal<>> _updateSignal = make<Signal<>>();
};
