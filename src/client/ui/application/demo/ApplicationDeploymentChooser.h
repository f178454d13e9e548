#pragma once

#include "common/tasks/AbstractTask.h"

class RaraClip;

// Lets a tester choose the assets to play with. Not built yet: the choice; it ends at once.
class ApplicationDeploymentChooser : public AbstractTask {
    CLASS()
public:
    explicit ApplicationDeploymentChooser(Ref<RaraClip> /*view*/) {}

protected:
    void executeImpl(Ref<ExecutionContext>) override { dispatchComplete(); }
};
