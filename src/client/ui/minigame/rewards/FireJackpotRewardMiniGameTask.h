#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"

class FireJackpotRewardMiniGameData;

// Gives the player the prize of a fire jackpot, a jackpot with several rewards. A slot room shows the prize on the
// panel of that jackpot if it can; otherwise a popup shows it.
class FireJackpotRewardMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void startGameImpl() override;
    void executeWithoutPopupImpl(Ref<ITask>) override { startGame(); }

    // Credits the reward. Updates the displayed balance if `isShown` is true.
    UNLISTED static void credit(FireJackpotRewardMiniGameData& data, bool isShown);

protected:
    void grantImpl() override;

private:
    Ref<ITask> createRewardTask();
    void onRoomLeft();

    Ref<FireJackpotRewardMiniGameData> _data;
};
