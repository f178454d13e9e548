#include "ui/application/facebook/FacebookConnectionTasks.h"

#include "platform/extensions/Accounts.h"
#include "platform/log/Log.h"
#include "ui/application/facebook/FacebookMobileConnectionTask.h"
#include "ui/application/facebook/MobileFacebookService.h"

static constinit Log logger(ConnectToFacebookQuietlyTask::record);

using Connection = FacebookMobileConnectionTask;

// ---- LoadFacebookUserIdTask ----

void LoadFacebookUserIdTask::executeImpl(Ref<ExecutionContext>)
{
    fbUserId = SocialLogin::the().profileId();
    fbUserId ? dispatchComplete() : dispatchError("The social network has not returned the id of the user");
}

// ---- ConnectToFacebookQuietlyTask ----

void ConnectToFacebookQuietlyTask::executeImpl(Ref<ExecutionContext>)
{
    bool isRemembered = FacebookService::instance->isUserConfiguredAsConnected();
    logger.info("ConnectToFacebookQuietlyTask:: userConfiguredAsConnected={0}", isRemembered);
    if (!isRemembered)
        return dispatchComplete();
    auto connection = make<Connection>();
    connection->getCompleteSignal()->addOnce(this, &ConnectToFacebookQuietlyTask::dispatchComplete);
    connection->forwardErrorTo(this);
    connection->execute();
}
