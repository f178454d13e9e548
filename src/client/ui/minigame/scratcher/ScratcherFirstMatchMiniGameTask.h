#pragma once

#include "ui/minigame/scratcher/ScratcherMiniGameTask.h"
#include "ui/minigame/scratcher/ScratcherViews.h"

// A scratch card on which any cell that is touched shows the next symbol of the card's order.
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
