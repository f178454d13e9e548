#pragma once

#include "common/tasks/AbstractTask.h"

// Puts the application splash on the screen and, once the player has seen enough of it, takes the boot splash away.
// The splash is the edition's own, unless an override that was downloaded earlier is due.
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
