#include "services/rater/AppRaterService.h"

#include "Brand.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SmartButton.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/GUID.h"
#include "common/utils/HostVarsManager.h"
#include "platform/application/Application.h"
#include "platform/extensions/Sharing.h"
#include "pm/ClientActivityPm.h"
#include "services/ClientActivity.h"
#include "services/IntervalConfigHelper.h"
#include "services/OutsideAddresses.h"
#include "services/rater/RateUsTask.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/lazy/LazyFeature.h"

constexpr auto kLastDisplay = "RateUsTask.lastDisplayDate", kRateClicked = "RateUsTask.rateClicked";

Ref<ITask> MobileAppRaterService::getRateUsTask() { return RateUsTask::getTask(); }

bool MobileAppRaterService::canShowReviewDialog() { return ReviewDialog::the().canShow(); }

void MobileAppRaterService::rateUs()
{
    if (notifyAspect<"MobileAppRaterService.rateUs">(this))
        return;
    auto platform = Platform::current;
    auto& system = Application::the();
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

// ---- RateUsTask ----

static bool hasRated() { return HostCookieManager::getAppCookie()->read(kRateClicked, false).toBoolean(); }

static Text schedule()
{
    return hasRated() ? "client.rateUsConfig.displayIntervalAfterRate" : "client.rateUsConfig.displayInterval";
}

Ref<RateUsTask> RateUsTask::getTask()
{
    bool isDue = HostVarsManager::getBoolean("showRateUs")
        || (!Platform::current->isCanvas() && !IntervalConfigHelper::isPlayerBelow("client.rateUsConfig.minLevel")
            && IntervalConfigHelper::isDue(schedule(), kLastDisplay));
    return isDue ? make<RateUsTask>() : nullptr;
}

void RateUsTask::executeImpl(Ref<ExecutionContext>)
{
    IntervalConfigHelper::noteDisplay(kLastDisplay);
    IntervalConfigHelper::advanceCookieIntervals(schedule());
    auto popup = make<RateUsPopup>();
    popup->getCompleteSignal()->addOnce({this, &RateUsTask::onAnswered, popup});
    popup->show();
}

void RateUsTask::onAnswered(Ref<RateUsPopup> popup)
{
    ClientActivityPm::staticLogClientActivity(
        make<ClientActivity>("RateUsTask")->logBoolean(popup->rateClicked())->logBoolean(hasRated()));
    if (popup->rateClicked()) {
        HostCookieManager::getAppCookie()->write(kRateClicked, true);
        // A store that doesn't open keeps nobody waiting.
        turn([] { AppRaterService::instance->rateUs(); });
    }
    dispatchComplete();
}

// ---- RateUsPopup ----

void RateUsPopup::showImpl() { initOnFeatureLoaded(LazyFeature::RateUsPopup, {this, &RateUsPopup::init}); }

void RateUsPopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.RateUsPopup");
    for (Text name : {"rateButton", "closeButton", "closeButton2"})
        if (auto button =
                ContainerUtils::fishSmartButton(popup, name, {this, &RateUsPopup::answer, name == "rateButton"}))
            _buttons.push_back(button);
    if (auto hand = popup->fishRaraClip("hand"))
        hand->setTouchable(false);
}

void RateUsPopup::answer(bool rates)
{
    _rateClicked = rates;
    closePopup();
}

void RateUsPopup::popupHidden()
{
    for (auto& button : std::exchange(_buttons, {}))
        button->destroy();
}
