/*
 * Supplies the text shown for a prize; the base version throws, so derived prizes override it.
 */
#include "data/slot/matches/MatchBooster.h"

#include "common/utils/NumberFormatUtils.h"

Text MatchBoosterPrize::getDisplayText() const { throw Error("Abstract method: MatchBoosterPrize.getDisplayText"); }

Text ScoreAdditionMatchBoosterPrize::getDisplayText() const { return NumberFormatUtils::formatNumber(scoreAddition); }
