/*
 * Sends a bet as a remote call and dispatches the answer as a message. A failed call also
 * dispatches a response, so that the popup waiting for it can stop waiting.
 */
#include "v00/ui/slot/features/doubleup/DoubleUpCommand.h"

#include "pm/CoinLedger.h"
#include "rpc/OrvixRPC.h"
#include "v00/ui/slot/features/doubleup/DoubleUpPm.h"
#include "v00/ui/slot/features/doubleup/DoubleUpSpin.h"

void DoubleUpCommand::onDoubleUpSpinRequest(Ref<DoubleUpSpinRequest> request)
{
    // The player may have left the room by then.
    auto takeBalance = [](Ref<DoubleUpSpinResponse> answer) {
        // While the room is open, the balance on screen waits for DoubleUpPopup::tellRoom(); shown
        // at once, it would reveal the outcome before the card is turned.
        CoinLedger::takeBalance(
            answer->userBalance, answer, DoubleUpPm::instance ? CoinLedger::Show::Later : CoinLedger::Show::AtOnce);
    };
    auto call = make<OrvixRPC>("doubleUpFacade", "playRound", request);
    call->addCallback({lasting(this), takeBalance})
        ->addCallback({this, &DoubleUpCommand::onAnswer})
        ->onError({this, &DoubleUpCommand::onError})
        ->call();
}

void DoubleUpCommand::onAnswer(Ref<DoubleUpSpinResponse> answer) { dispatchMessage(answer); }

bool DoubleUpCommand::onError()
{
    dispatchMessage(DoubleUpSpinResponse::RPC_ERROR());
    return false;
}
