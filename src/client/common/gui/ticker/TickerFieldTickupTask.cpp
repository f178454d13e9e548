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
    // There are no steps from nothing, or to it.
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

// To where it rolls at once, so that the single steps from there on take no longer than they may.
double TickerFieldTickupTask::firstJump() const
{
    double value = _tickerField->value();
    bool isUp = value < _targetValue;
    int framesOfStep = isUp ? _tickerField->tickUpFrameDuration() : _tickerField->tickDownFrameDuration();
    if (framesOfStep == 0)
        return _targetValue;
    // Jackpots take more frames than fit a whole number.
    double rate = Loop::the().frameRate();
    double needed = std::trunc(std::abs(_targetValue - value) * framesOfStep * 1000 / rate) / 1000;
    // Without a time it takes what it needs.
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
