/*
 * Does nothing but complete if this version was launched before. Otherwise it runs a sequence that
 * upgrades from the last version, waits a frame and adds the bundled files to the cache. Once the
 * sequence is complete, onCompleted() stores the current version as the last launched one and
 * completes the task.
 */
#include "ui/application/FirstVersionLaunchTask.h"

#include "GameSignals.h"
#include "OrvixEnvironment.h"
#include "com/kelvark/CoreUtils.h"
#include "com/kelvark/JsonLogger.h"
#include "common/tasks/TaskSequence.h"
#include "common/utils/HostVarsManager.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "ui/application/ApplicationPmMobile.h"
#include "ui/application/MobileApplicationConfiguration.h"
#include "ui/application/MobileVersionUpgraderTask.h"
#include "ui/application/cache/ApplicationBundledAssets.h"
#include "ui/application/cache/OrvixFileCache.h"

static constinit Log logger(FirstVersionLaunchTask::record);

FirstVersionLaunchTask::FirstVersionLaunchTask(Ref<ApplicationPmMobile> applicationPm) : _applicationPm(applicationPm)
{
}

void FirstVersionLaunchTask::executeImpl(Ref<ExecutionContext>)
{
    _startTime = CoreUtils::getTimer2();
    if (!_applicationPm->isFirstLaunchForCurrentVersion()) {
        dispatchComplete();
        return;
    }
    Text version = HostVarsManager::getApplicationVersion(), lastVersion = _applicationPm->lastLaunchedVersion();
    logger.info("{0}", JsonLogger::formatEvent("New Installation Detected - version " + version));

    _steps = make<TaskSequence>("FirstVersionLaunchTask");
    // Without a last version, there is nothing to upgrade from.
    if (!lastVersion.isEmpty())
        _steps->appendTask(make<MobileVersionUpgraderTask>(lastVersion, version));
    // The next step handles all bundled files in a single call, so no frame can be drawn in
    // between.
    _steps->appendFrameDelay(1);
    _steps->appendMethod({this, &FirstVersionLaunchTask::addBundledAssetsToCache});
    _steps->forwardProgressTo(this);
    // Connected before execute(), so that the signal isn't missed even if the steps complete at
    // once.
    _steps->getCompleteSignal()->addOnce(this, &FirstVersionLaunchTask::onCompleted);
    _steps->execute();
}

void FirstVersionLaunchTask::addBundledAssetsToCache()
{
    // Returning early counts as success: the sequence goes on, and the version is stored as usual.
    if (OrvixEnvironment::current->isDesigners()) {
        logger.debug("### In designers, we don't copy application bundled assets ###");
        return;
    }
    GameSignals::instance->loadPhase->dispatch("Copy Bundled Assets");
    for (Text path : ApplicationBundledAssets::getAllBundledFiles()) {
        auto file = ApplicationBundledAssets::getBundleRootDirectory()->resolve(path);
        if (file->name() == OrvixFileCache::CRC_FILE)
            continue;
        logger.info("Adding bundled asset to cache: {0}", path);
        // Inside the loop, so that one file that fails doesn't keep the remaining ones out of the
        // cache or stop the sequence.
        try {
            OrvixFileCache::instance()->addFileToCache(file);
        } catch (const std::exception& error) {
            // The file is downloaded when it is needed.
            logger.error("Can't add {0} to the cache: {1}", path, Error::from(error).message());
        }
    }
}

void FirstVersionLaunchTask::onCompleted()
{
    _steps = nullptr;
    // Must wait until the steps are done. If the program ends during them, the old version is
    // still stored, and the next launch can tell from which version to upgrade.
    MobileApplicationConfiguration::instance()->setLastLaunchedVersion(HostVarsManager::getApplicationVersion());
    logger.info("{0}", JsonLogger::formatEvent("First Version Launch completed", CoreUtils::getTimer2() - _startTime));
    dispatchComplete();
}
