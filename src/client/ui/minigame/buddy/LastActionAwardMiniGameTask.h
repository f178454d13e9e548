#pragma once

#include "ui/minigame/buddy/BuddyMiniGameTask.h"

class ITask;
class LastActionAwardMiniGameData;
class MiniGameData;
class TickupHelper;

// Doubles the rewards of the level-up that is being shown, or adds attack cards to the chest that is being shown.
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
