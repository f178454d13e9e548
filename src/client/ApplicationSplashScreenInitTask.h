#pragma once

#include "common/tasks/AbstractTask.h"

// Replaces the boot splash, which is shown from the launch on, with the application's own splash screen. The boot
// splash stays visible for its minimum time. Uses the splash screen of the edition, unless another one was downloaded
// earlier and its date has come.
class ApplicationSplashScreenInitTask : public AbstractTask {
    CLASS()
protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void load(Text pakName);
    void onLoaded();
    void onLoadFailed(Text failureText);
    void hideBootSplash(double minimumMs);
};
