#pragma once

#include "ui/minigame/scratcher/ScratcherMiniGameTask.h"
#include "ui/minigame/scratcher/ScratcherViews.h"

// Each cell has its own symbol, and one button uncovers them all.
class ScratcherScratchAllMiniGameTask : public ScratcherMiniGameTask {
    CLASS()
protected:
    void initOwnControls() override;
    void uncover(Ref<ScratcherSymbol> cell) override;
    void finishCard() override;
    void onCollectButtonClicked() override;

private:
    void onScratchAllClicked();
    Ref<ITask> uncoverTheRest();

    Ref<SmartButton> _scratchAllButton;
    bool _isScratchedAtOnce = false;
};
