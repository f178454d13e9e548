#include "pm/UserPm.h"

#include "data/app/ApplicationLoginResponse.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"

void UserPm::init()
{
    instance = Ref(this);
    ApplicationLoginResponseMessage::responseSignal()->register_(
        "Subscriber_UserPm", {this, &UserPm::onApplicationLoginResponseMessage});
}

void UserPm::destroyByContext() { instance = nullptr; }

void UserPm::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    user = message->response()->user;
    updateVisualBalanceFromModel();
}

double UserPm::addToUserBalance(double amount, bool updateVisualBalance)
{
    user->addToBalance(amount);
    if (updateVisualBalance)
        updateVisualBalanceFromModel();
    return userBalanceModel();
}

void UserPm::updateVisualBalanceFromModel(double) { _userBalanceVisual = userBalanceModel(); }
