#pragma once

#include "ui/minigame/buddy/BuddyMiniGameTask.h"

class ITask;
class LastActionAwardMiniGameData;
class MiniGameData;
class TickupHelper;

// Adds something to the reward that the player is just being shown: doubles the rewards of a completed level, or adds
// attack cards to a chest.
class LastActionAwardMiniGameTask : public BuddyMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> data) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    void executeWithoutPopupImpl(Ref<ITask> miniGameExecutor) override;

protected:
    void grantImpl() override;

private:
    Text property(Text key) const;
    double amount(Text key) const;
    int addition() const;
    void findRewards();
    void doubleRewards();
    void onOutroductionCompleted();

    Ref<LastActionAwardMiniGameData> _data;
    Ref<TickupHelper> _coinsTickup, _energyTickup;
};
