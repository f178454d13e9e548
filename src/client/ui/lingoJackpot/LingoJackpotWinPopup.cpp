/*
 * Shows the prize counting up and credits it through pay, which both the collect button and the
 * closing of the popup call. A flag makes the second call do nothing. The sound mixer is asked to
 * pause while the popup is shown and to idle once it is hidden.
 */
#include "ui/lingoJackpot/LingoJackpotWinPopup.h"

#include "common/gui/TickupHelper.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "common/sound/GameSoundMixer.h"
#include "common/sound/GameSoundMixerSource.h"
#include "common/utils/DestroyUtils.h"
#include "data/lingojackpot/LingoJackpotData.h"
#include "pm/CoinLedger.h"
#include "ui/lingoJackpot/LingoJackpotClips.h"

LingoJackpotWinPopup::LingoJackpotWinPopup(Ref<LingoJackpotData> jackpotData) : _jackpotData(jackpotData)
{
    _closePopupOnBackButton = true;
}

void LingoJackpotWinPopup::showImpl()
{
    popup = createLingoJackpotClip(_jackpotData, "WinPopup");
    // Closing without a clip still leads to the payment, which beforeClosePopup makes.
    if (!popup)
        return closePopup();
    GameSoundMixer::instance()->requestPause(GameSoundMixerSource::LingoJackpotWinPopup);
    if ((_prize = TickupHelper::fish(popup, "winAmountLabel")))
        _prize->tickup(_jackpotData->winSoFar, 2);
    popup->fishSmartButton("collectButton", {this, &LingoJackpotWinPopup::onCollectClicked});
    BaseMessagePopup::showImpl();
}

void LingoJackpotWinPopup::pay()
{
    // The flag is set before the credit, so a call that arrives during the credit can't pay again.
    if (!std::exchange(_isPaid, true))
        CoinLedger::credit(_jackpotData->winSoFar, _jackpotData, CoinLedger::Show::Later);
}

void LingoJackpotWinPopup::onCollectClicked()
{
    pay();
    CoinsLauncherHelper::moveCoinsToTopBar(popup->fish("collectButton"));
    popupCloseRequest();
}

void LingoJackpotWinPopup::beforeClosePopup()
{
    pay();
    // The popup can close while the number is still counting. This sets the full amount at once.
    if (_prize)
        _prize->clearAndSetValue(_jackpotData->winSoFar);
}

void LingoJackpotWinPopup::popupHidden()
{
    _prize = DestroyUtils::destroy(_prize);
    GameSoundMixer::instance()->requestIdle(GameSoundMixerSource::LingoJackpotWinPopup);
}
