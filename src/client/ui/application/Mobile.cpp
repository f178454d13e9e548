/*
 * Maps each kind of file to a folder, which depends on whether the device runs iOS, and builds the
 * launch configuration. The folder getters share folder(), which resolves a name and creates the
 * directory on request. getHostVarsObject() starts from the packaged values and lays the
 * overriding file over them, key by key, with a guard for production.
 */
#include "ui/application/Mobile.h"

#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/logging/Secrets.h"
#include "common/utils/HostVarsManager.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "ui/application/collection/PropertyBag.h"

static constinit Log logger(Mobile::record);

// Before the platform is set, the answer is false, so the paths for other systems apply.
static bool isIOS() { return Platform::current && Platform::current->isIOS(); }

// Returns the folder even if it couldn't be created, so callers can't take the result as proof
// that it exists.
static Ref<File> folder(Ref<File> base, const Text& name, bool create)
{
    auto folder = base->resolve(name);
    try {
        if (create)
            folder->createDirectory();
    } catch (const std::exception& error) {
        // Whoever needs a file there notices it, and tells the player if it matters.
        logger.error("{0}", error.what());
    }
    return folder;
}

Ref<File> Mobile::getCacheRootDirectory()
{
    return isIOS() ? folder(File::cache(), "orvix_cache", false) : folder(File::storage(), "cache", true);
}

Ref<File> Mobile::getBundledModulesDirectory()
{
    return folder(isIOS() ? File::cache() : File::storage(), "bundled_modules", !isIOS());
}

Ref<File> Mobile::getConfigurationDirectory(bool createIfNotExists)
{
    return findDocumentDir("configuration", createIfNotExists);
}

Ref<File> Mobile::findDocumentDir(Text directoryName, bool createIfNotExists)
{
    return folder(File::storage(), directoryName, createIfNotExists);
}

Ref<File> Mobile::findLogDir(Text directoryName, bool createIfNotExists)
{
    return folder(isIOS() ? File::documents() : File::storage(), directoryName, createIfNotExists);
}

void Mobile::removeUnfinishedFiles()
{
    // Looks at the direct entries of both roots only, and leaves it to removeUnfinished() to deal
    // with each.
    for (auto root : {File::storage(), File::cache()})
        if (root->isDirectory())
            for (auto folder : root->list())
                folder->removeUnfinished();
}

Text Mobile::computeAppDataFolder()
{
    // For a package named "a.b", this gives "/Android/data/a.b/files/". It begins with a slash
    // because findOldDocumentDir() appends it directly to the path of the documents.
    return Text(isIOS() ? "/iOS" : "/Android") + "/data/" + HostVarsManager::getPackageName() + "/files/";
}

Ref<File> Mobile::findOldDocumentDir(Text directoryName)
{
    auto folder = make<File>(File::documents()->nativePath() + computeAppDataFolder())->resolve(directoryName);
    return folder->exists() ? folder : nullptr;
}

Ref<File> Mobile::getOldConfigurationFile()
{
    try {
        auto folder = findOldDocumentDir("configuration");
        // Only the folder is known to exist here, so the caller must still check the file.
        return folder ? folder->resolve("configuration.json") : nullptr;
    } catch (const std::exception&) {
        return nullptr;
    }
}

Ref<Record> Mobile::getHostVarsOverrideObject()
{
    auto file = File::documents()->resolve("host-vars-override.json");
    if (!file->exists())
        return nullptr;
    logger.info("Reading overriding host vars file: {0} - {1}", file->name(), file->nativePath());
    return make<PropertyBag>(file, false)->toObject();
}

static bool isProduction(const Record& values)
{
    return values.get("environment").toText().toLower() == OrvixEnvironment::Production->name().toLower();
}

Ref<Record> Mobile::getHostVarsObject()
{
    auto values = make<PropertyBag>(File::application()->resolve("assets/host-vars.json"), false)->toObject();
    auto overriding = getHostVarsOverrideObject();
    // The text "true" doesn't count as enabled.
    if (!overriding || overriding->get("override_enabled", nullptr).toNumber() != 1)
        return values;
    // Decided from the packaged values before the loop changes them. Otherwise an override of
    // "environment" could switch off the guard for the keys after it.
    bool guards = isProduction(*values);
    for (auto [key, value] : overriding) {
        if (guards && HostVarsManager::isGuarded(key)) {
            logger.warn("In production '{0}' can't be overridden", key);
            continue;
        }
        values->set(key, value);
        // The key goes in along with the value, so that withoutSecrets() sees both. Then the key
        // and the "=" are cut off again: for "volume=7", the text from position 7 on is "7".
        Text shown = withoutSecrets(key + "=" + value).substring(key.length() + 1);
        logger.info("Overriding '{0}' with: {1}", key, shown);
    }
    return values;
}
