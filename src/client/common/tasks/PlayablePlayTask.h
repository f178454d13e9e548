#pragma once

#include "common/tasks/AbstractTask.h"

class IPlayable;

// Plays an IPlayable from a label, and completes at the end of that animation.
class PlayablePlayTask : public AbstractTask {
    CLASS()
public:
    PlayablePlayTask(Ref<IPlayable> playable, Text label) : _playable(std::move(playable)), _label(std::move(label)) {}

    PROPERTY void setAdditionalFunction(AnyFunction function) { _additionalFunction = std::move(function); }
    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onAnimationComplete();
    void stopListening();

    Ref<IPlayable> _playable;
    Text _label;
    AnyFunction _additionalFunction;
};
