/*
 * Runs the login dialog of the device's social library and turns its outcome into the completion
 * or the error of a task. SocialLogin is shared and outlives the task, so executeImpl() adds three
 * listeners to it, and the first outcome removes them all again through stopListening(). A player
 * who is already logged in needs neither listeners nor a dialog.
 */
#include "ui/application/facebook/FacebookSDKLoginTask.h"

#include "ApplicationRestartHelper.h"
#include "Brand.h"
#include "common/utils/AspectHooks.h"
#include "platform/data/DateFields.h"
#include "platform/extensions/Accounts.h"
#include "platform/log/Log.h"
#include "ui/application/facebook/FacebookMobileConnectionTask.h"

static constinit Log logger(FacebookSDKLoginTask::record);

static void logTokenDetails()
{
    if (auto token = SocialLogin::the().accessToken()) {
        logger.info("ApplicationId={0}", token->applicationId);
        logger.info("accessTokenExpiration={0}, Date={1}", token->expires, defaultDateText(token->expires));
        logger.info("Permissions={0}", token->permissions->toString());
    } else {
        logger.info("Access Token is null");
    }
    // In some editions, the id is enough to get access to the account, so it isn't logged.
    logger.info(SocialLogin::the().profileId().isNull() ? "Facebook Profile is null" : "UserId=***");
}

void FacebookSDKLoginTask::executeImpl(Ref<ExecutionContext>)
{
    auto& network = SocialLogin::the();
    bool isLoggedIn = network.isLoggedIn();
    logger.info("login :: Logged In={0}", isLoggedIn);
    if (isLoggedIn) {
        logTokenDetails();
        return dispatchComplete();
    }
    // The listeners must be in place before logIn(), which may answer at once. Left behind, they
    // would make this finished task react to a later login.
    network.loggedIn->add(this, &FacebookSDKLoginTask::onLoggedIn);
    network.cancelled->add(this, &FacebookSDKLoginTask::onCancelled);
    network.failed->add(this, &FacebookSDKLoginTask::onFailed);
    // SocialLogin still exists after a restart.
    ApplicationRestartHelper::onNextRestart({this, &FacebookSDKLoginTask::stopListening});
    try {
        network.logIn(permissions());
        logger.info("After logInWithConfiguration");
    } catch (const Error& error) {
        // An exception takes the same way as a reported failure, so the listeners are removed here
        // too. The number 0 stands in, as there is no error number.
        onFailed(0, error.message());
    }
}

Ref<List<Text>> FacebookSDKLoginTask::permissions()
{
    auto permissions = make<List<Text>>(std::initializer_list<Text>{"public_profile", "email"});
    if (!Brand::PLM->isActive() && !Brand::Brontly->isActive())
        permissions->push("user_friends");
    // A hook can replace the whole list. Without an answer the defaults stay, while an answer that
    // holds a null list leads to an empty one. The items are copied as text, because the hook's
    // list may hold other types.
    if (auto replaced = notifyAspect<"FacebookSDKLoginTask.changePermissions", Ref<ListBase>>(this, permissions)) {
        permissions = make<List<Text>>();
        for (int i = 0; *replaced && i < (*replaced)->size(); ++i)
            permissions->push((*replaced)->valueAt(i).toText());
    }
    return permissions;
}

void FacebookSDKLoginTask::stopListening()
{
    auto& network = SocialLogin::the();
    network.loggedIn->remove(this, &FacebookSDKLoginTask::onLoggedIn);
    network.cancelled->remove(this, &FacebookSDKLoginTask::onCancelled);
    network.failed->remove(this, &FacebookSDKLoginTask::onFailed);
}

void FacebookSDKLoginTask::onLoggedIn()
{
    logger.info("FacebookAPISessionEvent::SESSION_OPENED");
    logTokenDetails();
    stopListening();
    dispatchComplete();
}

void FacebookSDKLoginTask::onCancelled() { fail("FacebookAPISessionEvent::SESSION_OPEN_CANCELLED"); }

void FacebookSDKLoginTask::onFailed(int number, Text text)
{
    fail(Text("FacebookAPISessionEvent::SESSION_OPEN_ERROR:: error=[") + number + "]: " + text);
}

void FacebookSDKLoginTask::fail(Text text)
{
    logger.info("{0}", text);
    // Comes before the dispatch, because an error listener may start a new login at once, whose
    // outcome must not reach this task.
    stopListening();
    dispatchError(text);
}
