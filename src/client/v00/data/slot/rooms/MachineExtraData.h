#pragma once

#include "data/lobby/RoomLoginResponse.h"

// What machines with a jackpot that is won by a score are told at their room's login.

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
