/*
 * Credits a prize and animates its coins as two steps, each with its own flag, so that repeated
 * calls have no further effect.
 */
#include "ui/contests/ContestResultPopup.h"

#include "common/gui/SmartButton.h"
#include "common/gui/tomahawk/CoinsLauncherHelper.h"
#include "pm/CoinLedger.h"
#include "pm/UserPm.h"
#include "starpak/ui/RaraClip.h"

void ContestResultPopup::creditWin()
{
    if (std::exchange(_isCredited, true))
        return;
    auto acknowledgement = sendAcknowledgement();
    if (_winAmount > 0)
        CoinLedger::credit(_winAmount, acknowledgement, CoinLedger::Show::Later);
}

void ContestResultPopup::collectFrom(Ref<SmartButton> button)
{
    creditWin();
    if (!std::exchange(_isCollected, true) && _winAmount > 0)
        CoinsLauncherHelper::moveCoinsToTopBar(button->raraClip());
}

void ContestResultPopup::popupHidden()
{
    // The prize was credited but no coins flew, so the displayed balance still has to catch up.
    if (_isCredited && !_isCollected && _winAmount > 0 && UserPm::instance)
        UserPm::instance->updateVisualBalanceFromModel();
    ContestPopup::popupHidden();
}
