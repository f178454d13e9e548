/*
 * Shares texts through the device's ShareSheet and opens Facebook pages in the browser or in the
 * installed app. init() starts the sheet and logs how each share ends. The two share methods first
 * let an aspect take over, and shareWithAppUrl() ends in share().
 */
#include "services/share/MobileShareService.h"

#include "Platform.h"
#include "common/utils/AspectHooks.h"
#include "platform/application/Application.h"
#include "platform/extensions/Sharing.h"
#include "platform/log/Log.h"
#include "services/OutsideAddresses.h"
#include "services/device/NexesManager.h"

static constinit Log logger(MobileShareService::record);

static Text socialPage(const Text& pageName) { return Text(OutsideAddresses::kSocialSite) + "/" + pageName; }

static bool isExtensionIgnored() { return NexesManager::instance()->isIgnoreNex(NexName::Share); }

void MobileShareService::init()
{
    // The order matters. _isStarted is set only if the first two tests are false, so a call on an
    // emulator doesn't use up the single start. As it is set before the start, a start that throws
    // isn't tried again.
    if (Platform::current->isEmulator() || isExtensionIgnored() || std::exchange(_isStarted, true))
        return;
    try {
        auto& sheet = ShareSheet::the();
        sheet.start();
        if (!sheet.isSupported())
            return;
        logger.info("Share service version: {0}", sheet.version());
        sheet.ended->add(
            [](Text how, Text activity, Text error) { logger.info("{0}::{1}::{2}", how, activity, error); });
    } catch (const Error& error) {
        logger.error("Could not start the share service: {0}", error.message());
    }
}

void MobileShareService::share(Text text)
{
    // The aspect comes first, so it can handle the call even on platforms where the sheet isn't
    // used.
    if (!notifyAspect<"MobileShareService.share">(this, text) && Platform::current->isAndroidOrIos()
        && !isExtensionIgnored())
        ShareSheet::the().share(text);
}

void MobileShareService::shareWithAppUrl(Text text)
{
    // Going through share() applies its aspect and platform checks to the joined text too. Every
    // platform but iOS gets the Google Play page.
    if (!notifyAspect<"MobileShareService.shareWithAppUrl">(this, text))
        share(text + " "
            + (Platform::current->isIOS() ? OutsideAddresses::appStorePage() : OutsideAddresses::googlePlayPage()));
}

static void open(const char* line, const Text& url)
{
    logger.info("{0}{1}", line, url);
    Application::the().openUrl(url);
}

void MobileShareService::launchFacebookPage(Text pageId, Text pageName)
{
    // Must come before the first use of ShareSheet, which init() doesn't start on an emulator.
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
    logger.info("Android Launching app:: {0}", scheme);
    // Android gets both forms of the address. For pageId "42" these are the scheme followed by
    // "page/42" and the scheme followed by "page/?id=42".
    ShareSheet::the().launchApp(package, scheme, "VIEW", scheme + "page/" + pageId, withParameters);
}
