/*
 * Declares a mini-game task that pays one jackpot win, either at the end of a popup's sequence or
 * directly when there is no popup.
 */
#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"

class TimeProgressiveJackpotMiniGameData;

// Shows and pays the win of a jackpot that grows with time.
class TimeProgressiveJackpotMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    void executeWithoutPopupImpl(Ref<ITask>) override;
    void gotoArtByProgramName() { showProgramNameIn("jackpotArt"); }

protected:
    void grantImpl() override;

private:
    void pay();
    void updateJackpot();

    // Source of the win amount, the multiplier and the optional jackpot.
    Ref<TimeProgressiveJackpotMiniGameData> _data;
};
