#include "common/gui/ticker/TickerFieldTickupTask.h"

#include "common/gui/ticker/TickerTextField.h"
#include "platform/loop/Loop.h"

TickerFieldTickupTask::TickerFieldTickupTask(
    Ref<TickerTextField> tickerField, double targetValue, double durationSeconds)
    : _tickerField(tickerField), _targetValue(TickerTextField::shownOf(targetValue)), _durationSeconds(durationSeconds)
{
}

void TickerFieldTickupTask::executeImpl(Ref<ExecutionContext>)
{
    _count = _tickerField->beginCount();
    // An empty field can't count in steps.
    if (std::isnan(_tickerField->value()) || std::isnan(_targetValue)) {
        _tickerField->setValue(_targetValue);
        dispatchComplete();
        return;
    }
    double jump = firstJump();
    if (jump == _tickerField->value())
        step();
    else
        rollTo(jump);
}

// Returns the value to jump to at once, so that the single steps from there on fit into the given time.
double TickerFieldTickupTask::firstJump() const
{
    double value = _tickerField->value();
    bool isUp = value < _targetValue;
    int framesOfStep = isUp ? _tickerField->tickUpFrameDuration() : _tickerField->tickDownFrameDuration();
    if (framesOfStep == 0)
        return _targetValue;
    // Calculate with doubles: a jackpot can take more frames than an int can hold.
    double rate = Loop::the().frameRate();
    double needed = std::trunc(std::abs(_targetValue - value) * framesOfStep * 1000 / rate) / 1000;
    // Count in steps if there is enough time, or if the time is NaN, which means "as long as needed".
    if (!(needed > _durationSeconds))
        return value;
    double excess = std::trunc((needed - _durationSeconds) * rate) / framesOfStep;
    return std::floor(isUp ? value + excess : value - excess);
}

void TickerFieldTickupTask::rollTo(double value)
{
    _tickerField->completeSignal()->addOnce(this, &TickerFieldTickupTask::step);
    _tickerField->rollTo(value);
}

void TickerFieldTickupTask::step()
{
    double value = _tickerField->value();
    if (value == _targetValue || !_tickerField->isCounting(_count))
        dispatchComplete();
    else
        rollTo(value < _targetValue ? value + 1 : value - 1);
}
