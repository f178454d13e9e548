#include "ui/user/BalanceCheck.h"

#include "Brand.h"
#include "common/utils/TimeoutHelper.h"
#include "gameBase/popups/BaseMessagePopup.h"
#include "pm/UserPm.h"
#include "ui/application/ApplicationGameView.h"
#include "v00/ui/slot/SlotGameState.h"
#include "v00/ui/slot/SlotMachinePm.h"
#include "v00/ui/slot/SlotRoomManager.h"

void BalanceCheck::request()
{
    constexpr int kPause = 1000;
    static unsigned waiting;
    TimeoutHelper::clearTimeoutById(waiting);
    waiting = TimeoutHelper::invokeLater([] { check(); }, kPause);
}

bool BalanceCheck::isQuiet()
{
    if (BaseMessagePopup::hasOpenModalWindow())
        return false;
    if (!Brand::Mirtaz->isActive())
        return ApplicationGameView::currentView() == ApplicationGameView::Lobby;
    auto state = SlotRoomManager::isActive() ? SlotRoomManager::instance->gameState() : nullptr;
    return state && state->isReadyToSpin() && !SlotMachinePm::instance->isAutoSpinActive();
}

void BalanceCheck::check()
{
    if (!UserPm::instance || !UserPm::instance->user)
        return;
    isQuiet() ? UserPm::instance->updateUserBalanceFromServer() : request();
}
