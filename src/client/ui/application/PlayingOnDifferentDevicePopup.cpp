#include "ui/application/PlayingOnDifferentDevicePopup.h"

#include "ApplicationRestartHelper.h"
#include "Brand.h"
#include "OrvantaCommons.h"
#include "common/gui/GuiUtils.h"
#include "starpak/definition/starscript/SharedMap.h"
#include "ui/application/BrandHelper.h"
#include "ui/application/TandivoGameController.h"
#include "ui/lobby/BackToLobbyHelper.h"

void PlayingOnDifferentDevicePopup::showSharedInstance()
{
    if (_sharedInstance)
        return;
    auto popup = make<PlayingOnDifferentDevicePopup>();
    _sharedInstance = popup;
    ApplicationRestartHelper::onNextRestart([] { _sharedInstance = nullptr; });
    // Also leaves the room if the popup's art can't be loaded, because the game can't go on here.
    popup->getCompleteSignal()->addOnce(popup, &PlayingOnDifferentDevicePopup::onCompleted);
    popup->show();
}

void PlayingOnDifferentDevicePopup::closeSharedInstance()
{
    if (auto popup = std::exchange(_sharedInstance, nullptr))
        popup->closePopup();
}

void PlayingOnDifferentDevicePopup::showImpl()
{
    Function<void()> init{this, &PlayingOnDifferentDevicePopup::init};
    Text path = "gpu/${brand_or_core}/application/playing-on-different-device-popup.starpak";
    if (BrandHelper::hasBrandOrCoreFileVersion(path))
        initOnRaraPakInGpu(BrandHelper::replaceVelocityStringsInUrl(path), init);
    else // It was the login that failed: there is only what was installed with the application.
        initOnRaraPakInGpu(path.replace("${brand_or_core}", "core"), init, true, -1,
            OrvantaCommons::preFetched_raraPakAvailabilityHelper);
}

void PlayingOnDifferentDevicePopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.PlayingOnDifferentDevicePopup");
    popup->fishSmartButton("closeButton", {this, [this] { closePopup(); }});
}

void PlayingOnDifferentDevicePopup::onCompleted()
{
    if (_sharedInstance == this)
        popupHidden();
}

void PlayingOnDifferentDevicePopup::popupHidden()
{
    if (_sharedInstance == this)
        _sharedInstance = nullptr;
    // If the boot login has failed, there is no room to leave yet.
    if (!TandivoGameController::instance)
        return;
    if (Brand::Mirtaz->isActive())
        SharedMap::getValue("Mirtaz.spinError").to<Ref<Signal<>>>()->dispatch();
    else
        BackToLobbyHelper::goBackWithDefaultTask();
}
