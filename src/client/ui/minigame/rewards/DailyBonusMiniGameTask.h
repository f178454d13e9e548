#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"

class DailyBonusMiniGameData;

// Gives the player a daily bonus. The DailyBonusPopup shows it and pays it.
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
