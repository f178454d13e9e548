#pragma once

#include "ui/minigame/AbstractMiniGameTask.h"

class PrizeQuestMovesMiniGameData;

// Gives the player more moves in a prize quest, which is a board game. The player can open the board at once.
class PrizeQuestMovesMiniGameTask : public AbstractMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> miniGameData) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;

protected:
    void grantImpl() override;

private:
    void allowChoice(bool allowed);
    void waitForChoice(Ref<Signal<>> done);
    void finish();

    Ref<PrizeQuestMovesMiniGameData> _data;
    bool _opensQuest = false;
};
