/*
 * Sends the request through SocialLogin and reports the outcome once, first through the caller's
 * signal and then by completing the task, even when sending fails.
 */
#include "ui/application/facebook/SendFacebookMobileGameRequestTask.h"

#include "Platform.h"
#include "platform/extensions/Accounts.h"
#include "platform/log/Log.h"

static constinit Log logger(SendFacebookMobileGameRequestTask::record);

void SendFacebookMobileGameRequestTask::executeImpl(Ref<ExecutionContext>)
{
    if (Platform::current->isEmulator())
        return end(_recipients);
    try {
        SocialLogin::the().sendRequest(_recipients, _message, _title, {this, &SendFacebookMobileGameRequestTask::end});
    } catch (const Error& error) {
        logger.error("The request to friends can't be sent: {0}", error.message());
        end(nullptr);
    }
}

void SendFacebookMobileGameRequestTask::end(Ref<List<Text>> reached)
{
    // Taking the signal out makes a second call do nothing, for example if sendRequest() calls
    // back and then throws.
    auto ended = std::exchange(_ended, nullptr);
    if (!ended)
        return;
    ended->dispatch(make<FacebookRecipientsResult>(bool(reached), reached ? reached : make<List<Text>>()));
    dispatchComplete();
}
