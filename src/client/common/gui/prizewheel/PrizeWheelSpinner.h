#pragma once

#include "common/gui/Destroyable.h"
#include "common/gui/prizewheel/PrizeWheelSpinConfiguration.h"

class RaraClip;
class Tween;

// The speed of a wheel, for a tween to move.
class WheelSpinSpeed : public Object {
    CLASS()
public:
    explicit WheelSpinSpeed(double value = 0) : value(value) {}
    // In degrees a frame.
    double value;
};

// Spins a prize wheel, and brings it to rest on the slice that the server chose. Slowing down always covers the same
// angle, so the wheel first runs on at full speed until that angle ends on the slice.
//
//     spinner->startSpin();
//     spinner->stopped()->addOnce(this, &Wheel::showResult);
//     spinner->stopSpin(winningSlice);
class PrizeWheelSpinner : public Object, public virtual Destroyable {
    CLASS()
public:
    PrizeWheelSpinner(Ref<RaraClip> wheel, int numPrizes, Ref<PrizeWheelSpinConfiguration> spinConfiguration,
        Ref<PrizeWheelStyle> wheelStyle);

    void startSpin();
    // Takes the result, but not before the wheel has spun for its shortest time.
    void stopSpin(int resultSlice);
    // These put the wheel on the slice; the second one also ends a spin, and tells nobody.
    void setSlice(int sliceIndex);
    void stopImmediately(int index);

    PROPERTY Ref<RotateDirection> rotateDirection() const;

    PROPERTY Ref<Signal<>> starting() const { return _starting; }
    PROPERTY Ref<Signal<>> maxSpeedReached() const { return _maxSpeedReached; }
    // The wheel begins to slow down.
    PROPERTY Ref<Signal<>> stopping() const { return _stopping; }
    PROPERTY Ref<Signal<>> stopped() const { return _stopped; }
    // With the angle, which grows on over full turns.
    PROPERTY Ref<Signal<double>> degreesUpdatedSignal();

    void destroy() override;

private:
    // What the wheel does in each frame.
    void spin();
    void runOn();
    void decline();

    void runEachFrame(Function<void()> step);
    void onEnterFrame();
    void turnTo(double degrees);
    void moveWheel();
    void takeResult(int slice) { _resultSlice = slice; }
    void performStop();
    void startDeceleration();
    void finish();
    void forgetSpin();

    Ref<RaraClip> _wheel;
    Ref<PrizeWheelSpinConfiguration> _configuration;
    const Ref<PrizeWheelStyle> _style;
    const int _sliceCount;
    double _reelHeight = NaN, _symbolHeight = NaN;

    double _degrees = 0;
    // Null at rest.
    Function<void()> _step;
    Ref<WheelSpinSpeed> _speed;
    Ref<Tween> _acceleration;
    double _startTime = 0;
    // Waits until the wheel may take its result.
    unsigned _resultTimer = 0;
    int _resultSlice = -1;
    // Where the wheel begins to slow down.
    double _decelerationStart = NaN;
    // The angle of each frame from there on.
    Ref<List<double>> _decelerationSteps;
    int _nextStep = 0;

    const Ref<Signal<>> _starting = make<Signal<>>(), _maxSpeedReached = make<Signal<>>();
    const Ref<Signal<>> _stopping = make<Signal<>>(), _stopped = make<Signal<>>();
    Ref<Signal<double>> _degreesUpdatedSignal;
};
