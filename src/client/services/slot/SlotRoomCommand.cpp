/*
 * Requests spins from the server and passes the results on to the slot room. One response can hold
 * several results; it is then queued, and the next spin requests are answered from it without a
 * call. Failed calls and answers without a result both end in onSpinError(), which tells the room
 * that the spin was refused. If the command is destroyed, a response that is queued or still on
 * its way is credited to the player without being shown.
 */
#include "services/slot/SlotRoomCommand.h"

#include "Brand.h"
#include "GameSignals.h"
#include "common/retry/RetryManager.h"
#include "common/utils/AspectHooks.h"
#include "data/lobby/DemoHook.h"
#include "data/lobby/RoomState.h"
#include "data/slot/SpinRequest.h"
#include "data/slot/SpinResponse.h"
#include "pm/CashBackPm.h"
#include "pm/PiggyBankPm.h"
#include "pm/UserPm.h"
#include "pm/challenge/ChallengePm.h"
#include "pm/challenge/SlotRoomChallengePm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/OrvixRPCError.h"
#include "rpc/OrvixRpcConfiguration.h"
#include "services/slot/messages/SlotMachineSpinRequestMessage.h"
#include "services/slot/messages/SpinRefusedMessage.h"
#include "services/slot/messages/TournamentClosedRPCError.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/application/ErrorPopup.h"
#include "ui/application/ReconnectingMessagePopup.h"
#include "ui/lobby/BackToLobbyHelper.h"
#include "ui/lobby/UnseenAnswer.h"
#include "ui/minigame/MiniGamePm.h"
#include "ui/rooms/SharedSlotRoomVars.h"

SlotRoomCommand::SlotRoomCommand(bool isFullSpin) : _isFullSpin(isFullSpin)
{
    spinEndpoint = isFullSpin ? "roomFacade.performFullSpin" : "roomFacade.performSpin";
}

// Takes over what the server has given to the player with a response that no room shows any more.
static void takeUnseenSpin(Ref<SpinResponse> response)
{
    // No further spin will ask for the queued results, so they are stepped through first, and the
    // code below reads the response in its last state.
    while (response->hasMultipleResults())
        response->moveNextResult();
    if (!response->roomState || !UserPm::instance)
        return;
    if (ChallengePm::instance)
        ChallengePm::instance->addOrReplaceChallenges(SlotRoomChallengePm::challengesIn(*response));
    PiggyBankPm::instance->onSpinResponse(response);
    CashBackPm::instance->onSpinResponse(response);
    takeUnseen(response->roomState->user);
}

void SlotRoomCommand::destroy()
{
    // The answer to an open call can still change what the player owns, so it gets a receiver that
    // doesn't need this command. A call that is already disposed is left alone.
    if (auto call = std::exchange(_call, nullptr); call && !call->isDisposed())
        receiveUnseen(call, {UserPm::instance, [](Ref<SpinResponse> response) { takeUnseenSpin(response); }});
    ReconnectingMessagePopup::closeSharedInstance();
    if (auto unseen = std::exchange(_queuedResponse, nullptr))
        takeUnseenSpin(unseen);
}

