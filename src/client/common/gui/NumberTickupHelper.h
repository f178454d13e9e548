#pragma once

#include "common/gui/Destroyable.h"

class Tween;

// A number that counts to another one in a given time. Whoever owns it shows it; a text field is counted up by a
// TickupHelper.
//
//     progress->tickup(85, 2, {this, &SplashScreen::onLoaded});
class NumberTickupHelper : public Object, public virtual Destroyable {
    CLASS()
public:
    explicit NumberTickupHelper(double value = 0);

    // Times are in seconds. A running count ends where it is, and its callbacks are not called.
    Ref<Tween> tickup(double targetValue, double durationSeconds, Function<void()> onCompleteCallback = nullptr,
        Function<void()> onUpdateCallback = nullptr);
    Ref<Tween> tickupByAmount(double amountToAdd, double durationSeconds, Function<void()> onCompleteCallback = nullptr,
        Function<void()> onUpdateCallback = nullptr);
    bool isTickupRunning() const { return bool(_tween); }
    // Of the present or last count.
    PROPERTY double targetValue() const { return _targetValue; }
    // The whole count now takes that long; what is done of it stays done.
    void complete(double durationSeconds);
    void clear();
    void stopTickup() { clear(); }

    PROPERTY double value() const { return _value; }
    // For scripts, which also pass setValue as a step to tasks.
    PROPERTY_AS(value) void assignValue(double value) { setValue(value); }
    void setValue(double value);
    void clearAndSetValue(double value);
    void incrementValue(double delta = 1) { setValue(_value + delta); }

    // Null after destroy().
    Ref<Signal<>> getCompleteSignal() const { return _completeSignal; }
    Ref<Signal<>> getUpdateSignal();

    // Free for the owner.
    Value extraData;

    void destroy() override;

protected:
    virtual Ref<Tween> startTickup(double targetValue, double durationSeconds, Function<void()> onCompleteCallback,
        Function<void()> onUpdateCallback);
    // After every change of the value.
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
