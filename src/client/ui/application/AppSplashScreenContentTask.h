#pragma once

#include "common/tasks/AbstractTask.h"

class DynamicAsset;

// Shows a banner that the server has scheduled on the splash screen. The task completes at once, because the start of
// the game needn't wait for the banner.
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
