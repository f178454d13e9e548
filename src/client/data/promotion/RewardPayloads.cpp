/*
 * These bodies look inside the jackpot reward and the lottery game, which the header only
 * declares. A null reference gives 0 or null instead of being followed.
 */
#include "data/promotion/RewardPayloads.h"

#include "common/gui/TemplateLabelHelper.h"
#include "data/lottery/LotteryGame.h"
#include "starpak/ui/RaraClip.h"
#include "ui/fireJackpot/FireJackpot.h"

double FireJackpotRewardMiniGameData::winAmount() { return rewardData ? rewardData->winAmount : 0; }

void LotteryTicketMiniGameData::configureBenefitRaraClip(Ref<RaraClip> clip)
{
    TemplateLabelHelper::updateSmartTextField(clip, "ticketAmountLabel", ticketAmount);
}

Text PlayKenoMiniGameData::pakUrl() const { return lotteryGame ? lotteryGame->rafflePakUrl : nullptr; }
