/*
 * Keeps one shared record of named values and answers every question about the launch from it. All
 * reads and writes go through parameters(), which throws until init() has stored a record. init()
 * also sets the environment, and later methods depend on it: it decides which link parameters are
 * accepted, which version is reported and where assets come from. addParameters() and
 * clearProperty() change the same record, so the getters see the new values at once.
 */
#include "common/utils/HostVarsManager.h"

#include "HostGame.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/logging/Secrets.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/LocalDevUtils.h"
#include "common/utils/UrlUtils.h"
#include "common/utils/VersionNumberUtils.h"
#include "platform/application/Application.h"
#include "platform/log/Log.h"

static constinit Log logger(HostVarsManager::record);

constexpr auto kPackagePrefix = "com.orvanta.";
// Several copies of the program can run on a lab machine. Their application ids are this text, followed by a number.
constexpr std::string_view kLabApplicationId = "com.orvanta.lab";
constexpr auto kCloudAssetsUrl = "https://assets.orvanta.example/cloud-assets/";

constexpr std::string_view kGuarded[] = {"orvixRPC_address", "staticApplicationUrl",
    "applicationVersionedAssetsBaseUrl", "environment", "modules.path", "overrideDeviceId"};

// Links in advertisements, in mails and from friends may only set these parameters.
constexpr std::string_view kOfLinks[] = {
    "promotionCode", "ssrc", "sref", "inviterId", "campaignMessageId", "roomId", "roomName"};

// The name and the value go through withoutSecrets() as one text, so it can see which name a value
// belongs to.
static void logParameters(Ref<Record> parameters, const char* what)
{
    logger.info("================ HostVarsManager {0} - Begin =================", what);
    for (auto [key, value] : parameters)
        logger.info("{0}", withoutSecrets(key + " = " + value));
    logger.info("================ HostVarsManager {0} - End =================", what);
}

void HostVarsManager::init(Ref<Record> parameters)
{
    _parameters = parameters;
    // The order matters: getString() needs _parameters, and LocalDevUtils::init() below asks for
    // OrvixEnvironment::current.
    OrvixEnvironment::initByNameString(getString("environment"));
    OrvixEnvironment::playersAreDevelopers = getBoolean("playersAreDevelopers", true);
    Platform::initByFromPlatformName(getString("platform"));
    LocalDevUtils::init();
    logParameters(parameters, "Params");
}

bool HostVarsManager::isGuarded(Text name) { return std::ranges::count(kGuarded, name.view()); }

void HostVarsManager::addParameters(Ref<Record> params)
{
    if (!params)
        return;
    auto added = make<Record>();
    for (auto [key, value] : params) {
        // A link can never choose which scripts run, not even in a test environment.
        if (key == "modules.path"
            || (!OrvixEnvironment::current->isLabMode() && !std::ranges::count(kOfLinks, key.view()))) {
            logger.warn("A link can't set {0}", key);
            continue;
        }
        // Only accepted values are collected here, so the log at the end shows what the link
        // really changed.
        added->set(key, value);
        parameters()->set(key, value);
    }
    logParameters(added, "add Params");
}

Ref<Record> HostVarsManager::parameters()
{
    if (!_parameters)
        throw Error("Vars field is null - did you run init?");
    return _parameters;
}

// The default is only for a missing name. A name that clearProperty() has set to null still counts
// as present.
Text HostVarsManager::getString(Text name, Text defaultValue)
{
    auto* value = parameters()->find(name);
    return value ? value->to<Text>() : defaultValue;
}

double HostVarsManager::getNumber(Text name, double defaultValue)
{
    // Missing and unreadable values both end up as NaN here, so both give the default.
    double number = leadingNumber(getString(name).orEmpty());
    return std::isnan(number) ? defaultValue : number;
}

bool HostVarsManager::getBoolean(Text name, bool defaultResult)
{
    auto* value = parameters()->find(name);
    if (!value)
        return defaultResult;
    // Any other value that is present, such as "yes" or "0", gives false, even if defaultResult is
    // true.
    return *value == "true" || *value == "True" || value->toNumber() == 1;
}

