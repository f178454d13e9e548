#include "ui/application/MobileApplicationConfiguration.h"

#include "ApplicationRestartHelper.h"
#include "Platform.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/UIDUtil.h"
#include "platform/clock/Clock.h"
#include "platform/data/DateFields.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "services/device/MobileWebServices.h"
#include "ui/application/Mobile.h"
#include "ui/application/collection/PropertyBag.h"

static constinit Log logger(MobileApplicationConfiguration::record);

constexpr auto kLastLaunchedVersion = "last.launched.version";
constexpr auto kDeviceId = "device.id";
constexpr auto kDeviceNativeId = "device.native_id";
constexpr auto kConnectedToFacebook = "facebook.connected";
constexpr auto kNotificationsRegistered = "notifications.registered";
constexpr auto kDesignersAssetServer = "designers.asset.server.url";
constexpr auto kLanguage = "language";

// ---- The file ----

Ref<MobileApplicationConfiguration> MobileApplicationConfiguration::instance()
{
    if (!_instance) {
        _instance = make<MobileApplicationConfiguration>();
        ApplicationRestartHelper::onNextRestart(&MobileApplicationConfiguration::forgetInstance);
    }
    return _instance;
}

void MobileApplicationConfiguration::forgetInstance()
{
    // Two instances would overwrite each other's new values with old ones.
    ApplicationConfigurationService::configurationService = nullptr;
    _instance = nullptr;
}

// Earlier versions stored the file among the documents.
static void copyOldFile(const Ref<File>& file)
{
    try {
        auto old = Mobile::getOldConfigurationFile();
        if (old && old->exists() && !file->exists())
            old->copyTo(file);
    } catch (const Error& error) {
        logger.error("Failed to copy old Config file to new location. error={0}", error.stackText());
    }
}

// One wrong bit in the device id would turn the player into another guest, and the file's format has no room for a
// checksum. So there is a copy beside the file, which begins with a line that contains its checksum.
static Ref<File> copyOf(const Ref<File>& file) { return make<File>(file->nativePath() + ".copy"); }

static Text checksumLine(const Text& content) { return Text::of(Text::hashOf(content.view())) + "\n"; }

static void writeCopy(const Ref<File>& file)
{
    Text content = file->readText();
    copyOf(file)->writeText(checksumLine(content) + content);
}

// Returns null if there is no copy or if the copy itself is damaged.
static Text readCopy(const Ref<File>& file)
{
    if (!copyOf(file)->exists())
        return nullptr;
    Text all = copyOf(file)->readText();
    Text content = all.substring(all.indexOf("\n") + 1);
    return all == checksumLine(content) + content ? content : nullptr;
}

// The copy is written last. So a file that differs from it and is newer has been changed on purpose, or put back from a
// backup.
static void requireUndamaged(const Ref<File>& file)
{
    Text copy = file->exists() ? readCopy(file) : nullptr;
    if (copy && copy != file->readText() && file->lastChangeTimeMs() <= copyOf(file)->lastChangeTimeMs())
        throw Error(file->nativePath() + " is damaged: it differs from its copy");
}

MobileApplicationConfiguration::MobileApplicationConfiguration()
{
    auto file =
        Mobile::getConfigurationDirectory()->resolve("configuration" + HostVarsManager::devSuffix("{x}") + ".json");
    logger.info("ApplicationConfiguration file location: {0}", file->nativePath());
    copyOldFile(file);
    try {
        requireUndamaged(file);
        _values = make<PropertyBag>(file, !file->exists());
    } catch (const Error& error) {
        recoverFromDamage(file, error);
        return;
    }
    try {
        // The file may come from a backup, or from a version that made no copies.
        if (file->exists() && readCopy(file) != file->readText())
            writeCopy(file);
    } catch (const Error& error) {
        logger.error("Can't write the copy of the configuration: {0}", error.message());
    }
}

// Returns the text for this key from a file that is damaged elsewhere, or null if the text isn't complete.
static Text findLegible(const Text& content, const Text& key)
{
    Text before = "\"" + key + "\":\"";
    int start = content.indexOf(before);
    if (start < 0)
        return nullptr;
    start += before.length();
    int end = content.indexOf("\"", start);
    return end > start ? content.substring(start, end) : nullptr;
}

