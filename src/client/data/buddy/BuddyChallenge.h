#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class BuddyChallenge;
class BuddyStrikeFriend;
class MiniGameData;

// ---- Goals ----

class BuddyGoal : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double progress = 0;
    RECEIVED double target = 0;

    // The progress from 0 to 1.
    PROPERTY double fraction() const { return target > 0 ? std::clamp(progress / target, 0., 1.) : 1; }
    // The label of the frame that shows a picture of this goal.
    PROPERTY virtual Text frameLabel() const { return "#Goal"; }
};

class BuddyEnemyWave : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text enemyId;
    RECEIVED Text name;
    RECEIVED double health = 0;
};

class DefeatedEnemy : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text enemyId;
};

// A goal that the player reaches by defeating several enemies, one after the other. The progress is the damage done to
// all of them.
class EnemyBuddyGoal : public BuddyGoal {
    CLASS()
public:
    RECEIVED Ref<List<Ref<BuddyEnemyWave>>> waves;
    RECEIVED Ref<List<Ref<DefeatedEnemy>>> defeatedEnemies;

    // The enemy that the player has to defeat now. Null if all enemies are defeated.
    PROPERTY Ref<BuddyEnemyWave> currentWave() const;
    PROPERTY int wavesDefeated() const { return currentWaveState().first; }
    // The health that the current enemy has left.
    PROPERTY double healthLeft() const { return currentWaveState().second; }
    Text frameLabel() const override { return "#Enemy"; }

private:
    UNLISTED std::pair<int, double> currentWaveState() const;
};

class BuddySymbol : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text name;
};

class SymbolBuddyGoal : public BuddyGoal {
    CLASS()
public:
    RECEIVED Ref<BuddySymbol> symbol;

    Text frameLabel() const override { return symbol ? "#Symbol_" + symbol->name : Text("#Symbol"); }
};

class WinsBuddyGoal : public BuddyGoal {
    CLASS()
public:
    Text frameLabel() const override { return "#Wins"; }
};

class EventBuddyGoal : public BuddyGoal {
    CLASS()
public:
    RECEIVED Text eventName;

    Text frameLabel() const override { return "#Event_" + eventName; }
};

class GhostBuddyGoal : public BuddyGoal {
    CLASS()
public:
    Text frameLabel() const override { return "#Ghost"; }
};

class BuddyPowerLevelBuddyGoal : public BuddyGoal {
    CLASS()
public:
    RECEIVED Text buddy;

    Text frameLabel() const override { return "#PowerLevel"; }
};

// ---- Challenges ----

// A buddy who fights in a challenge instead of the buddy who leads it.
class BuddyChallengeFighter : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text programName;
};

class BuddyChallengeLevelUp : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<BuddyChallenge> nextChallenge;
    RECEIVED double coins = 0;
    RECEIVED int energy = 0;
    // The mini-games that start after the celebration of the completed challenge, in this order.
    RECEIVED Ref<List<Ref<MiniGameData>>> miniGames;
};

class BuddyChallenge : public BaseOrvixRPCObject {
    CLASS()
public:
    // The number of the challenge. It starts at 0, but players see it increased by one.
    RECEIVED int levelNumber = 0;
    // The program name of the buddy who leads the challenge.
    RECEIVED Text leader;
    RECEIVED Ref<BuddyChallengeFighter> fighter;
    RECEIVED double maxBet = 0;
    RECEIVED double coinsFactor = 0;
    RECEIVED Ref<List<Ref<BuddyGoal>>> goals;
    // The program names of the pages in the album of lucky cards that the player unlocks by completing the challenge.
    RECEIVED Ref<List<Text>> levelUpUnlockedCardsPages;
    // The mini-game that the player has won with the latest spin.
    RECEIVED Ref<MiniGameData> miniGame;
    // The rewards and the next challenge. Set only if the latest spin has completed this one.
    RECEIVED Ref<BuddyChallengeLevelUp> levelUpData;

    // Returns the goal to defeat enemies, or null if the challenge has none.
    Ref<EnemyBuddyGoal> getEnemyGoal() const;
    bool unlocksCardsPage(Text programName) const
    {
        return levelUpUnlockedCardsPages && levelUpUnlockedCardsPages->contains(programName);
    }
};

// ---- Attacks by other players ----

class StrikeIncident : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<BuddyStrikeFriend> attacker;
    // The program name of the buddy who was frozen; null if a shield has protected the team.
    RECEIVED Text buddy;
    RECEIVED double revivePrice = 0;
    RECEIVED Text replacingBuddy;
};

class SnagIncident : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text attackerName;
    RECEIVED Text attackerImageUrl;
    // The coins that the player has lost. The balance in the same response is already reduced.
    RECEIVED double coins = 0;
};

class BuddyGameSnagData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<SnagIncident>>> incidents;
};

// The state of the player's team of buddies. The server sends it when the player enters the room and with each spin.
class BuddyGameData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<BuddyChallenge> challenge;
    RECEIVED Ref<List<Ref<StrikeIncident>>> strikeIncidents;
    RECEIVED Ref<BuddyGameSnagData> snagData;

    // The player's balances. In the response to a spin, the bet is already deducted, but what the spin has won isn't
    // included yet.
    RECEIVED double energy = NaN, gems = NaN;
    RECEIVED double lastEnergyRefillTime = NaN;
    RECEIVED double xpScore = NaN;
    // What the player has won on the reels in this spin.
    RECEIVED int energyWon = 0;
    RECEIVED bool shieldWon = false;
};
