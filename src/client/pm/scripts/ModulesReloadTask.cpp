#include "pm/scripts/ModulesReloadTask.h"

#include "OrvantaCommons.h"
#include "common/ApplicationExecution.h"
#include "common/utils/ColorKeys.h"
#include "common/utils/ListSearch.h"
#include "common/utils/ScriptingUtils.h"
#include "data/app/ApplicationBootLogin.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "pm/scripts/ModulesInitTask.h"
#include "pm/scripts/ModulesLocalDev.h"
#include "services/assets/AssetsHelper.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/starscript/clazz/SvmClass.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/cache/OrvixFileCache.h"

void ModulesReloadTask::executeImpl(Ref<ExecutionContext>)
{
    try {
        load();
    } catch (const std::exception& error) {
        return dispatchError("The modules can't be loaded from " + _url + ": " + Error::from(error).message());
    }
    _loader->execute();
}

void ModulesReloadTask::load()
{
    auto helper = OrvantaCommons::preFetched_raraPakAvailabilityHelper;
    if (!ModulesLocalDevEmulatorHelperImpl::isLocalFile(_url)) {
        helper = RaraPakAvailabilityTask::defaultHelper;
        // If the address contains no version, the cache would return the old file.
        auto file = AssetsHelper::instance->createAssetDownloadData(_url);
        if (!AssetDownloadData::isCrc(file->targetAssetVersion))
            OrvixFileCache::instance()->deleteFile(file->pathInCache);
    }
    _loader = helper->createPakBytesLoadTask("ModulesReload");
    _loader->setPakName(_url);
    _loader->getCompleteSignal()->addOnce(this, &ModulesReloadTask::onLoaded);
    _loader->getErrorSignal()->addOnce(this, &ModulesReloadTask::dispatchError);
}

void ModulesReloadTask::onLoaded()
{
    auto bytes = std::exchange(_loader, nullptr)->byteArray();
    if (ApplicationExecution::isTaskOutdated(this))
        return;
    try {
        auto newPak = RaraPak::readPak(bytes, PakReadLevel::Full);
        newPak->setName(_url);
        newPak->init();
        reload(newPak);
    } catch (const std::exception& error) {
        return dispatchError(Error::from(error).message());
    }
    NativeStageMessage::showNotification(
        "Reloaded '" + ApplicationBootLoginResponse::Response->moduleLibrary->name + "'", ColorKeys::purple, 1000);
    dispatchComplete();
}

// Returns the package with all modules or the packages of the single modules.
static std::vector<Ref<RaraPak>> runningPaks()
{
    std::vector<Ref<RaraPak>> paks;
    for (Text url : ModulesInitTask::LoadedPakUrls)
        if (auto pak = RaraPakLibrary::getLibrary(url))
            paks.push_back(pak);
    if (paks.empty())
        throw Error("No package of modules is running");
    return paks;
}

void ModulesReloadTask::reload(Ref<RaraPak> newPak)
{
    auto targets = runningPaks();
    auto classes = make<List<Ref<SvmClass>>>();
    for (auto& target : targets)
        classes->append(*listOf<SvmClass>(target->definitions()));

    for (auto running : classes)
        if (auto newer = newPak->getClassByFQDN(running->linkageName()))
            running->updateClassMembers(newer);

    int known = classes->size();
    for (auto newer : listOf<SvmClass>(newPak->definitions())) {
        if (firstIn(classes, [&](const SvmClass& running) { return running.linkageName() == newer->linkageName(); }))
            continue;
        classes->push(make<SvmClass>(newer->definitionId(), newer->packageName, newer->className,
            newer->classAbstraction, newer->superClassFqdn, newer->implementedClasses, newer->classMembers,
            newer->linkageName(), newer->sourceCodeVersion, targets.front()));
        targets.front()->registerNewClass(classes->last());
    }
    if (classes->size() > known)
        RaraPakLibrary::rebuildLinkageMap();

    // All classes must be up to date before the first listener is called.
    for (auto each : classes)
        each->clearCache();
    for (auto each : classes)
        each->onReloaded->dispatchEvent(make<Event>("reloaded"));
    for (auto each : classes)
        ScriptingUtils::notifyClassReload(each);
}