double HostVarsManager::getDate(Text name, double defaultValue)
{
    if (!parameters()->has(name))
        return defaultValue;
    double date = leadingInteger(getString(name).orEmpty());
    // A stored 0 means that there is no date. It gives NaN even if the caller passed another
    // default.
    return date == 0 ? NaN : date;
}

void HostVarsManager::clearProperty(Text name)
{
    if (parameters()->has(name))
        parameters()->set(name, nullptr);
}

Text HostVarsManager::getApplicationVersion()
{
    // The first match wins. A forced version beats everything, and Designers_Minor has to be
    // tested before the general lab case, which would give it the trunk version. A lab with
    // web_work_with_prev_version set falls through to the configured version, as players do.
    if (Text forced = getString("local_dev_forced_version"); !forced.isNull())
        return forced;
    if (OrvixEnvironment::current == OrvixEnvironment::Designers_Minor)
        return MINOR_SNAPSHOT_CLIENT_VERSION;
    if (OrvixEnvironment::current->isLabMode() && !isWorkWithPrevVersion())
        return TRUNK_SNAPSHOT_CLIENT_VERSION;
    return getString("version");
}

int HostVarsManager::getApplicationVersionNumeric() { return VersionNumberUtils::toNumeric(getApplicationVersion()); }

Text HostVarsManager::devSuffix(Text suffix)
{
    if (!OrvixEnvironment::current->isLabMode())
        return "";
    Text id = Application::the().id();
    logger.info("Application ID: {0}", id);
    // An id that isn't longer than the lab id has no number at its end. For "com.orvanta.lab3",
    // the text after the first 15 characters is "3", so "_instance{x}.txt" becomes
    // "_instance3.txt".
    if (id.orEmpty().size() <= kLabApplicationId.size())
        return "";
    return suffix.replace("{x}", Text::of(toInt32(wholeNumber(id.view().substr(kLabApplicationId.size())))));
}

Text HostVarsManager::getPackageName() { return kPackagePrefix + getString("packageName") + devSuffix("{x}"); }

Text HostVarsManager::getCloudAssetsUrl() { return kCloudAssetsUrl; }

Text HostVarsManager::getWebStaticLink(Text relativePath)
{
    // Labs load the file by its plain path from their own static server. Elsewhere the checksum
    // becomes part of the cloud file name.
    if (OrvixEnvironment::current->isLabMode())
        return "http://" + getString("staticBase") + "/local-file/" + relativePath;
    return getCloudAssetsUrl() + UrlUtils::convertToCloudFileName(relativePath, getCloudFileCRC(relativePath));
}

Text HostVarsManager::getCloudFileCRC(Text relativePath)
{
    Text file = UrlUtils::getFileName(relativePath);
    // The file name is cut at its first dot: "icon.min.png" is looked up as "cloud_file_crc_icon".
    // A missing entry counts as 0.
    return Text::of(getNumber("cloud_file_crc_" + file.substring(0, file.indexOf("."))));
}

double HostVarsManager::getLazyLoadTestSeconds() { return HostGame::the().isTester() ? getNumber("lazyLoadTest") : 0; }

Text HostVarsManager::getPromotionCode()
{
    if (Text code = getString("promotionCode"); !code.isNull())
        return code;
    // sref only holds a promotion code if ssrc is "promo".
    return getString("ssrc") == "promo" ? getString("sref") : nullptr;
}

void HostVarsManager::forgetPromotionCode(Text code)
{
    if (!code.isNull() && getPromotionCode() != code)
        return;
    // Both sources must be cleared. If only promotionCode were, getPromotionCode() would fall back
    // to sref and return a code again.
    clearProperty("promotionCode");
    if (getString("ssrc") == "promo")
        clearProperty("sref");
}

double HostVarsManager::getInviterId()
{
    // A hook that returns a number overrides the id from the launch configuration.
    if (auto replaced = notifyAspect<"HostVarsManager.getInviterId", double>())
        return *replaced;
    return getNumber("inviterId", NaN);
}
