#pragma once

#include "common/tasks/AbstractTask.h"

class TickerTextField;

// Counts a TickerTextField to a number in steps of one. If there isn't enough time for all steps, the first ones are
// replaced with one roll of the digits.
class TickerFieldTickupTask : public AbstractTask {
    CLASS()
public:
    TickerFieldTickupTask(Ref<TickerTextField> tickerField, double targetValue, double durationSeconds);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    double firstJump() const;
    void rollTo(double value);
    void step();

    const Ref<TickerTextField> _tickerField;
    const double _targetValue;
    const double _durationSeconds;
    int _count = 0;
};
