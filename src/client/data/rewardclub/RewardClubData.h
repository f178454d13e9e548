#pragma once

#include "data/minigame/MiniGameData.h"

// A membership that gives the player coins every day for a certain time.
class RewardClubData : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED double id = 0;
    // The coins that the player can collect now.
    RECEIVED double coins = 0;
    RECEIVED int daysLeft = 0;
    RECEIVED Text pakUrl;
    RECEIVED Text programName;
};

class AppLoginRewardClub : public BaseOrvixRPCObject {
    CLASS()
public:
    RECEIVED Ref<List<Ref<RewardClubData>>> rewardClubDatas;
};

class ClaimRewardClubCoinsRequest : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit ClaimRewardClubCoinsRequest(double rewardClubId = 0) : rewardClubId(rewardClubId) {}

    SENT double rewardClubId;
};

class RewardClubMiniGameData : public MiniGameData {
    CLASS()
public:
    RECEIVED Text pakUrl;
    RECEIVED double rewardClubId = 0;
    RECEIVED Text rewardClubProgramName;
    RECEIVED int daysLeft = 0;

    Ref<List<Text>> pakUrls() override { return onlyPak(pakUrl); }
    double winAmount() override { return _winAmount; }

private:
    RECEIVED_AS("winAmount") double _winAmount = 0;
};