void SlotRoomCommand::onSpinRequestMessage(Ref<SlotMachineSpinRequestMessage> message)
{
    // The data are collected even if the spin is answered from the queue. If two spins come from
    // the queue and the third needs a call, that call sends the data of all three.
    _unsentExtraData->append(*message->requestExtraDataList);
    // The queue is emptied here, and handleSlotMachineSpinResult() puts the response back if it
    // still holds more results.
    if (auto queued = std::exchange(_queuedResponse, nullptr)) {
        queued->moveNextResult();
        onSpinAnswer(queued);
        return;
    }

    // The request takes the collected list and a new one begins, so that the next call doesn't
    // send the same data again.
    auto extraData = std::exchange(_unsentExtraData, make<List<Ref<SpinRequestExtraData>>>());
    auto request = make<SpinRequest>(message->roomId, message->totalBet, message->tournamentId, extraData,
        DemoHook::getCurrentHook(), SharedSlotRoomVars::instance()->vipRoom, message->raraJackpotId,
        message->fireJackpotIds, message->betLeaderboardRequest);
    auto times = OrvixRpcConfiguration::instance();
    // MiniGamePm hears only of answers that come from a call. A queued response goes straight to
    // onSpinAnswer().
    auto call = _call = make<OrvixRPC>(FACADE, _isFullSpin ? "performFullSpin" : "performSpin", request,
        OrvixRPC::Callback(MiniGamePm::instance, &MiniGamePm::onSpinResponse));
    call->addCallback({this, &SlotRoomCommand::onSpinAnswer});
    call->setAttemptTimeouts({times->spinRequestsAttemptTimeouts()});
    call->setReconnectingMessageTimeout(times->spinReconnectingMessageTimeout());
    call->reconnectingMessage()->addOnce(this, &SlotRoomCommand::showReconnecting);
    try {
        call->onError({this, &SlotRoomCommand::onSpinError})->withRetries(RetryType::Prompt)->call();
    } catch (const std::exception& exception) {
        // The error must not be thrown, because the reels are already spinning.
        reportUncaught(exception);
        // The call is disposed before the error is reported, so that it can't deliver an answer to
        // a spin that has already been refused.
        call->dispose();
        onSpinError(make<OrvixRPCError>(
            OrvixRPCErrorType::APPLICATION, nullptr, Error::from(exception).message(), nullptr, nullptr));
    }
}

void SlotRoomCommand::showReconnecting() { ReconnectingMessagePopup::showSharedInstance(); }

void SlotRoomCommand::onSpinAnswer(Value answer)
{
    // The call is finished, so destroy() must not pass it on to another receiver.
    _call = nullptr;
    // Without a result, the reels would never stop.
    auto response = answer.as<SpinResponse>();
    if (response && response->roomState && response->roomState->getCurrentSpinResult()) {
        handleSlotMachineSpinResult(response);
        return;
    }
    onSpinError(make<OrvixRPCError>(
        OrvixRPCErrorType::APPLICATION, nullptr, "The response to a spin contains no result", nullptr, nullptr));
}

void SlotRoomCommand::handleSlotMachineSpinResult(Ref<SpinResponse> response, Ref<OrvixRPCObject>)
{
    ReconnectingMessagePopup::closeSharedInstance();
    // The queue is set before the hook and the handlers run, because one of them could request the
    // next spin, and onSpinRequestMessage() must then find the remaining results.
    _queuedResponse = response->hasMultipleResults() ? response : nullptr;
    if (notifyAspect<"SlotRoomCommand.spinResponse">(response))
        return;

    GameSignals::instance->spinResponse->dispatchInTurns(response);
    dispatchMessage(response);
    // This comes after dispatchMessage() has returned. The callback runs from a local copy, so it
    // can set the field anew.
    if (auto afterAll = onSpinResponseDispatchedToAllMessageHandlers)
        afterAll(response);
}

bool SlotRoomCommand::onSpinError(Ref<OrvixRPCError> error)
{
    _call = nullptr;
    ReconnectingMessagePopup::closeSharedInstance();
    // The refusal is sent before the errors are told apart, so that the room learns of it in each
    // case, including the early return.
    dispatchMessage(make<SpinRefusedMessage>());
    if (error->errorCode == "###PLAYING_ON_DIFFERENT_DEVICE###")
        return false;

    // A closed tournament is reported to the room as a message and gets no popup here. For other
    // errors the popup shows the message, and its callback either dispatches the signal of the
    // active brand or leads back to the lobby.
    if (error->errorCode == TournamentClosedRPCError::ERROR_CODE)
        dispatchMessage(make<TournamentClosedRPCError>(TournamentClosedRPCError::SOURCE_SPIN));
    else if (Brand::Mirtaz->isActive())
        ErrorPopup::showOnSpinError(
            error->errorMessage, [] { SharedMap::getValue("Mirtaz.spinError").to<Ref<Signal<>>>()->dispatch(); });
    else
        ErrorPopup::showOnSpinError(error->errorMessage, [] { BackToLobbyHelper::goBackWithDefaultTask(); });
    return true;
}
