/*
 * Passes the player's progress to the AppsFlyer library and the library's data about the
 * installation to the game server. init() connects the signals and starts the library, after which
 * send() forwards the events. The data about the installation arrive later through keep(), and the
 * server's answer to them can change the player's balance, scores and tutorial room. Errors thrown
 * by the library while it starts or takes an event are caught and logged here, so they don't reach
 * the game.
 */
#include "services/appsFlyer/MobileAppsFlyerService.h"

#include "GameSignals.h"
#include "Platform.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HostVarsManager.h"
#include "platform/extensions/Adverts.h"
#include "platform/log/Log.h"
#include "pm/CoinLedger.h"
#include "pm/UserPm.h"
#include "pm/vip/VipLevelPm.h"
#include "rpc/OrvixRPC.h"
#include "rpc/serialization/JSONObject.h"
#include "ui/application/tutorial/TutorialHelper.h"

static constinit Log logger(MobileAppsFlyerService::record);

// Every fifth level is reported with its own event, up to this level.
constexpr int kLevelStep = 5, kLastNotedLevel = 50;

// ---- The start ----

void MobileAppsFlyerService::init()
{
    // The instance is set before the platform is checked, so callers find a service on other
    // platforms too. Its events go nowhere there, because _isStarted stays false.
    instance = this;
    if (notifyAspect<"MobileAppsFlyerService.init">(this) || !Platform::current->isAndroidOrIos())
        return;
    UserPm::instance->userIdChangedSignal->add(this, &MobileAppsFlyerService::onUserIdChanged);
    GameSignals::instance->leveledUp->add(this, &MobileAppsFlyerService::onLeveledUp);
    try {
        if (!_isStarted)
            startExtension();
    } catch (const Error& error) {
        logger.error("Could not start AppsFlyer: {0}", error.stackText());
    }
    notifyAspect<"MobileAppsFlyerService.init.after">(this);
}

void MobileAppsFlyerService::startExtension()
{
    auto& attribution = InstallAttribution::the();
    Text key = HostVarsManager::getAppsFlyerDeveloperKey();
    Text storeId = Platform::current->isIOS() ? HostVarsManager::getAppleAppId() : Text();
    attribution.initialise(key, storeId);
    // The listeners are added before the data are requested, so that an early answer isn't missed.
    attribution.conversionDataReceived->add(this, &MobileAppsFlyerService::onConversionData);
    attribution.conversionDataFailed->add(this, &MobileAppsFlyerService::onConversionFailure);
    // A failed request for the data is caught separately, so that the library still starts and
    // events can be sent.
    try {
        attribution.registerForConversionData();
    } catch (const Error& error) {
        logger.error("ERROR Requesting Conversation Data from AppsFlyer service {0}", error.stackText());
    }
    attribution.setDebug(true);
    attribution.setCurrency("USD");
    attribution.startWithKey(key, storeId);
    // This is set last. If a step before it throws, send() stays silent and the next init() tries
    // again.
    _isStarted = true;
}

void MobileAppsFlyerService::destroyByContext()
{
    stopListening();
    instance = nullptr;
}

Text MobileAppsFlyerService::getAppsFlyerUID()
{
    // Emulators and Windows don't ask the library. They take the id from the host variables, or a
    // fixed default.
    if (!Platform::current->isEmulatorOrWindows())
        return InstallAttribution::the().ownId();
    return HostVarsManager::getString("appsFlyerUID",
        Platform::current->isEmulator() ? "emulator-default-appsflyeruid" : "windows-default-appsflyeruid");
}

// ---- Where the player came from ----

static Text overridingData() { return HostVarsManager::getString("overrideConversionData"); }

Ref<AppsFlyerConversationData> MobileAppsFlyerService::conversationData()
{
    // An override in the host variables wins over the received data, counts as a success and is
    // available at once.
    return overridingData().isNull() ? _conversationData : make<AppsFlyerConversationData>(true, overridingData());
}

