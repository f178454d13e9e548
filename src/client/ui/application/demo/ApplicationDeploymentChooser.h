#pragma once

#include "common/tasks/AbstractTask.h"

class ApplicationDeployment;
class ModuleLibrary;
class RaraClip;
class SimpleList;

// Lets a tester choose one of the server's deployments (published sets of asset files) on the splash screen. If nothing
// is touched, it closes when its clip "timer" has finished. The task never fails.
class ApplicationDeploymentChooser : public AbstractTask {
    CLASS()
public:
    explicit ApplicationDeploymentChooser(Ref<RaraClip> view);

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void showPlayerAndVersion();
    void offerCacheSwitch();
    void onClick(Text buttonName, Function<void()> action);
    void choose(Ref<ApplicationDeployment> deployment);
    void edit();
    void confirm();
    void onUpdated(Ref<ModuleLibrary> library);
    void close();

    const Ref<RaraClip> _view;
    bool _deploymentsChanged = false;
    Ref<ApplicationDeployment> _chosen;
    Ref<SimpleList> _list;
    // The clip that closes the chooser when its animation has finished. It is hidden to stop that.
    Ref<RaraClip> _timer;
    int _startTime = 0;
};
