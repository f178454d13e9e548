#pragma once

#include "common/tasks/AbstractTask.h"

class DynamicAsset;

// Puts a banner that the server has scheduled on the splash screen. Nobody waits for it: the player may be in the
// lobby before it has come.
class AppSplashScreenContentTask : public AbstractTask {
    CLASS()
public:
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void onBannerLoaded();
    void disposeMedia();

    Ref<DynamicAsset> _content;
};
