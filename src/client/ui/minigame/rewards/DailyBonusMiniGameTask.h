#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"

class DailyBonusMiniGameData;

// It has no view of its own: the daily bonus's popup shows it and pays it.
class DailyBonusMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void startGameImpl() override { executeWithoutPopupImpl(nullptr); }
    void executeWithoutPopupImpl(Ref<ITask>) override;

protected:
    void grantImpl() override;

private:
    Ref<DailyBonusMiniGameData> _data;
    bool _hasPopup = false;
};
