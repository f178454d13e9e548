#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"

class CurrencyAwardMiniGameData;

// Gives the player coins, energy, gems or another currency, and lets them fly to the place where the balance is shown.
class CurrencyAwardMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    void gotoArtByProgramName() { showProgramNameIn("jackpotArt"); }

protected:
    void grantImpl() override;

private:
    void launchCurrency();

    Ref<CurrencyAwardMiniGameData> _data;
};
