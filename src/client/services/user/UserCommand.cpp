#include "services/user/UserCommand.h"

#include "GameSignals.h"
#include "pm/UserPm.h"
#include "rpc/OrvixRPC.h"
#include "services/user/UserMessages.h"

void UserCommand::onGetAndUpdateNewUserBalanceRequest(Ref<GetUserBalanceRequest> request)
{
    request->balanceBefore = UserPm::instance->userBalanceModel();
    _latest = request;
    auto call = make<OrvixRPC>("userFacade", "getUserBalance", request);
    if (request->onFailure)
        call->onFailure(request->onFailure);
    call->addCallback({this, &UserCommand::onGetAndUpdateNewUserBalanceResponse})->call();
}

void UserCommand::onGetAndUpdateNewUserBalanceResponse(
    Ref<GetUserBalanceResponse> response, Ref<GetUserBalanceRequest> request)
{
    auto user = UserPm::instance;
    if (user->userBalanceModel() != request->balanceBefore) {
        if (request != _latest)
            return;
        auto again = make<GetUserBalanceRequest>();
        again->isRepeated = true;
        again->onFailure = request->onFailure;
        return onGetAndUpdateNewUserBalanceRequest(again);
    }
    // The win of a spin that turns by now is shown when the reels have stopped.
    bool immediate = !request->isRepeated || user->userBalanceVisual() == user->userBalanceModel();
    GameSignals::instance->updateUserBalanceRequest->dispatch(
        make<UpdatedUserBalanceMessage>(response->balance, immediate));
}
