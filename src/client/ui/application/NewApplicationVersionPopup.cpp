#include "ui/application/NewApplicationVersionPopup.h"

#include "Brand.h"
#include "OrvantaCommons.h"
#include "Platform.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/NavigateToUrlHelper.h"

NewApplicationVersionPopup::NewApplicationVersionPopup(bool isVersionSupported) : isVersionSupported(isVersionSupported)
{
    _shouldClosePopupOnCloseKey = isVersionSupported;
}

void NewApplicationVersionPopup::showImpl()
{
    bool isCommon = Brand::Orvanta->isActive() || Brand::PLM->isActive();
    Text folder = isCommon ? Text("core") : "brand/" + Brand::current->lowerCasedProgramName();
    initOnRaraPakInGpu("gpu/" + folder + "/application/new-application-version-popup.starpak",
        {this, &NewApplicationVersionPopup::init}, true, -1, OrvantaCommons::preFetched_raraPakAvailabilityHelper);
}

void NewApplicationVersionPopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.application.NewApplicationVersionPopup");
    popup->fish("upgradeButton")->addEventListener("click", &NewApplicationVersionPopup::upgrade);
    if (isVersionSupported)
        popup->fishSmartButton("closeButton", {this, [this] { closePopup(); }});
    else
        ContainerUtils::hideObject(popup, "closeButton");
}

Text NewApplicationVersionPopup::getStorePageUrl()
{
    auto platform = Platform::current;
    if (platform->isAndroid() || platform->isEmulator())
        return "https://play.google.com/store/apps/details?id=" + HostVarsManager::getPackageName();
    if (platform->isIOS())
        return "itms-apps://itunes.apple.com/app/id" + HostVarsManager::getAppleAppId();
    if (platform->isWindows())
        return "ms-windows-store://pdp/?PFN=" + HostVarsManager::getPackageName();
    return nullptr;
}

void NewApplicationVersionPopup::upgrade()
{
    if (Text url = getStorePageUrl())
        NavigateToUrlHelper::navigate(url);
}
