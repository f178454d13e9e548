/*
 * Takes in a login response and spreads its settings over the program. handleResponseBase() stores
 * the response, initSystemParams() rebuilds the settings from it and configures the RPC, download
 * and other helpers, and updateLogLevel() decides about logging. Only then does a signal announce
 * the login, so listeners already find the new settings. getSystemParameter() reads the same map
 * for this class and its callers, and returns the default value while there is no map.
 */
#include "ui/application/ApplicationPmBase.h"

#include "GameSignals.h"
#include "OrvantaCommons.h"
#include "OrvixEnvironment.h"
#include "common/logging/OrvantaLoggingUtils.h"
#include "common/logging/Secrets.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HashMap.h"
#include "data/app/ApplicationLoginResponse.h"
#include "platform/log/Log.h"
#include "pm/LikesSentInterval.h"
#include "rpc/OrvixRpcConfiguration.h"
#include "services/application/logger/RealTimeLogger.h"
#include "starpak/definition/starscript/ScriptVerbose.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/DownloadAssetConfiguration.h"
#include "ui/application/imageCache/RaraClipsImageCache.h"

static constinit Log logger(ApplicationPmBase::record);

void ApplicationPmBase::init() { ApplicationPm::instance = Ref(this); }

void ApplicationPmBase::destroyByContext()
{
    _applicationLoginResponse = nullptr;
    _systemParams = nullptr;
    _clientInternalParams = nullptr;
}

bool ApplicationPmBase::devModeOrTestPlayer() { return OrvixEnvironment::current->isForDevelopers() || _testPlayer; }

Text ApplicationPmBase::getSystemParameter(Text key, Text defaultValue)
{
    return _systemParams ? _systemParams->getValue(key, defaultValue).to<Text>() : defaultValue;
}

// Needs an earlier login, because the image cache and the response are both null before it.
void ApplicationPmBase::setAppUserProfileImage(Ref<RaraClip> holder)
{
    _playerProfileImage->setOrLoad(holder, _applicationLoginResponse->user->imageUrl);
}

// ---- After a login ----

void ApplicationPmBase::handleResponseBase(Ref<ApplicationLoginResponse> response)
{
    // Must be stored first: initSystemParams() and updateLogLevel() read the response from this
    // field.
    _applicationLoginResponse = response;
    _isNewPlayer = response->user->lifetimeSpins == 0;
    initSystemParams();
    updateLogLevel();
    GameSignals::instance->applicationLoginResponseArrived->dispatch(response);
    // The cache is created at the first login and kept for later ones.
    if (!_playerProfileImage)
        _playerProfileImage = make<RaraClipsImageCache>("Player Profile Image", 1, 1);
    if (Text picture = response->user->imageUrl)
        _playerProfileImage->downloadImage(picture);
}

void ApplicationPmBase::initSystemParams()
{
    // A new map for each login, so that a key missing from this response doesn't keep its earlier
    // value.
    _systemParams = make<HashMap>();
    if (auto params = _applicationLoginResponse->getSystemParams())
        for (auto param : params) {
            // Only the log gets the asterisks; the map below keeps the real value.
            Text shown = namesSecret(param->key.orEmpty()) ? Text("***") : param->value;
            logger.info("System Parameter '{0}'  value='{1}'", param->key, shown);
            _systemParams->put(param->key, param->value);
        }

    // Ignores case, so "True" counts as well, and a missing key means false. This has to follow
    // the loop that fills the map.
    _testPlayer = Text(getSystemParameter("testPlayer").orEmpty()).toLower() == "true";
    NativeStageMessage::Enabled = _testPlayer;
    readClientInternalParams();
    OrvixRpcConfiguration::instance()->init(getSystemParameter("client.rpc.attemptTimeouts.default"),
        getSystemParameter("client.rpc.attemptTimeouts.spin"),
        getSystemParameter("client.rpc.reconnectingMessageTime.default"),
        getSystemParameter("client.rpc.reconnectingMessageTime.spin"));
    DownloadAssetConfiguration::instance()->init(
        getSystemParameter("client.downloadAsset.staleTimeouts"), getSystemParameter("client.downloadAsset.minKBPSs"));
    // Unlike the test-player flag, this needs the exact lower-case "true".
    OrvantaCommons::isCTEXSupported = getSystemParameter("ctex.textures.supported") == "true";
    logger.info("OrvantaCommons.isCTEXSupported = {0}", OrvantaCommons::isCTEXSupported);
    LikesSentInterval::likeGracePeriodMillis = toInt32(wholeNumber(getSystemParameter("likes.grace.period").orEmpty()));
    ScriptVerbose::verbose = false;
}

void ApplicationPmBase::readClientInternalParams()
{
    // If the text can't be parsed, callers get this empty record instead of the values from an
    // earlier login.
    _clientInternalParams = make<Record>();
    try {
        Text text = getSystemParameter("client.internalParams", "{}");
        _clientInternalParams = JSONObject::fromString(text)->toNativeDynamicObject();
    } catch (const std::exception& error) {
        logger.error("Failed to parse client internal params {0}", Error::from(error).stackText());
    }
}

void ApplicationPmBase::updateLogLevel()
{
    // A hook that returns true replaces everything below, including the second notification at the
    // end.
    if (notifyAspect<"ApplicationPmBase.updateLogLevel">(this))
        return;
    auto stream = OrvantaLoggingUtils::logContentHolder->realTimeLogger();
    if (_applicationLoginResponse->isClientLoggingEnabled) {
        logger.info("Client sends logs to server => Yes");
        OrvantaLoggingUtils::setOrvantaLoggerLevel(LogLevel::Debug);
        // In LocalDev the level still becomes Debug, but nothing is streamed.
        if (OrvixEnvironment::current != OrvixEnvironment::LocalDev)
            stream->start(_applicationLoginResponse->user->id);
    } else {
        logger.info("Client sends logs to server => No");
        OrvantaLoggingUtils::setOrvantaLoggerLevel(LogLevel::Info);
        // An earlier login may have started the stream, so it is ended here and not just left
        // unstarted.
        stream->destroy();
    }
    notifyAspect<"ApplicationPmBase.updateLogLevel.after">(this);
}
