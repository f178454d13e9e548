// What the program asks of the phone itself.

#include "GameProperties.h"
#include "Platform.h"
#include "common/gui/StageHelper.h"
#include "common/utils/AspectHooks.h"
#include "data/app/ApplicationLoginResponse.h"
#include "platform/extensions/Adverts.h"
#include "platform/extensions/Device.h"
#include "platform/log/Log.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "services/device/IDFAService.h"
#include "services/device/MobileDeviceService.h"
#include "services/device/NexesManager.h"
#include "services/lobby/ApplicationLoginResponseMessage.h"
#include "services/vibration/MobileVibrationService.h"
#include "services/zip/ZipService.h"

// Asks at the time of the call, so an extension must be disabled before the init of its service to
// be left out.
static bool isIgnored(Ref<NexName> name) { return NexesManager::instance()->isIgnoreNex(name); }
static bool isComputer() { return Platform::current->isEmulatorOrWindows(); }

// ---- NexesManager ----

Ref<NexesManager> NexesManager::instance()
{
    if (!_instance)
        _instance = make<NexesManager>();
    return _instance;
}

bool NexesManager::isIgnoreNex(Ref<NexName> nexName)
{
    Text name = nexName->name();
    bool isListed = std::ranges::any_of(ignoreList->items(), [&](auto& each) { return each && each->name() == name; });
    Log(record).info((_ignoreAll        ? "Ignoring ALL NEXes. Ignoring following NEX: "
                             : isListed ? "Ignoring following NEX: "
                                        : "NOT Ignoring following NEX: ")
        + name);
    return _ignoreAll || isListed;
}

// Only sets a flag that later queries read. Extensions that are already running are not stopped.
void NexesManager::ignoreAllNexes()
{
    _ignoreAll = true;
    Log(record).info("Ignoring ALL NEXes");
}

// ---- MobileDeviceService ----

static constinit Log deviceLog(MobileDeviceService::record);

static void startDeviceInformation()
{
    try {
        deviceLog.info("Init Application NEX");
        DeviceInformation::the().start();
    } catch (const Error& error) {
        deviceLog.error("Failed to init Application NEX!: " + error.message());
    }
}

static void startNetworkInformation()
{
    try {
        deviceLog.info("Init NetworkInfo NEX");
        NetworkInformation::the().start();
        NetworkInformation::the().changed->add([](bool isReachable, bool isMobile) {
            deviceLog.info("networkChangeHandler:: isReachable={0}, isWWAN={1}", isReachable, isMobile);
        });
    } catch (const Error& error) {
        deviceLog.error("Failed to init Network NEX!: " + error.message());
    }
}

void MobileDeviceService::init()
{
    // The order matters: the flag is set only if neither a computer nor a hook ends the call
    // first. It is set before the extensions start, so a failed start isn't repeated by a later
    // init.
    if (isComputer() || notifyAspect<"MobileDeviceService.init">(this) || std::exchange(_isStarted, true))
        return;
    if (!isIgnored(NexName::Application))
        startDeviceInformation();
    if (!isIgnored(NexName::NetworkInfo))
        startNetworkInformation();
}

// Null where it can't say.
template <class Question> static Text askPhone(Question question)
{
    // A computer gives null without a call to the extension. An error ends up as null too, so
    // callers have one case to test.
    try {
        return isComputer() ? Text() : question(DeviceInformation::the());
    } catch (const Error& error) {
        deviceLog.warn("The device does not answer: " + error.message());
        return nullptr;
    }
}

Text MobileDeviceService::uniqueId()
{
    // Only a found id is kept. If the first attempt gives null and the second an id, the loop ends
    // and later calls return here. If both give null, the next call asks again.
    if (isComputer() || !_uniqueId.isNull())
        return _uniqueId;
    // Some phones have none the first time.
    for (int asked = 0; asked < 2 && _uniqueId.isNull(); ++asked)
        _uniqueId = askPhone([](auto& phone) { return phone.uniqueId(); });
    // Whoever has it can play as this guest.
    deviceLog.info("Device UniqueId is={0}", _uniqueId.isNull() ? "null" : "***");
    return _uniqueId;
}

void MobileDeviceService::printUniqueId()
{
    deviceLog.info("ID (true) : " + askPhone([](auto& phone) { return phone.uniqueId(true); }));
    deviceLog.info("ID (false): " + askPhone([](auto& phone) { return phone.uniqueId(false); }));
}

Ref<ConnectionType> MobileDeviceService::connectionType()
{
    try {
        // The && is evaluated before the ?:, so a computer gives wifi without a question to the
        // extension.
        return !isComputer() && NetworkInformation::the().isMobileConnection() ? ConnectionType::cellular
                                                                               : ConnectionType::wifi;
    } catch (const Error&) {
        return ConnectionType::unknown;
    }
}

Text MobileDeviceService::language()
{
    return askPhone([](auto& phone) { return phone.language(); });
}

Text MobileDeviceService::country()
{
    return askPhone([](auto& phone) { return phone.country(); });
}

