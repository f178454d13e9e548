/*
 * Counts a win up in one or two stages beside the view's animation. executeImpl() builds a
 * sequence that is given this task's complete signal, so the end of the sequence is the end of the
 * task.
 */
#include "ui/minigame/rewards/MultiplierWinAnimationTask.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/TickupHelper.h"
#include "common/tasks/ClipPlayTask.h"
#include "common/tasks/MethodTask.h"
#include "common/tasks/TaskSequence.h"
#include "starpak/ui/RaraClip.h"

// Raises a multiplier below 1 to 1, so that executeImpl() never divides by zero.
MultiplierWinAnimationTask::MultiplierWinAnimationTask(
    Ref<RaraClip> view, Text label, Ref<TickupHelper> tickup, double winAmount, int multiplier)
    : _view(view), _label(label), _tickup(tickup), _winAmount(winAmount), _multiplier(std::max(multiplier, 1))
{
}

void MultiplierWinAnimationTask::executeImpl(Ref<ExecutionContext>)
{
    _steps = make<TaskSequence>(nullptr, getCompleteSignal());
    // A win of 3000 with a multiplier of 3 counts to 1000 here, and to 3000 in the last step.
    _steps->appendParallel(make<ClipPlayTask>(_view, _label), countTo(_winAmount / _multiplier));
    if (_multiplier > 1) {
        ContainerUtils::updateSmartTextField(_view, "multiplierLabel", Text("x") + _multiplier);
        _steps->appendClipPlay(_view->fishRaraClip("multiplierClip"), "#Show");
        _steps->appendParallel(countTo(_winAmount));
    }
    _steps->execute();
}

Ref<ITask> MultiplierWinAnimationTask::countTo(double amount)
{
    double seconds = _view->getClientProperty("tickupDuration", 2).toNumber();
    auto count = [=, this](Ref<Signal<>> done) {
        // Without a counter the step ends at once, so the sequence still goes on.
        if (_tickup)
            _tickup->tickup(amount, seconds, {done, &Signal<>::dispatch});
        else
            done->dispatch();
    };
    return MethodTask::createAsync({this, count}, arrayOf());
}

void MultiplierWinAnimationTask::cancel()
{
    if (_steps)
        _steps->cancel();
    if (_tickup)
        _tickup->clear();
}
