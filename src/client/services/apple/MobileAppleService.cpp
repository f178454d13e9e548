/*
 * Passes logins to the platform's Apple sign-in and reports the outcome through two signals.
 * init() registers the handlers, login() starts a request, and one of the handlers later
 * dispatches success or failure. Each of these methods first asks an aspect, which can replace it
 * by returning true.
 */
#include "services/apple/MobileAppleService.h"

#include "Platform.h"
#include "common/utils/AspectHooks.h"
#include "platform/extensions/Accounts.h"
#include "platform/log/Log.h"
#include "services/device/NexesManager.h"

static constinit Log logger(MobileAppleService::record);

void MobileAppleService::init()
{
    // Leaves the service unstarted on other systems or if the feature is switched off, and does
    // not register the handlers a second time.
    if (notifyAspect<"MobileAppleService.init">(this) || !Platform::current->isIOS()
        || NexesManager::instance()->isIgnoreNex(NexName::AppleSignIn) || _isStarted)
        return;
    try {
        auto& account = PlatformAccount::the();
        logger.info("Sign-in supported: {0}", account.isSupported());
        if (account.isSupported())
            logger.info("Sign-in version: {0}", account.version());
        account.signedIn->add(this, &MobileAppleService::successHandler);
        account.failed->add(this, &MobileAppleService::errorHandler);
        // Reached only if both handlers were added without an error. Until then, login() does not
        // call the platform.
        _isStarted = true;
    } catch (const Error& error) {
        logger.error("Error: {0}", error.stackText());
    }
}

void MobileAppleService::login(bool email, bool fullname)
{
    if (notifyAspect<"MobileAppleService.login">(this, email, fullname))
        return;
    logger.info("login()");
    // Calls the handler directly, so the listeners hear of this failure before login() returns.
    if (!_isStarted)
        return errorHandler(0, kNotAvailable);
    // The list stays empty if neither the email address nor the name is wanted, and the login
    // still takes place.
    auto scopes = make<List<Text>>();
    if (email)
        scopes->push("email");
    if (fullname)
        scopes->push("name");
    PlatformAccount::the().signIn(scopes);
}

void MobileAppleService::errorHandler(int errorId, Text text)
{
    if (notifyAspect<"MobileAppleService.errorHandler">(this, named("errorID", errorId, "text", text)()))
        return;
    logger.error("{0}{1}", AppleService::failureBegin(errorId), text);
    _failed->dispatch(AppleService::failureBegin(errorId) + text);
}

void MobileAppleService::successHandler(Ref<PlatformAccountHolder> holder)
{
    if (notifyAspect<"MobileAppleService.successHandler">(this, holder))
        return;
    // The id gives access to the account, and the other data are private.
    logger.info("successHandler()");
    logger.info("user: ***");
    logger.info("state: {0}", holder->state);
    if (holder->email)
        logger.info("email: ***");
    if (holder->name)
        logger.info("full name: ***");
    // The listeners of the success signal take no parameters and read these fields through the
    // getters, so the fields must be set before the dispatch.
    _appleUserId = holder->id;
    _email = holder->email;
    _fullName = holder->name;
    _succeeded->dispatch();
}
