#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"

class FireJackpotRewardMiniGameData;

// It has no view of its own: a slot room shows it on its jackpot's panel if it can, and else a popup does.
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
