/*
 * Looks up the banner in wantsToStart(), starts to load it in executeImpl() and shows it from a
 * listener after the task has completed. wantsToStart() must run first, because it sets
 * `_content`, which the other methods read. The media of the package are disposed of when the
 * banner leaves the stage, or at once if it can't be shown.
 */
#include "ui/application/AppSplashScreenContentTask.h"

#include "common/gui/StageHelper.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "pm/DynamicAssetsPm.h"
#include "starpak/RaraPakLibrary.h"
#include "ui/application/ApplicationSplashScreen.h"

bool AppSplashScreenContentTask::wantsToStart(Ref<ExecutionContext>)
{
    _content = DynamicAssetsPm::instance->getDynamicAsset(DynamicAssetType::ApplicationLoader);
    return _content && _content->url;
}

void AppSplashScreenContentTask::executeImpl(Ref<ExecutionContext>)
{
    auto loading = make<RaraPakAvailabilityTask>(_content->url, AvailabilityLevel::GPU);
    loading->getCompleteSignal()->addOnce(this, &AppSplashScreenContentTask::onBannerLoaded);
    loading->execute();
    dispatchComplete();
}

void AppSplashScreenContentTask::onBannerLoaded()
{
    auto splash = ApplicationSplashScreen::instance;
    // The splash screen may be gone by the time the package is loaded.
    auto banner = splash ? _content->createRaraClip("ApplicationLoader") : nullptr;
    if (!banner) {
        disposeMedia();
        return;
    }
    splash->showBanner(banner);
    // A banner that isn't on the stage can't be removed from it, so the disposal would never be
    // triggered.
    if (banner->stage())
        StageHelper::onRemovedFromStage(banner, {this, &AppSplashScreenContentTask::disposeMedia});
    else
        disposeMedia();
}

void AppSplashScreenContentTask::disposeMedia() { RaraPakLibrary::disposeLibraryMedia(_content->url); }
