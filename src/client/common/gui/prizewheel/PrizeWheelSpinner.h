#pragma once

#include "common/gui/Destroyable.h"
#include "common/gui/prizewheel/PrizeWheelSpinConfiguration.h"

class RaraClip;
class Tween;

// The speed of a wheel, in an object of its own so that a tween can change it.
class WheelSpinSpeed : public Object {
    CLASS()
public:
    explicit WheelSpinSpeed(double value = 0) : value(value) {}
    // The speed in degrees per frame.
    double value;
};

// Spins a prize wheel, and stops it at the slice that the server chose. Slowing down always covers the same angle, so
// the wheel first continues at full speed until that angle ends at the slice.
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
    // Stops the wheel at this slice, but not before it has spun for its minimum time.
    void stopSpin(int resultSlice);
    // Moves the wheel to this slice at once. stopImmediately() also ends a spin, without dispatching `stopped`.
    void setSlice(int sliceIndex);
    void stopImmediately(int index);

    PROPERTY Ref<RotateDirection> rotateDirection() const;

    PROPERTY Ref<Signal<>> starting() const { return _starting; }
    PROPERTY Ref<Signal<>> maxSpeedReached() const { return _maxSpeedReached; }
    // Dispatched when the wheel begins to slow down.
    PROPERTY Ref<Signal<>> stopping() const { return _stopping; }
    PROPERTY Ref<Signal<>> stopped() const { return _stopped; }
    // Dispatched when the wheel has turned. Carries its angle in degrees, which keeps growing after a full turn.
    PROPERTY Ref<Signal<double>> degreesUpdatedSignal();

    void destroy() override;

private:
    // The phases of a spin. Each function is called in every frame of its phase.
    void spin();
    void runOn();
    void decline();

    void runEachFrame(Function<void()> step);
    void onEnterFrame();
    void turnTo(double degrees);
    // Returns the angle, from 0 up to 360, at which the pointer is at this slice.
    double angleOf(int slice) const;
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
    // The phase of the spin that runs in each frame; null while the wheel stands still.
    Function<void()> _step;
    Ref<WheelSpinSpeed> _speed;
    Ref<Tween> _acceleration;
    double _startTime = 0;
    // The timer that waits for the minimum time of the spin.
    unsigned _resultTimer = 0;
    int _resultSlice = -1;
    // The angle at which the wheel begins to slow down.
    double _decelerationStart = NaN;
    // How far the wheel turns in each frame while it slows down, in degrees.
    Ref<List<double>> _decelerationSteps;
    int _nextStep = 0;

    const Ref<Signal<>> _starting = make<Signal<>>(), _maxSpeedReached = make<Signal<>>();
    const Ref<Signal<>> _stopping = make<Signal<>>(), _stopped = make<Signal<>>();
    Ref<Signal<double>> _degreesUpdatedSignal;
};