int MobileDeviceService::keyboardHeight()
{
    // On the emulator the keyboard counts as a tenth of the stage's height. The result is a whole
    // number: a height of 805 gives 80.
    return Platform::current->isEmulator() ? StageHelper::virtualStageHeight() / 10
                                           : toInt32(DeviceInformation::the().keyboardHeight());
}

int MobileDeviceService::keyboardY() { return toInt32(DeviceInformation::the().keyboardY()); }

Rectangle MobileDeviceService::keyboardSoftKeyRectangle()
{
    if (!Platform::current->isEmulator())
        return DeviceInformation::the().softKeyboardRectangle();
    return {0, 0, double(StageHelper::virtualStageWidth()), StageHelper::virtualStageHeight() / 10.};
}

// ---- IDFAService ----

static constinit Log idLog(IDFAService::record);

void IDFAService::init()
{
    // Set before the early return, because after a restart _isStarted is still true, yet the
    // phone's answer must reach the new service.
    _current = this;
    if (_isStarted || !Platform::current->isAndroidOrIos() || isIgnored(NexName::IDFA))
        return;
    try {
        idLog.info("Adverts init");
        AdvertisingId::the().start();
        idLog.info("Advertising id version: " + AdvertisingId::the().version());
        idLog.info("Adverts init - Retrieve Ad Id");
        retrieveAdId();
        // Set last, so that an error above leaves it false and the next init tries again.
        _isStarted = true;
    } catch (const Error& error) {
        idLog.error("Adverts Service init error::" + error.message());
    }
}

void IDFAService::destroyByContext()
{
    if (_current == this)
        _current = nullptr;
}

void IDFAService::retrieveAdId()
{
    if (notifyAspect<"IDFAService.retrieveAdId">(this))
        return;
    // The listener is added before the request, so that the answer can't come before anyone
    // listens. It is static and so doesn't need the service that asked.
    AdvertisingId::the().received->add(&IDFAService::onAdvertisingId);
    AdvertisingId::the().request();
}

void IDFAService::onAdvertisingId(Text id)
{
    // Kept in static members, so an answer that comes while there is no service is still there for
    // the next one, which compares it at its first login.
    _deviceId = id;
    _hasDeviceId = true;
    idLog.info("The advertising id has come: " + id);
    if (_current)
        _current->compare();
}

void IDFAService::onApplicationLoginResponseMessage(Ref<ApplicationLoginResponseMessage> message)
{
    auto login = as<MobileApplicationLoginResponse>(message->response());
    if (!message->firstLogin() || !login)
        return;
    _serverId = login->advertisingId;
    _hasServerId = true;
    compare();
}

// Runs after each of the two arrivals, in whichever order they come. The first one finds the other
// id missing and returns.
void IDFAService::compare()
{
    idLog.info("Comparing device and server advertising Ids. deviceId={0}, serverId={1}, deviceArrived={2}, "
               "serverArrived={3}",
        _deviceId, _serverId, _hasDeviceId, _hasServerId);
    if (!_hasServerId || _deviceId.isNull() || _deviceId == _serverId)
        return;
    idLog.info("Sending new AdvertisingId to server");
    // Remembered before the call: with A on the phone and B on the server, one request goes out,
    // and a further comparison finds A on both sides and sends nothing.
    _serverId = _deviceId;
    auto ids =
        make<GenericData>()->add("deviceUUID", GameProperties::getDeviceNativeId())->add("advertisingId", _deviceId);
    make<OrvixRPC>("userFacade", "updateAdvertisingId", ids)->call();
}

// ---- MobileVibrationService ----

void MobileVibrationService::init()
{
    if (isComputer() || isIgnored(NexName::Vibration) || _isStarted)
        return;
    Log logger(record);
    try {
        logger.info("Vibration init");
        Vibrator::the().start();
        logger.info("Vibration version:     " + Vibrator::the().version());
        _isStarted = true;
        // Comes after the start, so that this object becomes the instance only if nothing above
        // has thrown an error.
        VibrationService::setInstance(Ref(this));
    } catch (const Error& error) {
        logger.error("Vibration Service init error::" + error.message());
    }
}

void MobileVibrationService::vibrate(Ref<List<int>> pattern)
{
    // A hook that returns true takes the pattern over, and the phone's vibrator is left alone.
    if (!notifyAspect<"MobileVibrationService.vibrate">(pattern))
        Vibrator::the().vibrate(0, pattern);
}

void MobileVibrationService::vibrateOnce(int durationMillis)
{
    if (!notifyAspect<"MobileVibrationService.vibrateOnce">(durationMillis))
        Vibrator::the().vibrate(durationMillis);
}

void MobileVibrationService::cancel()
{
    if (!notifyAspect<"MobileVibrationService.cancel">())
        Vibrator::the().cancel();
}

// ---- ZipService ----

void ZipService::init()
{
    // The flag is set at once, so a later init doesn't repeat a failed start.
    if (std::exchange(_isInitialised, true))
        return;
    // Stays false if start throws, and becomes true only if the extension both starts and reports
    // support.
    active = false;
    try {
        NativeZip::the().start();
        active = NativeZip::the().isSupported();
        if (!active)
            Log(record).error("The zip extension has started, but is not supported on this device");
    } catch (const Error& error) {
        Log(record).error("The zip service has failed to start: " + error.stackText());
    }
}
