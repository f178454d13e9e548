#pragma once

#include "common/tasks/AbstractTask.h"

class DisplayObject;
class IMatchBoosterTarget;
class MatchBoosterSpinResultFeature;
class ObjectMovingTask;
class RaraClip;
class TaskSequence;

// Lets a booster's prize fly to the player's panel. The task completes when the particles dispatch "hide-wheel", at the
// latest at the end of the animation, which continues independently.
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
