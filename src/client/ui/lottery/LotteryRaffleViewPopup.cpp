/*
 * Loads the art of the raffle, builds the raffle view from it and starts the draw once the popup
 * is shown. The view's completed signal and the end of the popup both lead to claim().
 */
#include "ui/lottery/LotteryRaffleViewPopup.h"

#include "common/utils/DestroyUtils.h"
#include "data/lottery/LotteryGame.h"
#include "pm/LotteryPm.h"
#include "ui/lottery/LotteryPopups.h"

constexpr int kRafflePatienceMs = 15'000;

LotteryRaffleViewPopup::LotteryRaffleViewPopup(Ref<LotteryGame> game) : _game(std::move(game))
{
    _shouldClosePopupOnCloseKey = false;
}

void LotteryRaffleViewPopup::showImpl()
{
    initOnRaraPakInGpu(_game->rafflePakUrl, {this, &LotteryRaffleViewPopup::init}, true, kRafflePatienceMs);
}

void LotteryRaffleViewPopup::init()
{
    // The view takes its clip from the raffle package, so it can be made only now that the package
    // is loaded.
    _raffleView = make<LotteryRaffleView>(_game);
    _raffleView->init();
    popup = _raffleView->view();
    popup->gotoAndStopIfExists("#Introduction");
    // Added here already, because a quick player can skip and collect before the popup is fully shown.
    _raffleView->completed->addOnce(this, &LotteryRaffleViewPopup::onCompleted);
}

void LotteryRaffleViewPopup::popupShown() { _raffleView->start(); }

void LotteryRaffleViewPopup::onCompleted()
{
    closePopup();
    claim();
}

void LotteryRaffleViewPopup::popupHidden() { _raffleView = DestroyUtils::destroy(_raffleView); }

// Also called if the art couldn't be loaded.
void LotteryRaffleViewPopup::dispatchComplete()
{
    claim();
    BaseMessagePopup::dispatchComplete();
}

// After a collected win, onCompleted() and dispatchComplete() both call this. std::exchange
// returns the old flag, so the second call does nothing.
void LotteryRaffleViewPopup::claim()
{
    if (!std::exchange(_isClaimed, true) && LotteryPm::instance)
        LotteryPm::instance->claimLotteryGame(_game->gameId);
}
