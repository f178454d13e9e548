/*
 * Fetches the balance and hands it to CoinLedger together with the call's times, instead of
 * dispatching it.
 */
#include "services/user/UserCommand.h"

#include "pm/CoinLedger.h"
#include "rpc/OrvixRPC.h"
#include "services/user/UserMessages.h"

void UserCommand::onGetAndUpdateNewUserBalanceRequest(Ref<GetUserBalanceRequest> request)
{
    auto call = make<OrvixRPC>("userFacade", "getUserBalance", request);
    // A handler is set only if the request brings one, which leaves the call's default otherwise.
    if (request->onFailure)
        call->onFailure(request->onFailure);
    call->addCallback({this, &UserCommand::onGetAndUpdateNewUserBalanceResponse})->call();
}

void UserCommand::onGetAndUpdateNewUserBalanceResponse(Ref<GetUserBalanceResponse> response)
{
    CoinLedger::onAnswer(response->balance, response->callTimes());
}
