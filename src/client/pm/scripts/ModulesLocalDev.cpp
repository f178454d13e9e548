#include "pm/scripts/ModulesLocalDev.h"

#include "common/utils/TimeoutHelper.h"
#include "data/app/ApplicationBootLogin.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "pm/scripts/ModulesReloadTask.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "ui/application/collection/PropertyBag.h"

static constinit Log logger(LocalDevModuleHotReloadManager::record);

Text ModulesLocalDevEmulatorHelperImpl::localPathOf(Text name)
{
    if (!name || isLocalFile(name))
        return name;
    auto hacks = make<PropertyBag>(make<File>(HacksFile ? HacksFile : R"(C:\kelvark\modules\hacks.json)"));
    Text prefix = hacks->getString("url.local.drive.prefix"), folder = hacks->getString("url.local.drive.path");
    if (prefix.isNull() || !isLocalFile(folder) || !name.startsWith(prefix.view()))
        return nullptr;
    Text rest = name.substring(prefix.length());
    return folder + (folder.startsWith("/") ? rest : rest.replace("/", "\\"));
}

Text ModulesLocalDevEmulatorHelperImpl::readText(Text path, Text defaultValue)
{
    auto file = make<File>(path);
    return file->exists() ? file->readText() : defaultValue;
}

void ModulesLocalDevEmulatorHelperImpl::init(Text registeredPakUrl)
{
    if (Text path = localPathOf(registeredPakUrl)) {
        _file = make<File>(path);
        RaraUtils::ModuleSourceFolder = readText(path + "_source.txt");
    }
}

bool ModulesLocalDevEmulatorHelperImpl::isEnabledByLocalDevShiber()
{
    Text path = localPathOf(ApplicationBootLoginResponse::Response->moduleLibrary->masterPakUrl);
    return !path || readText(path + "_enabled.txt", "true") == "true";
}

void ModulesLocalDevEmulatorHelperImpl::startHotReloadManager()
{
    if (_file)
        make<LocalDevModuleHotReloadManager>(_file)->start();
}

// ---- LocalDevModuleHotReloadManager ----

LocalDevModuleHotReloadManager::LocalDevModuleHotReloadManager(Ref<File> file)
    : _file(std::move(file)), _lastChangeTimeMs(_file->lastChangeTimeMs())
{
}

void LocalDevModuleHotReloadManager::start()
{
    TimeoutHelper::invokeLater({this, &LocalDevModuleHotReloadManager::check}, 1000);
}

void LocalDevModuleHotReloadManager::check()
{
    // The file can be missing for a moment while it is built.
    double time = _file->lastChangeTimeMs();
    if (time == _lastChangeTimeMs || std::isnan(time))
        return start();
    logger.info("Module file locally changed - reloading {0}", _file->nativePath());
    _lastChangeTimeMs = time;
    auto task = make<ModulesReloadTask>(_file->nativePath());
    task->getCompleteSignal()->addOnce(this, &LocalDevModuleHotReloadManager::start);
    task->getErrorSignal()->addOnce(this, &LocalDevModuleHotReloadManager::onReloadError);
    task->execute();
}

void LocalDevModuleHotReloadManager::onReloadError(Text failure)
{
    logger.error("The modules were not reloaded: {0}", failure);
    start();
}
