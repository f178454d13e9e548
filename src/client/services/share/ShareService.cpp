#include "services/share/ShareService.h"

#include "Brand.h"
#include "Platform.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/NavigateToUrlHelper.h"
#include "data/user/User.h"
#include "platform/application/Application.h"
#include "platform/data/Uri.h"
#include "platform/extensions/Sharing.h"
#include "platform/log/Log.h"
#include "pm/UserPm.h"
#include "services/OutsideAddresses.h"
#include "services/device/NexesManager.h"
#include "services/share/ShareHelper.h"
#include "ui/application/ApplicationPm.h"

static constinit Log logger(MobileShareService::record);

constexpr std::string_view kSharePrefix = "share:";
constexpr auto kInviteUrl = "{inviteUrl}";

// ---- ShareHelper ----

bool ShareHelper::isShareString(Text text)
{
    if (notifyAspect<"ShareHelper.isShareString">(text))
        return replacedResult<bool>();
    return text.startsWith(kSharePrefix);
}

Text ShareHelper::processShareString(Text text)
{
    if (notifyAspect<"ShareHelper.processShareString">(text))
        return replacedResult<Text>();
    if (text.startsWith(kSharePrefix))
        text = text.view().substr(kSharePrefix.size());
    return text.contains(kInviteUrl) ? text.replace(kInviteUrl, buildOnelinkInviteUrl()) : text;
}

Text ShareHelper::buildOnelinkInviteUrl()
{
    if (notifyAspect<"ShareHelper.buildOnelinkInviteUrl">())
        return replacedResult<Text>();
    auto inviter = make<Record>();
    inviter->set("#inviterid", Text::of(UserPm::instance->user->id) + "#");
    return buildOnelinkInviteUrlWithParams(nullptr, inviter);
}

Text ShareHelper::buildOnelinkInviteUrlWithParams(Ref<Record> params, Ref<Record> afSubParams)
{
    if (notifyAspect<"ShareHelper.buildOnelinkUrlWithParams">(params, afSubParams))
        return replacedResult<Text>();
    auto textOf = [](const Value& value) { return value.isNull() ? "" : value.toText(); };
    Text brand = Brand::current->lowerCasedProgramName();
    Text url = Text("https://") + OutsideAddresses::kInviteHost + "/bremogaming/brand-" + brand
        + "/onelink.jsp?brandName=" + brand;
    for (auto [key, value] : params ? params : make<Record>())
        url += "&" + key + "=" + encodeUriComponent(textOf(value));

    Text passedOn = "";
    for (auto [key, value] : afSubParams ? afSubParams : make<Record>())
        passedOn += (passedOn ? "&" : "") + key + "=" + textOf(value);
    if (passedOn)
        url += "&afSub=" + encodeUriComponent(passedOn);
    logger.debug("onelink url = " + url);
    return url;
}

// ---- The services ----

void BaseShareService::launchFacebookAppPage()
{
    launchFacebookPage(ApplicationPm::instance->getSystemParameter("client.facebookLikeConfig.pageId", ""),
        ApplicationPm::instance->getSystemParameter("client.facebookLikeConfig.pageName", ""));
}

static Text socialPage(const Text& pageName) { return Text(OutsideAddresses::kSocialSite) + "/" + pageName; }

void WebShareService::launchFacebookPage(Text, Text pageName)
{
    Log(record).info("Navigating to URL: " + socialPage(pageName));
    NavigateToUrlHelper::navigate(socialPage(pageName));
}

static bool isLeftAlone() { return NexesManager::instance()->isIgnoreNex(NexName::Share); }

void MobileShareService::init()
{
    if (Platform::current->isEmulator() || isLeftAlone() || std::exchange(_isStarted, true))
        return;
    try {
        auto& sheet = ShareSheet::the();
        sheet.start();
        if (!sheet.isSupported())
            return;
        logger.info("Share service version: " + sheet.version());
        sheet.ended->add(
            [](Text how, Text activity, Text error) { logger.info(how + "::" + activity + "::" + error); });
    } catch (const Error& error) {
        logger.error("The game goes without sharing: " + error.message());
    }
}

void MobileShareService::share(Text text)
{
    if (!notifyAspect<"MobileShareService.share">(this, text) && Platform::current->isAndroidOrIos() && !isLeftAlone())
        ShareSheet::the().share(text);
}

void MobileShareService::shareWithAppUrl(Text text)
{
    if (!notifyAspect<"MobileShareService.shareWithAppUrl">(this, text))
        share(text + " "
            + (Platform::current->isIOS() ? OutsideAddresses::appStorePage() : OutsideAddresses::googlePlayPage()));
}

static void open(const char* line, const Text& url)
{
    logger.info(line + url);
    Application::the().openUrl(url);
}

void MobileShareService::launchFacebookPage(Text pageId, Text pageName)
{
    if (Platform::current->isEmulator())
        return open("Navigating to URL: ", socialPage(pageName));

    Text package = OutsideAddresses::kSocialAppPackage, scheme = OutsideAddresses::kSocialAppScheme;
    Text withParameters = scheme + "page/?id=" + pageId;
    bool isInstalled = ShareSheet::the().isAppInstalled(package, scheme);
    logger.info("App {0} Installed={1}", scheme, isInstalled);
    if (!isInstalled)
        return open("Not Installed Navigating to URL: ", Text(OutsideAddresses::kSocialMobileSite) + "/" + pageName);
    if (Platform::current->isIOS())
        return open("iOS Navigating to URL: ", withParameters);
    logger.info("Android Launching app:: " + scheme);
    ShareSheet::the().launchApp(package, scheme, "VIEW", scheme + "page/" + pageId, withParameters);
}
