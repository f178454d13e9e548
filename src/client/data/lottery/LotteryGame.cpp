/*
 * Reads lottery values from records keyed by match count and compares the raffle's time with the
 * game clock. Missing or unusable values in the records become 0, so callers needn't handle them.
 */
#include "data/lottery/LotteryGame.h"

#include "GameClock.h"
#include "com/kelvark/CoreUtils.h"

static double numberOrZero(const Value& value)
{
    // A value that converts to NaN would otherwise spread through the whole sum in `totalWin`.
    double number = value.toNumber();
    return std::isfinite(number) ? number : 0;
}

static double ofMatchCount(const Ref<Record>& table, int matchCount)
{
    return table ? numberOrZero(table->get(Text::of(matchCount))) : 0;
}

int RaffleNumberDrawAction::getTicketsForMatchCount(int matchCount) const
{
    return toInt32(ofMatchCount(ticketsWithMatch, matchCount));
}

double LotteryGameResult::getPrizePoolFactorPerMatch(int matchCount) const
{
    return ofMatchCount(prizeFactorsPerMatch, matchCount);
}

double LotteryGameResult::getWinAmountPerMatch(int matchCount) const
{
    return ofMatchCount(winAmountPerMatch, matchCount);
}

double LotteryGameResult::totalWin() const
{
    double sum = 0;
    for (auto win : valuesIn(winAmountPerMatch))
        sum += numberOrZero(win);
    return sum;
}

Ref<RaffleNumberDrawAction> LotteryGameResult::lastDraw() const
{
    return drawActions && !drawActions->isEmpty() ? drawActions->last() : nullptr;
}

double LotteryGame::getPrizePoolFactorPerMatch(int matchCount) const
{
    return ofMatchCount(prizeFactorsPerMatch, matchCount);
}

bool LotteryGame::isTimeToShowCountdownTimer() const
{
    // With `minutesCountdown` at 30, the countdown starts 1,800,000 ms before `raffleDate`. The
    // factor is a double, so that a large number of minutes doesn't overflow an int.
    return minutesCountdown != -1 && isNotBlank(topBarPakUrl)
        && GameClock::instance->nowTime() > raffleDate - minutesCountdown * 60'000.;
}

bool LotteryGame::isRunning() const { return GameClock::instance->nowTime() < raffleDate; }

bool LotteryGame::hasMainPakUrl() const { return isNotBlank(mainPakUrl); }
