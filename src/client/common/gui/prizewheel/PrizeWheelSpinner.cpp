/*
 * Turns a prize wheel frame by frame and brings it to rest exactly on a given slice. A spin passes
 * through up to three steps, of which `_step` holds the current one: spin() speeds up and waits
 * for a result, runOn() covers the remaining way at full speed, and decline() slows down along
 * precomputed steps. A null `_step` means that no spin is running. Signals go out in the middle of
 * this work, and their listeners may stop or destroy the spinner, so the code checks `_step` or
 * `_wheel` again after them.
 */
#include "common/gui/prizewheel/PrizeWheelSpinner.h"

#include "common/gui/GuiUtils.h"
#include "common/gui/StageHelper.h"
#include "common/gui/prizewheel/SpinDecelerationHelper.h"
#include "common/tweens/EasingMethod.h"
#include "common/utils/TimeoutHelper.h"
#include "platform/clock/Clock.h"
#include "platform/log/Log.h"
#include "platform/tween/Tween.h"
#include "runtime/Retire.h"
#include "starpak/ui/RaraClip.h"

static constinit Log logger(PrizeWheelSpinner::record);

// `geometricalSlices` may be NaN, which isn't greater than 0, so the number of prizes is used
// then.
PrizeWheelSpinner::PrizeWheelSpinner(Ref<RaraClip> wheel, int numPrizes,
    Ref<PrizeWheelSpinConfiguration> spinConfiguration, Ref<PrizeWheelStyle> wheelStyle)
    : _wheel(wheel), _configuration(spinConfiguration), _style(wheelStyle),
      _sliceCount(spinConfiguration->geometricalSlices > 0 ? toInt32(spinConfiguration->geometricalSlices) : numPrizes)
{
    if (_style != PrizeWheelStyle::Reel)
        return;
    _reelHeight = wheel->getClientProperty("REEL_HEIGHT", -1).toNumber();
    if (_reelHeight == -1)
        throw Error("Could not find 'REEL_HEIGHT' on wheel");
    _symbolHeight = _reelHeight / numPrizes;
}

Ref<RotateDirection> PrizeWheelSpinner::rotateDirection() const { return _configuration->rotateDirection(); }

Ref<Signal<double>> PrizeWheelSpinner::degreesUpdatedSignal()
{
    if (!_degreesUpdatedSignal)
        _degreesUpdatedSignal = make<Signal<double>>();
    return _degreesUpdatedSignal;
}

// ---- The clip ----

double PrizeWheelSpinner::angleOf(int slice) const
{
    double degrees = SpinDecelerationHelper::computeNormalizedDegrees(slice, _sliceCount, _configuration);
    // A strip always slides down, as if it turned clockwise.
    bool isReversed = _style == PrizeWheelStyle::Reel && rotateDirection() == RotateDirection::CounterClockWise;
    // A slice at 90 degrees is moved to 270. A slice at 0 stays there, since 360 would be the same
    // place but outside the normal range.
    return isReversed && degrees > 0 ? 360 - degrees : degrees;
}

void PrizeWheelSpinner::turnTo(double degrees)
{
    // During a spin the degrees keep growing over full turns, and listeners get this total rather
    // than an angle below 360.
    _degrees = degrees;
    degreesUpdatedSignal()->dispatch(degrees);
    // A listener may have destroyed the spinner.
    if (_wheel)
        moveWheel();
}

void PrizeWheelSpinner::moveWheel()
{
    if (_style == PrizeWheelStyle::Pizza) {
        double radians = GuiUtils::deg2rad(_degrees);
        _wheel->setRotation(rotateDirection() == RotateDirection::ClockWise ? radians : -radians);
    } else if (_style == PrizeWheelStyle::Reel) {
        double angle = std::fmod(_degrees, 360);
        // Rounding errors of the steps must not put the strip at its other end.
        if (angle > 360 - 1e-6)
            angle = 0;
        // With a height of 400 and symbols of 100, the strip is at -300 for 0 degrees and at -100
        // for 180. It jumps back up after each full turn.
        _wheel->setY(-_reelHeight + _symbolHeight + angle / 360 * _reelHeight);
    } else {
        throw Error("Unknown wheelStyle - " + Value(_style).toText());
    }
}

void PrizeWheelSpinner::runEachFrame(Function<void()> step)
{
    _step = step;
    if (_step)
        _wheel->addEventListener("enterFrame", {this, &PrizeWheelSpinner::onEnterFrame});
    else
        _wheel->removeEventListener("enterFrame", {this, &PrizeWheelSpinner::onEnterFrame});
}

void PrizeWheelSpinner::onEnterFrame()
{
    // Call a copy, because a step may replace `_step` while it is running.
    if (auto step = _step)
        step();
}

// ---- Starting ----

void PrizeWheelSpinner::startSpin()
{
    // End an earlier spin first, or its tween, timer and result would act on the new one.
    forgetSpin();
    _speed = make<WheelSpinSpeed>();
    moveWheel();
    // The duration is converted to frames, as the speed is in degrees per frame.
    _acceleration = Tween::to(_speed, StageHelper::getFramesForSeconds(_configuration->spinStartDuration),
        {{"value", _configuration->maxSpeed}}, {_configuration->spinStartEasing->tweenFunction()}, true);
    _acceleration->completed->add(_maxSpeedReached, &Signal<>::dispatch);
    runEachFrame({this, &PrizeWheelSpinner::spin});
    _startTime = Clock::the().uptime();
    _starting->dispatch();
    logger.debug("Spin Started, degrees={0}  tweening to max speed of: {1}", _degrees, _configuration->maxSpeed);
}

