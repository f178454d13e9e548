/*
 * Listens for the end of the animation before starting it, so that one that ends at once isn't
 * missed. The additional function runs before the task completes.
 */
#include "common/tasks/PlayablePlayTask.h"

#include "common/gui/IPlayable.h"

void PlayablePlayTask::executeImpl(Ref<ExecutionContext>)
{
    _playable->animationComplete()->addOnce(this, &PlayablePlayTask::onAnimationComplete);
    _playable->gotoAndPlay(_label);
}

void PlayablePlayTask::onAnimationComplete()
{
    if (_additionalFunction)
        _additionalFunction();
    stopListening();
    dispatchComplete();
}

void PlayablePlayTask::stopListening()
{
    // After it was destroyed, a playable has no signal.
    if (auto signal = _playable->animationComplete())
        signal->remove(this, &PlayablePlayTask::onAnimationComplete);
}

void PlayablePlayTask::cancel()
{
    // Stop listening first, so that a signal raised by stop() can't complete a cancelled task.
    stopListening();
    _playable->stop();
}