void MobileAppsFlyerService::stopListening()
{
    InstallAttribution::the().conversionDataReceived->remove(this, &MobileAppsFlyerService::onConversionData);
    InstallAttribution::the().conversionDataFailed->remove(this, &MobileAppsFlyerService::onConversionFailure);
}

void MobileAppsFlyerService::keep(bool success, Text data)
{
    // The first answer ends the listening, whether it is a success or a failure, so a later one
    // can't replace it.
    stopListening();
    _conversationData = make<AppsFlyerConversationData>(success, data);
    sendConversationData();
}

void MobileAppsFlyerService::setConversationDataSend(bool enabled)
{
    // An override is sent even if the caller passes false.
    _sendsConversationData = enabled || !overridingData().isNull();
    sendConversationData();
}

void MobileAppsFlyerService::sendConversationData()
{
    // Both keep() and setConversationDataSend() lead here, because the data and the permission can
    // come in either order. The first call finds one of them missing and does nothing, and the
    // second one sends.
    if (auto data = conversationData(); data && _sendsConversationData)
        make<OrvixRPC>("appsFlyerFacade", "processAppsFlyerConversationData", data)
            ->addCallback({this, &MobileAppsFlyerService::onProcessAppsFlyerConversationDataResponse})
            ->call();
}

void MobileAppsFlyerService::onProcessAppsFlyerConversationDataResponse(Value playerData)
{
    auto data = playerData.as<AppsFlyerPlayerData>();
    if (!data)
        return;
    auto player = UserPm::instance;
    if (data->economy)
        player->setEconomy(data->economy);
    // A negative number means that the server leaves the value alone. A balance or score of 0 is
    // applied, while the room id below must be greater than 0.
    if (data->balance >= 0)
        CoinLedger::takeBalance(data->balance, data);
    if (data->xpScore >= 0)
        player->updateUserData(data->xpScore, -1, false, true);
    if (data->vipScore >= 0) {
        // The score is written directly into the user's data, so the change must be announced
        // separately.
        player->user->vipScore = data->vipScore;
        VipLevelPm::instance->dispatchVipLevelChanged();
    }
    if (data->tutorialRoomId > 0)
        TutorialHelper::tutorialRoomIdFromTrafficSource = data->tutorialRoomId;
}

// ---- How far the player comes ----

void MobileAppsFlyerService::send(Text event, Ref<JSONObject> values)
{
    try {
        // Before the library has started, events are dropped and not kept for later. An event
        // without values is sent with an empty JSON object.
        if (_isStarted)
            InstallAttribution::the().logEvent(event, (values ? values : make<JSONObject>())->asString());
    } catch (const Error& error) {
        logger.error("Could not send the event {0}: {1}\n{2}", event, error.message(), error.stackText());
    }
}

void MobileAppsFlyerService::onUserIdChanged()
{
    try {
        if (_isStarted)
            InstallAttribution::the().setUserId(Text::of(UserPm::instance->user->id));
    } catch (const Error& error) {
        logger.error("Could not set the player's id: {0}", error.stackText());
    }
    // The id is set first, so that the login is reported under the new player. The event is sent
    // even if setting the id failed.
    send("af_login");
}

void MobileAppsFlyerService::onLeveledUp(int level)
{
    try {
        auto values = make<JSONObject>();
        values->putInt("af_level", level);
        // Level 10 sends af_reached_level_10 and then af_level_achieved, while levels 12 and 55
        // send just the second. The score is added between the two, so the first event carries the
        // level alone.
        if (level > 0 && level <= kLastNotedLevel && level % kLevelStep == 0)
            send(Text("af_reached_level_") + level, values);
        values->putNumber("af_score", UserPm::instance->userScore());
        send("af_level_achieved", values);
    } catch (const Error& error) {
        logger.error("On LeveledUp Log failed. error={0}{1}", error.message(), error.stackText());
    }
}

void MobileAppsFlyerService::sendCoinsSpentEvent(double coinsAmount)
{
    auto values = make<JSONObject>();
    // The fraction is dropped, so 99.9 coins are reported as 99.
    values->putNumber("af_amount", std::trunc(coinsAmount));
    send("af_coins_spent", values);
}
