/*
 * Shows a clip from a package that can be loaded again while the popup is open. showImpl() loads
 * the package, init() sets up the popup and its keys once, and fill() creates the clip after each
 * load.
 */
#include "ui/utils/TheTesterPopup.h"

#include "GameSignals.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/DevModeKeyboardEventHelper.h"
#include "gpu/AvailabilityLevel.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "starpak/RaraPakLibrary.h"

constexpr auto kTesterPackage = "gpu/core/application/the-tester-popup.starpak";

void TheTesterPopup::showImpl() { initOnRaraPakInGpu(kTesterPackage, {this, &TheTesterPopup::init}); }

void TheTesterPopup::init()
{
    popup = GuiUtils::empty();
    _keys = make<DevModeKeyboardEventHelper>();
    for (int key : {'R', 'P'})
        _keys->register_(key, {this, &TheTesterPopup::reload});
    fill();
}

void TheTesterPopup::fill()
{
    // The popup may have started to close while the package was loading.
    if (isClosing())
        return;
    GuiUtils::removeAllAndSet(popup, GuiUtils::createClip("The_Tester_Popup"));
    popup->fishSmartButton("refreshButton", {this, &TheTesterPopup::reload});
    popup->fishSmartButton(
        "closeButton", {this, [this] { closePopup([] { RaraPakLibrary::unregisterLibrary(kTesterPackage); }); }});
}

void TheTesterPopup::reload()
{
    // A second request during a load is ignored, since it would unregister the package that is
    // being loaded.
    if (isClosing() || RaraPakAvailabilityTask::isInProgress(kTesterPackage))
        return;
    // The clip, the registered library and the cached pak go before the new load, which could
    // otherwise find the old content.
    popup->removeAll();
    RaraPakLibrary::unregisterLibrary(kTesterPackage);
    GameSignals::instance->deletePakFromCacheRequest->dispatch(kTesterPackage);
    auto loading = make<RaraPakAvailabilityTask>(kTesterPackage, AvailabilityLevel::GPU);
    loading->getCompleteSignal()->addOnce(this, &TheTesterPopup::fill);
    loading->execute();
}

void TheTesterPopup::popupHidden() { _keys = DestroyUtils::destroy(_keys); }
