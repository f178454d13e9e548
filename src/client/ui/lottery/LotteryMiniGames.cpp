/*
 * Grants two kinds of lottery rewards. One fills a popup with ticket numbers and grants tickets
 * and coins. The other lets a LotteryRaffleView play in its clip, and grants the coins when that
 * view reports that the player has collected them.
 */
#include "ui/lottery/LotteryMiniGames.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/TemplateLabelHelper.h"
#include "common/utils/DestroyUtils.h"
#include "data/promotion/RewardPayloads.h"
#include "pm/LotteryPm.h"
#include "ui/lottery/LotteryPopups.h"

LotteryTicketMiniGameTask::LotteryTicketMiniGameTask(Ref<LotteryTicketMiniGameData> data)
    : PlainRewardMiniGameTask(data, "com.orvanta.minigame.lotteryTicket.LotteryTicketPopup"), _tickets(data)
{
}

void LotteryTicketMiniGameTask::fillView()
{
    TemplateLabelHelper::updateSmartTextField(_mainView, "ticketAmountLabel", _tickets->ticketAmount);
    TemplateLabelHelper::updateSmartTextField(_mainView, "totalTicketsLabel", _tickets->playerTotalTicketCount);
    TemplateLabelHelper::updateSmartTextField(_mainView, "winAmountLabel", coins());
    ContainerUtils::setVisible(_mainView, "coins", coins() > 0);
}

double LotteryTicketMiniGameTask::coins() { return _tickets->winAmount(); }

void LotteryTicketMiniGameTask::grantImpl()
{
    addCoins(coins());
    // Passes the player's total and not the number of tickets awarded, so the result doesn't
    // depend on the count that was known before.
    LotteryPm::instance->setLotteryTickets(_tickets->lotteryDefinitionId, _tickets->playerTotalTicketCount);
}

Ref<MiniGameData> PlayKenoMiniGameTask::gameData() { return _data; }

void PlayKenoMiniGameTask::initImpl()
{
    _mainView = createMiniGameView("com.orvanta.lottery.RaffleView");
    if (!_mainView)
        return;
    _raffle = make<LotteryRaffleView>(_data->lotteryGame);
    _raffle->init(_mainView);
    _raffle->completed->addOnce(this, &PlayKenoMiniGameTask::onCollected);
}

void PlayKenoMiniGameTask::startGameImpl() { _raffle->start(); }

void PlayKenoMiniGameTask::onCollected()
{
    // Granting comes first, so that whatever waits for this task's completion finds the coins
    // added.
    grant();
    dispatchComplete();
}

void PlayKenoMiniGameTask::grantImpl() { addCoins(_data->winAmount()); }

// Also ends the sound pause that the raffle requested when it started.
void PlayKenoMiniGameTask::destroy() { _raffle = DestroyUtils::destroy(_raffle); }
