#pragma once

#include "ui/levelUp/LevelUpTaskBase.h"

class BaccaratGameData;
class BlackjackGameData;
class IRoomManager;
class RouletteGameData;

// Never during a contest.
class SlotLevelUpTask : public LevelUpTaskBase {
    CLASS()
public:
    SlotLevelUpTask();
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

protected:
    void processTasks(Ref<TaskSequence> sequence) override;
};

class VideoPokerLevelUpTask : public LevelUpTaskBase {
    CLASS()
public:
    VideoPokerLevelUpTask();
};

// At a table the score comes with the result of the game: the bar is filled first, and the model follows.
class TableLevelUpTask : public LevelUpTaskBase {
    CLASS()
public:
    // So long after its start it takes the score. The table pays afterwards.
    static constexpr int FULL_BAR_MILLIS = 2000;

protected:
    using LevelUpTaskBase::LevelUpTaskBase;
    void processTasks(Ref<TaskSequence> sequence) override;

    // The player's after the game.
    double score = 0;

private:
    void fillXpBar();
    void takeScore();
};

class BaccaratLevelUpTask : public TableLevelUpTask {
    CLASS()
public:
    explicit BaccaratLevelUpTask(Ref<BaccaratGameData> gameData);
};

class BlackjackLevelUpTask : public TableLevelUpTask {
    CLASS()
public:
    explicit BlackjackLevelUpTask(Ref<BlackjackGameData> gameData);
};

class RouletteLevelUpTask : public TableLevelUpTask {
    CLASS()
public:
    explicit RouletteLevelUpTask(Ref<RouletteGameData> gameData);
};
