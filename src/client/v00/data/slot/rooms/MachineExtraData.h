#pragma once

#include "data/lobby/RoomLoginResponse.h"

// Data in the response to a room's login, for machines with a jackpot that is won by reaching a score.

class ScoreJackpotLoginExtraData : public RoomLoginResponseExtraData {
    CLASS(in loginresponse)
public:
    RECEIVED int jackpotTargetScore = 0;
    RECEIVED double jackpotFactorFromTotalBet = 0;
};

class Cars2LoginExtraData : public ScoreJackpotLoginExtraData {
    CLASS(in cars2)
};

class TreeLoginExtraData : public ScoreJackpotLoginExtraData {
    CLASS(in tree)
};
