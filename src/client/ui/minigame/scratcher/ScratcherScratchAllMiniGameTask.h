#pragma once

#include "ui/minigame/scratcher/ScratcherMiniGameTask.h"
#include "ui/minigame/scratcher/ScratcherViews.h"

// A scratch card on which each cell has its own symbol, and one button uncovers all cells.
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
