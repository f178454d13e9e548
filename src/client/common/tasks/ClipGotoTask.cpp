/*
 * Does all its work inside executeImpl(), calling the additional function, if set, before it
 * signals completion.
 */
#include "common/tasks/ClipGotoTask.h"

#include "starpak/ui/RaraClip.h"

void ClipGotoTask::executeImpl(Ref<ExecutionContext>)
{
    if (_label)
        _clip->gotoAndStop(_label);
    else
        _clip->stop();
    if (_additionalFunction)
        _additionalFunction();
    dispatchComplete();
}

void ClipGotoTask::cancel() { _clip->stop(); }
