#pragma once

#include "ui/minigame/scratcher/ScratcherMiniGameTask.h"
#include "ui/minigame/scratcher/ScratcherViews.h"

// A scratch card whose symbols appear in an order that the server has decided, no matter which cells the player
// touches.
class ScratcherFirstMatchMiniGameTask : public ScratcherMiniGameTask {
    CLASS()
public:
    void destroy() override;

protected:
    void initOwnControls() override;
    void uncover(Ref<ScratcherSymbol> cell) override;
    void finishCard() override;
    void onCollectButtonClicked() override;

private:
    void stopIdleAnimations();
    Ref<ITask> uncoverTheRest();

    int _revealCount = 0;
    Ref<ScratcherIdleAnimationManager> _idleAnimations;
};
