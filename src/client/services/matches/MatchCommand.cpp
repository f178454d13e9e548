/*
 * Turns each match request into a call to the match facade on the server and dispatches what comes
 * back. Most go through ask(), which differs by answer type and by whether a failure is reported
 * quietly. Acknowledging and rejecting build their calls themselves, because one publishes two
 * messages and the other none.
 */
#include "services/matches/MatchCommand.h"

#include "GameSignals.h"
#include "data/matches/MatchInvitation.h"
#include "data/matches/MatchRequests.h"
#include "pm/CoinLedger.h"
#include "rpc/OrvixRPC.h"
#include "services/user/UserMessages.h"

static constexpr const char* kFacade = "orvixMatchFacade";

// Defined here rather than in the header, which works because it is used only in this file.
template <class Answer> void MatchCommand::ask(Text method, Ref<BaseOrvixRPCObject> request, bool inBackground)
{
    auto publish = [this, request](Ref<Answer> answer) {
        // Some answers need data from their request. They get it before the dispatch, so that
        // listeners receive a complete answer.
        if (auto* aware = dynamic_cast<IRequestAware*>(&*answer))
            aware->processOriginalRequest(request);
        dispatcher(answer);
    };
    auto call = make<OrvixRPC>(kFacade, method, request, OrvixRPC::Callback{this, publish});
    // The failure message carries the same request object that was sent, so its sender can
    // recognise it.
    if (inBackground)
        call->onFailure({this, [this, request] { dispatcher(make<MatchRequestFailedMessage>(request)); }})
            ->ignoreErrors();
    call->call();
}

void MatchCommand::inviteMatch(Ref<MatchInvitationRequest> request) { ask<MatchInvitation>("inviteMatch", request); }

void MatchCommand::watchMatchInvitation(Ref<WatchMatchInvitationStatusRequest> request)
{
    ask<MatchInvitation>("watchMatchInvitation", request);
}

void MatchCommand::cancelMatchInvitation(Ref<CancelMatchInvitationRequest> request)
{
    // The server has one method for cancelling and rejecting, but rejectMatchInvitation() below
    // calls a different one.
    ask<MatchInvitation>("cancelOrRejectMatchInvitation", request);
}

void MatchCommand::unwatchMatchInvitation(Ref<UnwatchMatchInvitationRequest> request)
{
    ask<MatchInvitation>("unwatchMatchInvitation", request);
}

void MatchCommand::getMatchData(Ref<MatchDataRequest> request)
{
    ask<MatchDataResponse>("getMatchData", request, true);
}

void MatchCommand::acknowledgeMatchEnded(Ref<MatchAcknowledgementRequest> request)
{
    auto onAnswer = [this](Ref<MatchAcknowledgementResponse> answer) {
        // Computed before the answer is dispatched but published after it, so listeners handle the
        // end of the match before the new balance.
        auto balance = make<UpdatedUserBalanceMessage>(CoinLedger::balanceAfter(answer->userBalance, answer), true);
        dispatcher(answer);
        GameSignals::instance->updateUserBalanceRequest->dispatch(balance);
    };
    make<OrvixRPC>(kFacade, "acknowledgeMatchEnded", request, OrvixRPC::Callback{this, onAnswer})->call();
}

void MatchCommand::getUserActiveMatches(Ref<GetActiveMatchesRequest> request)
{
    ask<GetActiveMatchesResponse>("getUserActiveMatches", request);
}

void MatchCommand::getOpenMatchInvitations(Ref<GetOpenMatchInvitationsRequest> request)
{
    ask<GetOpenMatchInvitationsResponse>("getOpenMatchInvitations", request, true);
}

void MatchCommand::rejectMatchInvitation(Ref<RejectMatchInvitationRequest> request)
{
    // Has no callback, so no message follows from an answer.
    make<OrvixRPC>(kFacade, "rejectMatchInvitation", request)->call();
}
