/*
 * Reads from the login response whether doubling is enabled, and turns a bet into a request
 * message. The answer comes back through spinResponse(), so a caller has to listen there before it
 * calls makeBet().
 */
#include "v00/ui/slot/features/doubleup/DoubleUpPm.h"

#include "data/app/ApplicationLoginResponse.h"
#include "data/user/Economy.h"
#include "ui/application/ApplicationPm.h"
#include "ui/rooms/SharedSlotRoomVars.h"
#include "v00/ui/slot/SlotRoomSignals.h"
#include "v00/ui/slot/features/doubleup/DoubleUpSpin.h"
#include "v00/ui/slot/tournaments/ContestHelper.h"

void DoubleUpPm::init()
{
    instance = this;
    auto definition = ApplicationPm::instance->applicationLoginResponse()->totalBetDefinition;
    // A login response without a bet definition leaves the game disabled.
    _enabled = definition && definition->doubleUpEnabled;
}

void DoubleUpPm::showDoubleUpButton()
{
    if (!ContestHelper::isContestActive())
        SlotRoomSignals::instance->doubleUpButtonVisibilityRequest()->dispatch(true);
}

void DoubleUpPm::makeBet(double roomId, bool redCardBet)
{
    dispatchMessage(make<DoubleUpSpinRequest>(roomId, redCardBet, SharedSlotRoomVars::instance()->vipRoom));
}
