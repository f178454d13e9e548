#pragma once

#include "data/slot/SpinResult.h"
#include "data/slot/SpinResultFeature.h"

// The jackpot of a single slot machine. The player wins it by reaching a certain score.
class ScoreJackpot : public BaseOrvixRPCObject {
    CLASS()
public:
    explicit ScoreJackpot(int score = 0, double amount = 0) : score(score), amount(amount) {}

    RECEIVED int score;
    RECEIVED double amount;
};

class ScoreJackpotSpinResultFeature : public SpinResultFeature {
    CLASS()
public:
    RECEIVED double payout = 0;

    bool isJackpotWon() const { return payout > 0; }
    static Ref<ScoreJackpotSpinResultFeature> fromSpinResult(Ref<SpinResult> spinResult)
    {
        return spinResult->feature<ScoreJackpotSpinResultFeature>();
    }
};
