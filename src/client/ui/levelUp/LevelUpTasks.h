#pragma once

#include "ui/levelUp/LevelUpTaskBase.h"

class BaccaratGameData;
class BlackjackGameData;
class IRoomManager;
class RouletteGameData;

// Celebrates a new level in a slot room, but not during a contest.
class SlotLevelUpTask : public LevelUpTaskBase {
    CLASS()
public:
    SlotLevelUpTask();
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;

protected:
    void processTasks(Ref<TaskSequence> sequence) override;
};

// Celebrates a new level at video poker.
class VideoPokerLevelUpTask : public LevelUpTaskBase {
    CLASS()
public:
    VideoPokerLevelUpTask();
};

// Celebrates in the lobby what the last room couldn't celebrate, because the player has left it too early.
class LobbyLevelUpTask : public LevelUpTaskBase {
    CLASS()
public:
    LobbyLevelUpTask();
    bool wantsToStart(Ref<ExecutionContext> context = nullptr) override;
};

// Celebrates a new level at a table, where the new score comes with the result of the game. The XP bar is filled first;
// then the model gets the new score.
class TableLevelUpTask : public LevelUpTaskBase {
    CLASS()
public:
    // How long the full XP bar is shown before the model gets the new score. The table pays afterwards.
    static constexpr int FULL_BAR_MILLIS = 2000;

protected:
    using LevelUpTaskBase::LevelUpTaskBase;
    void processTasks(Ref<TaskSequence> sequence) override;

    // The player's score after the game.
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