// Returns to the state without a spin, but leaves the wheel where it is and dispatches no signal.
void PrizeWheelSpinner::forgetSpin()
{
    if (_acceleration)
        _acceleration->kill();
    _acceleration = nullptr;
    runEachFrame(nullptr);
    TimeoutHelper::clearTimeoutById(std::exchange(_resultTimer, 0));
    _resultSlice = -1;
    _decelerationStart = NaN;
    _nextStep = 0;
}

void PrizeWheelSpinner::spin()
{
    turnTo(_degrees + _speed->value);
    // Check the result only after turning: a listener that calls stopImmediately() resets it to
    // -1, and then no stop begins.
    if (_resultSlice >= 0)
        performStop();
}

// ---- Stopping ----

void PrizeWheelSpinner::stopSpin(int resultSlice)
{
    if (resultSlice < 0 || resultSlice >= _sliceCount)
        throw Error("resultSlice must be on range");
    // A later result replaces one that is still waiting for its timer.
    TimeoutHelper::clearTimeoutById(std::exchange(_resultTimer, 0));
    // In milliseconds: with a minimum of 3 seconds and a call 1200 ms after the start, the result
    // waits another 1800 ms. If the minimum is NaN, the comparison below is false and the result
    // is taken at once.
    double remaining = _configuration->minimalSpinDuration * 1000 - (Clock::the().uptime() - _startTime);
    if (remaining > 0)
        _resultTimer = TimeoutHelper::invokeLater({this, &PrizeWheelSpinner::takeResult}, remaining, {resultSlice});
    else
        takeResult(resultSlice);
}

void PrizeWheelSpinner::performStop()
{
    // The negated comparison also catches NaN, which `maxSpeed <= 0` would let through.
    if (!(_configuration->maxSpeed > 0)) {
        // A wheel without speed would never reach the result.
        setSlice(_resultSlice);
        // The empty list makes startDeceleration() finish at once, so listeners still get both the
        // stopping and the stopped signal.
        _decelerationSteps = make<List<double>>();
        if (_step)
            startDeceleration();
        return;
    }
    // A wheel that is still speeding up has the old maximum speed.
    _speed = make<WheelSpinSpeed>(_configuration->maxSpeed);
    auto deceleration = SpinDecelerationHelper::computeDecelerationDegrees(_configuration);
    _decelerationSteps = deceleration->speedValues;
    double distance = deceleration->totalDistance;
    double naturalStop = std::fmod(_degrees + distance, 360);
    double target = angleOf(_resultSlice);
    // Always turn forward. At 1000 degrees with a distance of 500, the wheel would stop at 1500,
    // which is angle 60. A target of 90 needs 30 degrees more, and a target of 45 needs 345.
    double extra = target >= naturalStop ? target - naturalStop : 360 - (naturalStop - target);

    logger.debug(
        "Performing Stop When current rotation degrees is:{0} and result slice is: {1}", _degrees, _resultSlice);
    logger.debug("Deceleration Tween distance is {0} degrees, and it will stop the wheel at degrees={1} angle={2}; ",
        distance, _degrees + distance, naturalStop);
    logger.debug("But the Wheel must stop at result angle {0} (slice {1}); ", target, _resultSlice);
    logger.debug(
        "So the wheel will travel another {0} degrees at max speed, and only then start the Deceleration Tween", extra);

    _decelerationStart = _degrees + extra;
    if (extra > 0)
        runEachFrame({this, &PrizeWheelSpinner::runOn});
    else
        startDeceleration();
}

void PrizeWheelSpinner::runOn()
{
    double next = _degrees + _speed->value;
    // The last step is cut short, so that the deceleration begins at the exact degree. From 1000
    // to 1030 at speed 12, the wheel turns to 1012, 1024 and then 1030.
    if (next < _decelerationStart) {
        turnTo(next);
        return;
    }
    turnTo(_decelerationStart);
    if (_step)
        startDeceleration();
}

void PrizeWheelSpinner::startDeceleration()
{
    logger.debug("Starting the Deceleration Tween - degrees is currently {0}", _degrees);
    // Set the step before the signal, so that a listener that ends the spin clears it and the
    // check below notices. Without steps the spin finishes here, because decline() would read
    // beyond the list.
    runEachFrame({this, &PrizeWheelSpinner::decline});
    _stopping->dispatch();
    // A listener may have ended the spin.
    if (_step && _decelerationSteps->isEmpty())
        finish();
}

void PrizeWheelSpinner::decline()
{
    // The index moves on before the wheel turns, so it already counts this step when it is
    // compared with the size.
    turnTo(_degrees + _decelerationSteps[_nextStep++]);
    // A listener may have destroyed the spinner.
    if (_step && _nextStep == _decelerationSteps->size())
        finish();
}

void PrizeWheelSpinner::finish()
{
    logger.debug(
        "Wheel completely stopped at degrees={0} which is angle={1}; it traveled {2} degrees from the beginning "
        "of its deceleration",
        _degrees, std::fmod(_degrees, 360), _degrees - _decelerationStart);
    // Clear the step before the signal, or a new spin that a listener starts would be ended here.
    runEachFrame(nullptr);
    _stopped->dispatch();
}

void PrizeWheelSpinner::setSlice(int sliceIndex) { turnTo(angleOf(sliceIndex)); }

void PrizeWheelSpinner::stopImmediately(int index)
{
    logger.debug("Wheel will immediately stop on index: {0}", index);
    // End the spin before placing the wheel, or the next frame would turn it away from the slice.
    // The stopped signal isn't dispatched.
    forgetSpin();
    setSlice(index);
}

void PrizeWheelSpinner::destroy()
{
    if (!_wheel)
        return;
    // This needs the wheel to remove the frame listener, so it comes before retire().
    forgetSpin();
    retire(this);
}
