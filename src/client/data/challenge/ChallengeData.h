#pragma once

#include "rpc/serialization/BaseOrvixRPCObject.h"

class ChallengeData;
class FeatureBarLocation;
class MiniGameData;

class ChallengeType : public Enum {
    CLASS()
public:
    // A "Room" challenge takes place in the rooms of its list, a "SystemWide" one in all other rooms.
    static Constant<ChallengeType> Room, SystemWide;
};

class ChallengeGoalType : public Enum {
    CLASS()
public:
    static Constant<ChallengeGoalType> SpinCount, TotalBet, TotalWin, SymbolCount, ChildChallenge;
};

class ChallengeGoalData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED Ref<ChallengeGoalType> goalType;
    RECEIVED Text description;
    RECEIVED double progress = 0;
    RECEIVED double target = 0;
    // Whether the player has completed the goal just now, with the action to which the server has responded with this
    // data.
    RECEIVED bool completedNow = false;
    RECEIVED Ref<MiniGameData> miniGameData;

    bool isGoalEnded() const { return completedNow || (target > 0 && progress >= target); }
    bool isGoalCompletedNow() const { return completedNow; }
};

class SymbolCountChallengeGoalData : public ChallengeGoalData {
    CLASS()
public:
    RECEIVED Text symbolName;
};

class ChallengeCycleData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<ChallengeGoalData>>> goals;
    Ref<ChallengeData> challenge;

    void connectObjects();
    // Adds the goals and values that the server has left out of this cycle because the client already has them in the
    // old one.
    void mergeDataFromOldCycle(Ref<ChallengeCycleData> oldCycle);
};

// A task for the player with one or more cycles of goals, and a prize at the end. Some functions have a parameter
// "before…" or "includeCompletedNow". If it is true, they treat a goal that was completed just now as still active.
class ChallengeData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    RECEIVED bool newVersion = false;
    RECEIVED Ref<List<Ref<ChallengeCycleData>>> cycles;
    RECEIVED Ref<ChallengeType> challengeType;
    // The time at which the challenge ends; -1 if it doesn't end.
    RECEIVED double endTime = 0;
    RECEIVED bool parallelGoals = false;
    RECEIVED Ref<MiniGameData> miniGameData;
    RECEIVED double winAmount = 0;
    RECEIVED double prize = 0;
    RECEIVED Text programName;
    RECEIVED bool cyclic = false;
    RECEIVED Text lobbyPakUrl;
    RECEIVED Text roomPakUrl;
    RECEIVED Text popupsPakUrl;
    RECEIVED Text winPopupPakUrl;
    RECEIVED Ref<List<double>> roomIds;
    RECEIVED bool showPopupOnRoomLogin = false;
    RECEIVED bool showPopupOnAppLogin = false;
    RECEIVED double challengeGroupId = 0;
    RECEIVED int lobbyPakPriority = 0;
    RECEIVED double parentChallengeId = 0;
    RECEIVED bool started = false;
    RECEIVED Ref<FeatureBarLocation> roomFeatureBarLocation;
    RECEIVED double roomFeatureBarPriority = 0;
    RECEIVED Ref<FeatureBarLocation> lobbyFeatureBarLocation;
    RECEIVED int lobbyFeatureBarPriority = 0;

    Ref<OrvixRPCObject> fromJSONObject(Ref<JSONObject> jsonObject) override;
    PROPERTY bool sequentialGoals() const { return !parallelGoals; }

    Ref<ChallengeCycleData> getActiveCycle(bool beforeCompletionFlow = true, bool fallbackToLast = false);
    bool isEnded(bool beforeCompletionFlow) { return !getActiveCycle(beforeCompletionFlow); }
    bool isEndedNow() { return !isEnded(true) && isEnded(false); }
    bool isCycleCompletedNow() { return getActiveCycle(true) != getActiveCycle(false); }
    bool isChallengeCompletedBefore() { return !getFirstActiveGoal(true); }

    Ref<ChallengeGoalData> getActiveGoal(bool includeCompletedNow);
    Ref<List<Ref<ChallengeGoalData>>> getActiveGoals(bool beforeUpdateFlow);
    Ref<ChallengeGoalData> getFirstActiveGoal(bool beforeUpdateFlow) { return getActiveGoal(beforeUpdateFlow); }
    Ref<ChallengeGoalData> getCompletedNowGoal();
    bool hasCompletedGoalNow() { return bool(getCompletedNowGoal()); }
    bool isGoalCompletedNow() { return hasCompletedGoalNow(); }
    Ref<ChallengeGoalData> getNextGoal(Ref<ChallengeGoalData> goal);
    // Returns the position of the goal within its cycle, or -1 if it is in none.
    int getGoalIndex(Ref<ChallengeGoalData> goal);
    Ref<ChallengeGoalData> getGoalById(double goalId);
    Ref<List<Ref<ChallengeGoalData>>> getAllGoals();
    // Returns the mini-games that are the prizes for the goals, and for the challenge, that were completed just now.
    UNLISTED std::vector<Ref<MiniGameData>> miniGamesWonNow();
    bool hasChildren();

    bool isExpired();
    bool isInRoom(double roomId);
    bool isProcessed() { return isMarked("processed"); }
    void markProcessed() { putAppendix("processed", true); }
    bool isPartial() { return isMarked("partialData"); }
    void mergeDataFromOldChallenge(Ref<ChallengeData> oldChallenge);

private:
    bool isMarked(Text mark) { return getAppendixValue(mark) == Value(true); }
};

class ChallengeDataList : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<ChallengeData>>> challengeDatas;
};

class ChallengeGroup : public BaseOrvixRPCObject {
    CLASS()
public:
    WIRE double activeChallengeId = 0;
};

class AppLoginChallenge : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<ChallengeData>>> challengeDatas;
    RECEIVED Ref<ChallengeGroup> challengeGroup;
};

// Asks for the data of a single challenge. Only scripts use this class and the two below.
class ChallengeDataRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    WIRE double challengeId = 0;
};

class ChallengeDataResponse : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<ChallengeData> challengeData;
};

class ChallengeLobbyData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double challengeId = 0;
};
