/*
 * Splits the application's version into numbers and then runs two lists of named steps, the second
 * only in the Mirtaz edition. The steps with a body here set a flag or register a callback, so
 * their effect comes later, when the hooked function runs or the game becomes visible. Callbacks
 * for remote calls get the running call from the join point and either change its request in place
 * or halt the hooked function.
 */
#include "modules/versionScripts/VersionScripts.h"

#include "GameSignals.h"
#include "OrvantaCommons.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/persistent/HostCookieManager.h"
#include "common/retry/RetryManager.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/ScriptingUtils.h"
#include "data/app/ApplicationLoginRequest.h"
#include "modules/ModuleClasses.h"
#include "platform/extensions/Adverts.h"
#include "pm/ClientActivityPm.h"
#include "rpc/OrvixRPC.h"
#include "starpak/definition/RaraPak.h"

using enum ModuleStep::Receiver;

static constexpr ModuleStep kFixes[] = {
    {"RollbackRpcToHttp", "install"},
    {"ClientErrorsReport", "install"},
    {"ProductOfferViewCurrencyFix", "install"},
    {"PlayerGiftInboxMessageEntry_AddLabel", "install"},
    {"RetryManagerDisableForNonMirtaz", "install"},
    {"CashRacePolling_Disable_Retries", "install"},
};

static constexpr ModuleStep kMirtazFixes[] = {
    {"AsyncRaraPakSupport", "enableIfSupported"},
    {"AsyncRaraPakStats", "install"},
    {"FireJackpotLazyIndicatorLoadingFix", "install"},
    {"ApplicationRestartScript", "install"},
    {"MirtazBetFix", "install"},
    {"IdfaAttRequestPermissions", "install"},
    {"MirtazInviteFriendIdFix", "install"},
};

void VersionScripts::install()
{
    auto parts = Text(HostVarsManager::getApplicationVersion().orEmpty()).split(".");
    parts.resize(3, "");
    Version_X = toInt32(wholeNumber(parts[0].view()));
    Version_Y = toInt32(wholeNumber(parts[1].view()));
    Version_Z = toInt32(wholeNumber(parts[2].view()));
    ModuleStep::run(kFixes);
    if (ModuleStep::inMirtaz())
        ModuleStep::run(kMirtazFixes);
}

// The cast expects the join point to carry an OrvixRPC, so use this only in callbacks for aspects
// of that class.
static Ref<OrvixRPC> callAt(const Ref<AspectJoinPoint>& point) { return point->data().to<Ref<OrvixRPC>>(); }

// ---- For all editions ----

void RollbackRpcToHttp::install()
{
    if (OrvixEnvironment::current != OrvixEnvironment::LocalDev)
        return;
    ScriptingUtils::registerAspect("OrvixRPC.sendRequestToServer", [](Ref<AspectJoinPoint> point) {
        auto request = callAt(point)->urlRequest();
        // Each prefix ends with a colon or a slash, so that a longer host name which merely begins
        // with "localhost" doesn't match.
        for (auto* own : {"https://localhost:", "https://localhost/", "https://127.0.0.1:", "https://127.0.0.1/"})
            if (request->url.startsWith(own))
                request->url = request->url.replace("https", "http");
    });
}

void ClientErrorsReport::install()
{
    // The handler is bound to one instance, so that all errors share its list of reported
    // messages.
    ScriptingUtils::registerAspect(
        "BootSpriteHelper.onUncaughtErrorEvent", {make<ClientErrorsReport>(), &ClientErrorsReport::onUncaughtError});
}

void ClientErrorsReport::onUncaughtError(Ref<AspectJoinPoint> point)
{
    Error error = point->data().to<Error>();
    // Errors are told apart by their message alone: the same message with another stack counts as
    // a repetition.
    if (_reported->size() >= 10 || _reported->contains(error.message()))
        return;
    _reported->push(error.message());
    ClientActivityPm::staticLogClientError("#UNCAUGHT_ERROR#_" + error.message() + "\n" + error.stackText());
}

void RetryManagerDisableForNonMirtaz::install()
{
    // This step is in the list for all editions, so it has to check the edition itself.
    if (!ModuleStep::inMirtaz())
        RetryManager::registerDefaultRetry = false;
}

void CashRacePolling_Disable_Retries::install()
{
    ScriptingUtils::registerAspect("OrvixRPC.initRetries", [](Ref<AspectJoinPoint> point) {
        if (callAt(point)->fullEndpoint() == "cashRaceFacade.pollData")
            point->setHaltExecution(true);
    });
}

// ---- For the Mirtaz edition ----

void AsyncRaraPakSupport::enableIfSupported() { RaraPak::AsyncReadSupported = !Platform::current->isCanvas(); }

void AsyncRaraPakStats::install()
{
    auto stats = make<AsyncRaraPakStats>();
    // The counter and the report share this object. Packages completed after the report still
    // raise the count, but nobody reports it, because the signal calls report() just once.
    ScriptingUtils::registerAspect("RaraPakAsyncReader.completed", {stats, [stats] { ++stats->_count; }});
    GameSignals::instance->gameBecameVisible->addOnce(stats, &AsyncRaraPakStats::report);
}

void AsyncRaraPakStats::report()
{
    ClientActivityPm::staticLogClientActivity(make<ClientActivity>("AsyncRaraPakStats")->logInt(_count));
}

void ApplicationRestartScript::install() { OrvantaCommons::ShouldRestartApplicationOnFacebookUserChange = true; }

// The halt has no condition, so this step must stay in the list for the Mirtaz edition.
void MirtazBetFix::install()
{
    ScriptingUtils::registerAspect(
        "NewTotalBetManager.onDestroyRoom", [](Ref<AspectJoinPoint> point) { point->setHaltExecution(true); });
}

void IdfaAttRequestPermissions::install()
{
    if (Platform::current->isIOS())
        GameSignals::instance->gameBecameVisible->addOnce([] { AdvertisingId::the().request(); });
}

void MirtazInviteFriendIdFix::install()
{
    // Hooks in before the JSON is created, so that the changed inviter gets into the request.
    ScriptingUtils::registerAspect("OrvixRPC.createRequestJSON.before", [](Ref<AspectJoinPoint> point) {
        auto login = as<MobileApplicationLoginRequest>(callAt(point)->requestObject());
        // An inviter that is NaN already equals nothing, so such a login stays as it is.
        if (login && login->inviterId == HostCookieManager::getAppCookie()->read("USER_ID", -1).toNumber())
            login->inviterId = NaN;
    });
}
