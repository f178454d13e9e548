#pragma once

#include "ui/minigame/buddy/BuddyMiniGameTask.h"

class MiniGameData;
class MirtazRewardsMiniGameData;

// Gives the player coins, energy and gems, and shows them on one panel.
class MirtazRewardsMiniGameTask : public BuddyMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> data) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;

protected:
    void grantImpl() override;

private:
    void pay();

    Ref<MirtazRewardsMiniGameData> _data;
};
