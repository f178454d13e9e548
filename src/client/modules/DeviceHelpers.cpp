/*
 * Ties small device features to the game's signals and timer. The static entry points mostly just
 * subscribe handlers; the work follows when a signal fires, such as reporting a memory alert,
 * measuring the start or saving a splash screen. What must last between these calls is kept in
 * static members and in the cookie store. The list of packages to download ahead is different: it
 * is filled directly when a caller passes it in.
 */
#include "modules/DeviceHelpers.h"

#include "ApplicationRestartHelper.h"
#include "GameSignals.h"
#include "Platform.h"
#include "com/kelvark/CoreUtils.h"
#include "common/persistent/HostCookieManager.h"
#include "common/utils/ListSearch.h"
#include "common/utils/ScriptingUtils.h"
#include "data/app/ApplicationLoginResponse.h"
#include "data/app/ApplicationLoginResponse2.h"
#include "data/app/AssetPatch.h"
#include "gpu/GpuMemoryEstimationManager.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "modules/ModuleClasses.h"
#include "platform/files/Directories.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "pm/ClientActivityPm.h"
#include "pm/DynamicAssetsPm.h"
#include "pm/RedshiftEventPm.h"
#include "starpak/utils/RaraClipSharedSignal.h"
#include "starpak/vibration/VibrationService.h"
#include "ui/GameTimer.h"
#include "ui/application/ApplicationPm.h"
#include "ui/application/ApplicationSplashScreen.h"
#include "ui/application/cache/OrvixFileCache.h"
#include "ui/application/loaders/RaraPakByteLoadTask_MobileCache.h"
#include "ui/modmenu/TesterPopups.h"

void GpuLimitExceededListener::install()
{
    active = Platform::current->isAndroidOrIos();
    // Takes the time of the latest alert as the baseline, so that only an alert shown after this
    // point counts as new.
    _lastAlertSeen = GpuMemoryEstimationManager::lastAlertDisplayTime;
    if (active)
        GameTimer::instance()->application()->add(&GpuLimitExceededListener::check);
}

void GpuLimitExceededListener::check()
{
    if (GpuMemoryEstimationManager::lastAlertDisplayTime == _lastAlertSeen)
        return;
    // Unsubscribing first ends the checks, so one alert leads to one report.
    GameTimer::instance()->application()->remove(&GpuLimitExceededListener::check);
    ClientActivityPm::staticLogClientError(
        "#GPU_LIMIT_EXCEEDED#_" + GpuMemoryEstimationManager::getMemoryStatusMessage());
}

void AppStartTime::init()
{
    // The first launch counts from the start of the process, a restart from this call. If a
    // restart calls init() at 60000 and the game is visible at 64500, the duration is 4500 ms,
    // which setOnNumber10() stores as 4.5.
    _began = ApplicationRestartHelper::isFirstLaunch ? 0 : CoreUtils::getTimer2();
    _durationMs = NaN;
    GameSignals::instance->gameBecameVisible->addOnce([] { _durationMs = CoreUtils::getTimer2() - _began; });
}

void AppStartTime::setOnNumber10(Ref<RedshiftEvent> event) { event->number10 = _durationMs / 1000; }

void HapticHelper::install() { RaraClipSharedSignal::getSignal("Haptic")->add(&HapticHelper::playHaptic); }

void HapticHelper::playHaptic() { VibrationService::instance()->vibrateOnce(20); }

void DynamicApplicationSplashScreen::install()
{
    GameSignals::instance->gameBecameVisible->addOnce(&DynamicApplicationSplashScreen::update);
}

// Writes only the values that have changed. Passing null for both replaces an earlier override.
static void keepSplash(Value path, Value date)
{
    auto store = HostCookieManager::getAppCookie();
    if (store->read(ApplicationSplashScreen::OVERRIDE_COOKIE_FILE) != path)
        store->write(ApplicationSplashScreen::OVERRIDE_COOKIE_FILE, path);
    if (store->read(ApplicationSplashScreen::OVERRIDE_COOKIE_DATE) != date)
        store->write(ApplicationSplashScreen::OVERRIDE_COOKIE_DATE, date);
}

void DynamicApplicationSplashScreen::update()
{
    auto splash = DynamicAssetsPm::instance->getDynamicAssetByProgramName("ApplicationSplashScreen");
    if (!splash || !splash->url)
        return keepSplash(nullptr, nullptr);
    auto download = make<RaraPakAvailabilityTask>(splash->url, AvailabilityLevel::Disk);
    auto keep = [splash] {
        auto cache = OrvixFileCache::instance();
        // The cache is searched by the address that getDownloadUrl() returns, not by the asset's
        // own URL. If it has no such file, the override saved earlier stays.
        Text url = RaraPakByteLoadTask_MobileCache::getDownloadUrl(splash->url);
        // If the package was compressed, the cache has renamed the downloaded file.
        if (auto file = cache->getFile(cache->getCacheKeyFromUrl(url)))
            keepSplash(file->nativePath(), splash->startsOn);
    };
    // Subscribed before execute(), so that a download which completes at once is noticed too.
    download->getCompleteSignal()->addOnce(splash, keep);
    download->execute();
}

void ModulesDownloadAhead::addToList(Ref<ListBase> urls)
{
    // Skips missing URLs and those already in the list, so two banks that share a popup package
    // add it once.
    auto add = [&](const Value& url) {
        if (url.to<Text>() && !valuesIn(urls)->contains(url))
            urls->setValueAt(urls->size(), url);
    };
    for (auto& bank : presentIn(ApplicationPm::instance->applicationLoginResponse()->piggyBanks))
        add(bank->popupPakUrl);
    for (auto challenge : valuesIn(ModuleClasses::getOfInstance("ChallengePm", "systemChallenges")))
        add(challenge.toObject()->getReflectedProperty("popupsPakUrl"));
}

void AssetPatchManager::init()
{
    GameSignals::instance->applicationLoginResponseArrived->add(&AssetPatchManager::apply);
    GameSignals::instance->gameBecameVisible->addOnce([] {
        // Removing the value while reading it makes the request count once; scripts must set it
        // again for another run.
        bool isAskedFor = ScriptingUtils::sharedHashMap()->remove(kShowList).toBoolean();
        if (isAskedFor && ApplicationPm::isDevModeOrTestPlayer())
            make<AssetPatchListPopup>()->show();
    });
}

void AssetPatchManager::apply(Ref<ApplicationLoginResponse> response)
{
    // ModuleAppendices puts this record into the appendix while the login response is parsed.
    // Without it, nothing is patched.
    auto more = response->getAppendixValue("ApplicationLoginResponse2").as<ApplicationLoginResponse2>();
    auto versions = response->applicationDeployment ? response->applicationDeployment->assetsVersions() : nullptr;
    if (!more || !versions || !ApplicationPm::isDevModeOrTestPlayer())
        return;
    auto offered = listOf<AssetPatch>(more->patches);
    // The chosen patches are applied in the order of their ids. If two contain the same path, the
    // later one replaces the checksum set by the earlier one. Ids that the server doesn't offer
    // are skipped.
    for (Text id : AssetPatch::readSelectedPatchIds()) {
        auto patch = firstIn(offered, [&](const AssetPatch& each) { return each.id == id; });
        if (!patch)
            continue;
        Log(record).info("Applying the asset patch {0}: {1}", id, patch->description);
        for (auto& file : presentIn(patch->files))
            if (file->path && File::staysInside(file->path))
                versions->set(file->path, file->crc32);
    }
}
