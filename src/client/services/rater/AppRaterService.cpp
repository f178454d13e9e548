/*
 * Connects the rating feature to the platform: the decision to ask is left to RateUsTask, while
 * rateUs opens the page on which the player can rate. RateUsTask calls rateUs after the player has
 * agreed.
 */
#include "services/rater/AppRaterService.h"

#include "Brand.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/tasks/ITask.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/GUID.h"
#include "platform/application/Application.h"
#include "platform/extensions/Sharing.h"
#include "services/OutsideAddresses.h"
#include "services/rater/RateUsTask.h"

Ref<ITask> MobileAppRaterService::getRateUsTask() { return RateUsTask::getTask(); }

bool MobileAppRaterService::canShowReviewDialog() { return ReviewDialog::the().canShow(); }

void MobileAppRaterService::rateUs()
{
    if (notifyAspect<"MobileAppRaterService.rateUs">(this))
        return;
    auto platform = Platform::current;
    auto& system = Application::the();
    // The first matching platform wins. Windows needs a particular active brand and an emulator
    // needs lab mode; without these, as on platforms not listed, nothing opens.
    if (platform->isAndroid())
        system.openUrl(OutsideAddresses::googlePlayPage());
    else if (platform->isIOS())
        system.openUrl(OutsideAddresses::appStorePage());
    else if (platform->isWindows() && Brand::Harvale->isActive())
        system.openUrl(
            Text("ms-windows-store://pdp/?PRODUCTID=") + OutsideAddresses::kWindowsStoreProduct, GUID::create());
    else if (platform->isEmulator() && OrvixEnvironment::current->isLabMode())
        system.openUrl(OutsideAddresses::kMakersSite);
}
