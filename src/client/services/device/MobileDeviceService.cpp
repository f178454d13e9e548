/*
 * Answers questions about the phone through two native extensions, one for the device and one for
 * the network. init starts them once in a process, unless NexesManager has disabled them or a hook
 * takes over. Texts are fetched through askPhone, which turns an error into null, while the
 * connection type has its own fallback. The emulator and Windows skip both the start and these
 * questions. For the keyboard, the emulator gets values computed from the size of the stage.
 */
#include "services/device/MobileDeviceService.h"

#include "Platform.h"
#include "common/gui/StageHelper.h"
#include "common/utils/AspectHooks.h"
#include "platform/extensions/Device.h"
#include "platform/log/Log.h"
#include "services/device/NexesManager.h"

static bool isIgnored(Ref<NexName> name) { return NexesManager::instance()->isIgnoreNex(name); }
static bool isComputer() { return Platform::current->isEmulatorOrWindows(); }

static constinit Log deviceLog(MobileDeviceService::record);

// Catches its own errors, so that init still goes on to the network extension if this one fails.
static void startDeviceInformation()
{
    try {
        deviceLog.info("Init Application NEX");
        DeviceInformation::the().start();
    } catch (const Error& error) {
        deviceLog.error("Failed to init Application NEX!: {0}", error.message());
    }
}

static void startNetworkInformation()
{
    try {
        deviceLog.info("Init NetworkInfo NEX");
        NetworkInformation::the().start();
        // Not reached if start throws. The listener captures nothing, so it doesn't depend on a
        // service object.
        NetworkInformation::the().changed->add([](bool isReachable, bool isMobile) {
            deviceLog.info("networkChangeHandler:: isReachable={0}, isWWAN={1}", isReachable, isMobile);
        });
    } catch (const Error& error) {
        deviceLog.error("Failed to init Network NEX!: {0}", error.message());
    }
}

void MobileDeviceService::init()
{
    if (isComputer() || notifyAspect<"MobileDeviceService.init">(this) || std::exchange(_isStarted, true))
        return;
    if (!isIgnored(NexName::Application))
        startDeviceInformation();
    if (!isIgnored(NexName::NetworkInfo))
        startNetworkInformation();
}

// Returns null if the device can't answer the question.
template <class Question> static Text askPhone(Question question)
{
    try {
        return isComputer() ? Text() : question(DeviceInformation::the());
    } catch (const Error& error) {
        deviceLog.warn("Could not ask the device: {0}", error.message());
        return nullptr;
    }
}

Text MobileDeviceService::uniqueId()
{
    if (isComputer() || !_uniqueId.isNull())
        return _uniqueId;
    // Some phones only return the id at the second attempt.
    for (int asked = 0; asked < 2 && _uniqueId.isNull(); ++asked)
        _uniqueId = askPhone([](auto& phone) { return phone.uniqueId(); });
    // The id must not be logged, because it gives access to the guest's account.
    deviceLog.info("Device UniqueId is={0}", _uniqueId.isNull() ? "null" : "***");
    // A null result is not final: the next call makes up to two attempts again.
    return _uniqueId;
}

void MobileDeviceService::printUniqueId()
{
    deviceLog.info("ID (true) : {0}", askPhone([](auto& phone) { return phone.uniqueId(true); }));
    deviceLog.info("ID (false): {0}", askPhone([](auto& phone) { return phone.uniqueId(false); }));
}

Ref<ConnectionType> MobileDeviceService::connectionType()
{
    try {
        // A connection that isn't mobile counts as wifi. Only an error gives unknown.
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
    return Platform::current->isEmulator() ? StageHelper::virtualStageHeight() / 10
                                           : toInt32(DeviceInformation::the().keyboardHeight());
}

int MobileDeviceService::keyboardY() { return toInt32(DeviceInformation::the().keyboardY()); }

Rectangle MobileDeviceService::keyboardSoftKeyRectangle()
{
    if (!Platform::current->isEmulator())
        return DeviceInformation::the().softKeyboardRectangle();
    // Dividing by 10. keeps the fraction: a stage height of 805 gives 80.5 here, but 80 in
    // keyboardHeight.
    return {0, 0, double(StageHelper::virtualStageWidth()), StageHelper::virtualStageHeight() / 10.};
}
