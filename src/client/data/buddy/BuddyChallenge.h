#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class BuddyChallenge;
class BuddyStrikeFriend;
class MiniGameData;

// ---- What a challenge asks for ----

class BuddyGoal : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double progress = 0;
    RECEIVED double target = 0;

    // From 0 to 1.
    PROPERTY double fraction() const { return target > 0 ? std::clamp(progress / target, 0., 1.) : 1; }
    // Where its picture stands.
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

// Enemies, one after the other. Its progress is the damage done to them all.
class EnemyBuddyGoal : public BuddyGoal {
    CLASS()
public:
    RECEIVED Ref<List<Ref<BuddyEnemyWave>>> waves;
    RECEIVED Ref<List<Ref<DefeatedEnemy>>> defeatedEnemies;

    // Null when all are beaten.
    PROPERTY Ref<BuddyEnemyWave> currentWave() const;
    PROPERTY int wavesDefeated() const { return standing().first; }
    // Of the current one.
    PROPERTY double healthLeft() const { return standing().second; }
    Text frameLabel() const override { return "#Enemy"; }

private:
    UNLISTED std::pair<int, double> standing() const;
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

// ---- A level of the team ----

// Who fights in place of the leader.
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
    // Played after the celebration, in this order.
    RECEIVED Ref<List<Ref<MiniGameData>>> miniGames;
};

class BuddyChallenge : public BaseOrvixRPCObject {
    CLASS()
public:
    // From 0; players see it plus one.
    RECEIVED int levelNumber = 0;
    // Its program name.
    RECEIVED Text leader;
    RECEIVED Ref<BuddyChallengeFighter> fighter;
    RECEIVED double maxBet = 0;
    RECEIVED double coinsFactor = 0;
    RECEIVED Ref<List<Ref<BuddyGoal>>> goals;
    // Program names of the lucky-card pages that its end unlocks.
    RECEIVED Ref<List<Text>> levelUpUnlockedCardsPages;
    // What the last spin has won.
    RECEIVED Ref<MiniGameData> miniGame;
    // When the last spin has completed it.
    RECEIVED Ref<BuddyChallengeLevelUp> levelUpData;

    // Null when it has none.
    Ref<EnemyBuddyGoal> getEnemyGoal() const;
    bool unlocksCardsPage(Text programName) const
    {
        return levelUpUnlockedCardsPages && levelUpUnlockedCardsPages->contains(programName);
    }
};

// ---- What other players did to the team ----

class StrikeIncident : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<BuddyStrikeFriend> attacker;
    // The program name of who was frozen; null when a shield took the strike.
    RECEIVED Text buddy;
    RECEIVED double revivePrice = 0;
    RECEIVED Text replacingBuddy;
};

class SnagIncident : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Text attackerName;
    RECEIVED Text attackerImageUrl;
    // The balance that came with it lacks them already.
    RECEIVED double coins = 0;
};

class BuddyGameSnagData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<SnagIncident>>> incidents;
};

// How the team stands, as the room's login and each spin tell it.
class BuddyGameData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<BuddyChallenge> challenge;
    RECEIVED Ref<List<Ref<StrikeIncident>>> strikeIncidents;
    RECEIVED Ref<BuddyGameSnagData> snagData;

    // At the login to the room; or after the bet, and before anything that the spin has won.
    RECEIVED double energy = NaN, gems = NaN;
    RECEIVED double lastEnergyRefillTime = NaN;
    RECEIVED double xpScore = NaN;
    // On the reels.
    RECEIVED int energyWon = 0;
    RECEIVED bool shieldWon = false;
};
