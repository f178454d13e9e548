#include "services/user/UserCommand.h"

#include "GameSignals.h"
#include "rpc/OrvixRPC.h"
#include "services/user/UserMessages.h"

void UserCommand::onGetAndUpdateNewUserBalanceRequest(Ref<GetUserBalanceRequest> request)
{
    make<OrvixRPC>("userFacade", "getUserBalance", request)
        ->addCallback({this, &UserCommand::onGetAndUpdateNewUserBalanceResponse})
        ->call();
}

void UserCommand::onGetAndUpdateNewUserBalanceResponse(Ref<GetUserBalanceResponse> response)
{
    GameSignals::instance->updateUserBalanceRequest->dispatch(make<UpdatedUserBalanceMessage>(response->balance, true));
}
