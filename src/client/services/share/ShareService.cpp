/*
 * Opens the game's Facebook page. launchFacebookAppPage() reads the page's id and name from the
 * system parameters and leaves the opening to the subclass's launchFacebookPage(). The web version
 * ignores the id and navigates to an address made from the name.
 */
#include "services/share/ShareService.h"

#include "common/utils/NavigateToUrlHelper.h"
#include "platform/log/Log.h"
#include "services/OutsideAddresses.h"
#include "ui/application/ApplicationPm.h"

void BaseShareService::launchFacebookAppPage()
{
    launchFacebookPage(ApplicationPm::instance->getSystemParameter("client.facebookLikeConfig.pageId", ""),
        ApplicationPm::instance->getSystemParameter("client.facebookLikeConfig.pageName", ""));
}

static Text socialPage(const Text& pageName) { return Text(OutsideAddresses::kSocialSite) + "/" + pageName; }

void WebShareService::launchFacebookPage(Text, Text pageName)
{
    Log(record).info("Navigating to URL: {0}", socialPage(pageName));
    NavigateToUrlHelper::navigate(socialPage(pageName));
}
