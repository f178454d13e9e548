#pragma once

#include "common/tasks/AbstractTask.h"

// Shows the application's splash screen, and hides the boot splash once that has been visible for its minimum time.
// Uses the edition's own splash screen, unless another one was downloaded earlier and its date has come.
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
