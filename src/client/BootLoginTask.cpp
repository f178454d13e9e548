#include "BootLoginTask.h"

#include "GameProperties.h"
#include "LoginFailure.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "common/logging/OrvantaLoggingUtils.h"
#include "common/persistent/HostCookieManager.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/HostVarsManager.h"
#include "data/app/ApplicationBootLogin.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "rpc/OrvixRPC.h"
#include "services/application/logger/RealTimeLogger.h"
#include "services/assets/AssetsHelper.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/ApplicationSplashScreen.h"
#include "ui/application/ErrorPopup.h"

static constinit Log logger(BootLoginTask::record);

constexpr int kScriptsAtOnce = 5;

void BootLoginTask::executeImpl(Ref<ExecutionContext>) { send(); }

void BootLoginTask::send()
{
    try {
        _userId = HostCookieManager::getAppCookie()->read("USER_ID", -1).toNumber();
        auto request = make<ApplicationBootLoginRequest>();
        request->userId = _userId;
        request->version = HostVarsManager::getApplicationVersion();
        request->platform = GameProperties::getPlatform()->name();
        _call = make<OrvixRPC>("mobileLobbyFacade", "bootLogin", request);
        _call->addCallback({this, &BootLoginTask::onResponse});
        _call->onError({this, &BootLoginTask::onCallFailed});
        _call->setAttemptTimeouts({5000, 10000});
        _call->call();
    } catch (const std::exception& error) {
        onBootLoginError(Error::from(error).stackText());
    }
}

void BootLoginTask::cancel()
{
    _completed = true;
    if (_call)
        _call->dispose();
}

// ---- Failures of the call ----

bool BootLoginTask::onCallFailed(Ref<OrvixRPCError> error)
{
    bool isWeb = Platform::current->isCanvas();
    Text text = reportLoginFailure(logger, *error,
        isWeb ? "#WEB_APP_BOOT_LOGIN_ERROR#" : "#MOBILE_APP_BOOT_LOGIN_ERROR#", "Application Boot Login Failed");
    if (!text.isNull())
        onBootLoginError(text);
    return true;
}

void BootLoginTask::onBootLoginError(Text errorMessage)
{
    ++_failures;
    auto retry = [this] {
        if (!_completed)
            send();
    };
    ErrorPopup::whenFree(
        {this, [=, this] { ErrorPopup::showOnAppLoginError(errorMessage, _failures >= 2, {this, retry}); }});
}

// ---- The answer ----

void BootLoginTask::onResponse(Ref<ApplicationBootLoginResponse> response)
{
    ApplicationBootLoginResponse::Response = response;
    bool offersChoice = (response->applicationDeployments && response->applicationDeployments->size() > 1)
        || isNotBlank(response->assetPatcherPopupPakUrl)
        || (OrvixEnvironment::current->isForDevelopers() && !Platform::current->isEmulator());
    if (offersChoice)
        ApplicationSplashScreen::instance->showApplicationDeploymentChooser({this, &BootLoginTask::processResponse});
    else
        processResponse();
}

void BootLoginTask::processResponse()
{
    if (_completed)
        return;
    try {
        // Use the stored response instead of the received one, because a tester may have chosen other modules.
        auto response = ApplicationBootLoginResponse::Response;
        // Do this first, because the next steps of the start need this data even if something below fails.
        applySpecialData(response->specialData);
        NativeStageMessage::Enabled = response->testPlayer;
        followTrackedUser(response->isTrackedUser);
        auto scripts = createBootScriptTasks(*response);
        scripts->getCompleteSignal()->addOnce(this, &BootLoginTask::complete);
        scripts->getErrorSignal()->addOnce(this, &BootLoginTask::onProcessingFailed);
        scripts->execute();
    } catch (const std::exception& error) {
        // complete() also runs the later steps of the start. Their errors must not count as errors of the login.
        if (_completed)
            reportUncaught(error);
        else
            onProcessingFailed(Error::from(error).stackText());
    }
}

void BootLoginTask::applySpecialData(const Text& specialData)
{
    if (specialData.isNull())
        return;
    for (auto& line : specialData.split("\n")) {
        int equals = line.indexOf("=");
        if (equals < 0)
            continue;
        Text key = line.substring(0, equals).trim(), value = line.substring(equals + 1);
        logger.debug("Adding Host Var - {0}='{1}'", key, value);
        HostVarsManager::addParameter(key, value);
    }
}

void BootLoginTask::followTrackedUser(bool isTracked)
{
    if (!isTracked) {
        logger.info("server does not want this client logs.");
        return;
    }
    logger.info("server wants this client logs!");
    OrvantaLoggingUtils::setOrvantaLoggerLevel(LogLevel::Debug);
    if (_userId != -1)
        OrvantaLoggingUtils::logContentHolder->realTimeLogger()->start(_userId);
}

// Returns whether the script at this address may run. For players, the connection must be encrypted, and the server
// must have sent a CRC, which the downloaded file is compared with.
static bool mayRun(const Text& url)
{
    if (OrvixEnvironment::current->isLabMode())
        return true;
    try {
        auto file = AssetsHelper::instance->createAssetDownloadData(url);
        return file->assetUrl.startsWith("https://") && AssetDownloadData::isCrc(file->targetAssetVersion);
    } catch (const std::exception& error) {
        logger.error("{0}", Error::from(error).message());
        return false;
    }
}

Ref<TaskRace> BootLoginTask::createBootScriptTasks(const ApplicationBootLoginResponse& response)
{
    auto tasks = make<TaskRace>("Boot Scripts", kScriptsAtOnce);
    if (!response.bootScripts)
        return tasks;
    for (auto script : response.bootScripts) {
        if (script->level != ScriptPakLevel::Boot)
            continue;
        for (auto url : script->getUrls()) {
            if (mayRun(url))
                tasks->appendTask(make<RaraPakAvailabilityTask>(url, AvailabilityLevel::GPU));
            else
                logger.error(
                    "The boot script {0} is not run, because its address is not encrypted or it has no CRC", url);
        }
    }
    return tasks;
}

void BootLoginTask::onProcessingFailed(Text reason)
{
    logger.error("\n.\n.\n.\n######## Boot Login Failed ########\nReason: {0}\nIgnoring Boot Login\n.\n.\n.", reason);
    complete();
}

void BootLoginTask::complete()
{
    if (!std::exchange(_completed, true))
        dispatchComplete();
}
