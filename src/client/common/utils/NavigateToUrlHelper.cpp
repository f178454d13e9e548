/*
 * Offers a link to the hooks first, and if none takes it, passes it to the browser or the share
 * service.
 */
#include "common/utils/NavigateToUrlHelper.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/GUID.h"
#include "platform/application/Application.h"
#include "services/share/ShareHelper.h"
#include "services/share/ShareService.h"

void NavigateToUrlHelper::navigate(Text url)
{
    if (notifyAspect<"NavigateToUrlHelper.navigate">(url))
        return;
    // Without a share service, a share text is dropped, not opened as a link.
    if (!ShareHelper::isShareString(url))
        Application::the().openUrl(url, GUID::create());
    else if (auto service = ShareService::instance)
        service->share(ShareHelper::processShareString(url));
}
