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
    // A destroyed playable has no signal any more.
    if (auto signal = _playable->animationComplete())
        signal->remove(this, &PlayablePlayTask::onAnimationComplete);
}

void PlayablePlayTask::cancel()
{
    stopListening();
    _playable->stop();
}