void MobileApplicationConfiguration::recoverFromDamage(const Ref<File>& file, const Error& error)
{
    Text content = "<<FILE DO NOT EXIST>>";
    bool isReadable = false;
    try {
        content = file->readText();
        isReadable = true;
    } catch (const Error& unreadable) {
        logger.error("Failed to read Configuration file. message{0}", unreadable.message());
    }
    logger.error("Failed to create PropertyBag, creating a new Configuration.json file. "
                 "error={0}\nFileContent={1}\n\nStackTrace={2}",
        error.message(), content, error.stackText());
    auto now = DateFields::now();
    Text date = Text::of(now.year) + "_" + now.month + "_" + now.day + "_" + now.hours + "_" + now.minutes;
    auto damaged = file->parent()->resolve("configuration_" + date + ".json");
    try {
        // The file keeps its place until a good one takes it, because the game may be killed at any moment.
        isReadable ? file->copyTo(damaged, true) : file->moveTo(damaged, true);
    } catch (const Error& stuck) {
        logger.error("{0}", stuck.message());
    }
    try {
        if (Text copy = readCopy(file)) {
            file->writeText(copy);
            _values = make<PropertyBag>(file);
            return;
        }
    } catch (const Error& useless) {
        logger.error("The copy of the configuration can't be used: {0}", useless.message());
    }
    // Starts with no values, although the damaged file still exists.
    _values = make<PropertyBag>(file->aside(0));
    _values->file = file;
    // A guest with new ids would lose everything they have won.
    for (auto* key : {kDeviceId, kDeviceNativeId})
        if (Text id = findLegible(content, key))
            put(key, id);
}

bool MobileApplicationConfiguration::put(const Text& key, const Value& value)
{
    try {
        _values->put(key, value);
        writeCopy(_values->file);
        return true;
    } catch (const Error& error) {
        logger.error("The device's configuration can't be saved: {0}", error.message());
        return false;
    }
}

// ---- Who the device is ----

Text MobileApplicationConfiguration::getDeviceId()
{
    Text id = _values->getString(kDeviceId);
    if (id)
        return id;
    id = HostVarsManager::getString("overrideDeviceId");
    if (!id)
        id = Text::of(Clock::the().now()) + "_" + UIDUtil::createUID();
    setDeviceId(id);
    return id;
}

Text MobileApplicationConfiguration::getDeviceNativeId()
{
    Text id = _values->getString(kDeviceNativeId);
    if (id)
        return id;
    if (Platform::current->isEmulator())
        id = "NativeId:" + getDeviceId();
    else if (Platform::current->isWindows())
        id = getDeviceId();
    else if (auto device = MobileWebServices::deviceService)
        id = device->uniqueId();
    if (id)
        setDeviceNativeId(id);
    return id;
}

void MobileApplicationConfiguration::setDeviceId(Text deviceId) { _isDeviceIdLost = !put(kDeviceId, deviceId); }

void MobileApplicationConfiguration::setDeviceNativeId(Text deviceId) { put(kDeviceNativeId, deviceId); }

// ---- Settings ----

Text MobileApplicationConfiguration::getLastLaunchedVersion() { return _values->getString(kLastLaunchedVersion); }
void MobileApplicationConfiguration::setLastLaunchedVersion(Text version) { put(kLastLaunchedVersion, version); }

bool MobileApplicationConfiguration::isConnectedToFacebook() { return _values->getBoolean(kConnectedToFacebook); }
void MobileApplicationConfiguration::setConnectedToFacebook(bool connected) { put(kConnectedToFacebook, connected); }

bool MobileApplicationConfiguration::arePushNotificationsRegistered()
{
    return _values->getBoolean(kNotificationsRegistered);
}
void MobileApplicationConfiguration::setPushNotificationsRegistered(bool registered)
{
    put(kNotificationsRegistered, registered);
}

Text MobileApplicationConfiguration::getDesignersAssetsServerUrl() { return _values->getString(kDesignersAssetServer); }
void MobileApplicationConfiguration::setDesignersAssetsServerUrl(Text url) { put(kDesignersAssetServer, url); }

Text MobileApplicationConfiguration::getLanguageCode() { return _values->getString(kLanguage, "EN"); }
void MobileApplicationConfiguration::setLanguageCode(Text code) { put(kLanguage, code); }
