#pragma once

#include "common/tasks/AbstractTask.h"

class DisplayObject;
class IMatchBoosterTarget;
class MatchBoosterSpinResultFeature;
class ObjectMovingTask;
class RaraClip;
class TaskSequence;

// Plays the animation in which a prize from the booster wheel flies to the player's panel. The task completes when the
// animation dispatches "hide-wheel", or else when the animation ends.
class UpdatePlayerViewWithBoosterTask : public AbstractTask {
    CLASS()
public:
    UpdatePlayerViewWithBoosterTask(
        Ref<MatchBoosterSpinResultFeature> feature, Ref<DisplayObject> boosterParticlesSource)
        : _feature(feature), _boosterParticlesSource(boosterParticlesSource)
    {
    }

    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void completeOnce();
    void endShow();

    Ref<MatchBoosterSpinResultFeature> _feature;
    Ref<IMatchBoosterTarget> _matchBoosterTarget;
    Ref<TaskSequence> tasks;
    Ref<RaraClip> _winMessageMC;
    Ref<DisplayObject> _boosterParticlesSource;
    Ref<ObjectMovingTask> _particleMoveTask;
    bool _isOver = false;
};
