#include "pm/scripts/ModulesInitTask.h"

#include "ApplicationRestartHelper.h"
#include "GameSignals.h"
#include "OrvantaCommons.h"
#include "OrvixEnvironment.h"
#include "Platform.h"
#include "common/gui/dev/DebugMessagePopup.h"
#include "common/tasks/TaskRace.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ColorKeys.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/ListSearch.h"
#include "data/app/ApplicationBootLogin.h"
#include "gpu/RaraPakAvailabilityTask.h"
#include "platform/log/Log.h"
#include "pm/scripts/ModulesLocalDev.h"
#include "pm/scripts/ModulesReloadTask.h"
#include "rpc/OrvixRPC.h"
#include "rpc/dynamicObjects/DynamicValues.h"
#include "starpak/definition/starscript/RaraUtils.h"
#include "starpak/utils/NativeStageMessage.h"
#include "ui/application/ErrorPopup.h"
#include "ui/common/ConfirmDialog.h"

static constinit Log logger(ModulesInitTask::record);

// How often loading is tried before the application restarts.
constexpr int kLoads = 3;

static bool isLocalDev() { return OrvixEnvironment::current == OrvixEnvironment::LocalDev; }

static Ref<ModuleLibrary> currentLibrary()
{
    return ApplicationBootLoginResponse::Response ? ApplicationBootLoginResponse::Response->moduleLibrary : nullptr;
}

static bool pathStartsWith(std::initializer_list<const char*> words)
{
    Text path = HostVarsManager::getString("modules.path", "");
    return std::ranges::any_of(words, [&](auto* word) { return path.startsWith(word); });
}

// Returns null if the launch values don't contain a local file.
static Text localPath()
{
    return pathStartsWith({"server", "s "}) ? Text() : HostVarsManager::getString("modules.path");
}

// Returns whether the server has chosen a file on this device. Only developers may use such files, because nobody has
// checked their code.
static bool isDevelopersFile(const Text& url)
{
    return isLocalDev() && ModulesLocalDevEmulatorHelperImpl::isLocalFile(url);
}

// Returns the reason for loading a single package with all modules, or null if each module has its own package.
static Text masterReason(const ModuleLibrary& library)
{
    if (!isLocalDev())
        return library.modules && !library.modules->isEmpty() ? Text()
                                                              : "No Modules defined in library - going with master";
    if (!pathStartsWith({"server"}))
        return "Local Dev";
    logger.info("Local dev will not load master pak");
    return nullptr;
}

// ---- The decision ----

void ModulesInitTask::executeImpl(Ref<ExecutionContext>) { start(); }

void ModulesInitTask::start()
{
    if (isLocalDev() && Platform::current->isEmulator())
        _emulatorHelper = make<ModulesLocalDevEmulatorHelperImpl>();
    LoadedPakUrls = make<List<Text>>();
    ScriptDisableReason = checkDisableReason();
    if (!isScriptMode())
        return startNative();

    try {
        loadScripts(currentLibrary());
    } catch (const std::exception& error) {
        return onLoadError(Error::from(error).message());
    }
    _loading->getErrorSignal()->addOnce(this, &ModulesInitTask::onLoadError);
    _loading->getCompleteSignal()->addOnce(this, &ModulesInitTask::onLoadComplete);
    if (!notifyAspect<"ModulesInitTask.executeImpl">(this, _loading))
        _loading->execute();
}

Text ModulesInitTask::checkDisableReason()
{
    if (auto replaced = notifyAspect<"ModulesInitTask.checkDisableReason", Text>(this))
        return *replaced;
    if (!currentLibrary())
        return "Server response was null";
    if (pathStartsWith({"native", "0", "_"}))
        return "Host Vars";
    if (_emulatorHelper && !_emulatorHelper->isEnabledByLocalDevShiber())
        return "Local dev status file";
    return nullptr;
}

void ModulesInitTask::startNative()
{
    RegisteredPakUrl = nullptr;
    logger.info("@@! Script Modules Are DISABLED, reason: {0}. sending native load signal", ScriptDisableReason);
    GameSignals::instance->loadPhase->dispatch("Modules Disabled - " + ScriptDisableReason);
    NativeStageMessage::showNotification("Scripted Modules DISABLED - " + ScriptDisableReason, ColorKeys::red, 3000);
    if (runEntry(OrvantaCommons::moduleNativeMode()))
        finish();
}

// ---- The packages ----

void ModulesInitTask::loadScripts(Ref<ModuleLibrary> library)
{
    Text title = "=== Scripted Modules - '" + library->name + "'";
    logger.info("@@! Script Modules are enabled, loading");
    logger.info("{0}", title);
    NativeStageMessage::showNotification(title, ColorKeys::purple, 1000);
    GameSignals::instance->loadPhase->dispatch("Loading Modules");

    Text path = localPath();
    RegisteredPakUrl = path.isNull() ? library->masterPakUrl : path;
    if (_emulatorHelper)
        _emulatorHelper->init(RegisteredPakUrl);

    _loading = make<TaskRace>("Modules");
    if (Text reason = masterReason(*library)) {
        logger.info("Loading modules master pak, reason: {0}; URL: {1}", reason, RegisteredPakUrl);
        addPak(RegisteredPakUrl, path ? !path.contains("://") : isDevelopersFile(RegisteredPakUrl));
    } else {
        addModules(library->modules);
    }
}

void ModulesInitTask::addModules(Ref<List<Ref<ModuleData>>> modules)
{
    logger.debug("Module Library contains {0} modules", modules ? modules->size() : 0);
    auto bundled = make<List<Ref<ModuleData>>>();
    if (!Platform::current->isCanvas())
        bundled =
            listOf<ModuleData>(RaraUtils::createInstance("com.orvanta.client.ui.application.ApplicationBundledModules")
                    ->callReflected("getBundledModules", {}));
    logger.info("Found {0} bundled modules", bundled->size());

    for (auto& module : presentIn(modules)) {
        if (Text path = findBundledModuleWithNameAndVersion(bundled, module->name, module->version)) {
            logger.info("Module '{0}' will be loaded from local file: {1}", module->name, path);
            addPak(path, true);
        } else {
            logger.info("Module '{0}' will be loaded from URL: {1} - server's version is: {2}", module->name,
                module->pakUrl, module->version);
            addPak(module->pakUrl, false);
        }
    }
}

Text ModulesInitTask::findBundledModuleWithNameAndVersion(Ref<List<Ref<ModuleData>>> bundled, Text name, Text version)
{
    auto found = firstIn(bundled, [&](auto& module) { return module.name == name && module.version == version; });
    return found ? found->pakUrl : Text();
}

// Outside of labs, packages are only downloaded through https and must match the CRC in their address.
void ModulesInitTask::addPak(Text url, bool isLocal)
{
    if (!url)
        throw Error("The module library contains no package");
    LoadedPakUrls->push(url);
    _loading->appendTask(make<RaraPakAvailabilityTask>(
        url, AvailabilityLevel::GPU, isLocal ? OrvantaCommons::preFetched_raraPakAvailabilityHelper : nullptr));
}

void ModulesInitTask::cancel()
{
    if (auto loading = std::exchange(_loading, nullptr))
        loading->destroy();
}

// ---- The entry ----

void ModulesInitTask::onLoadComplete()
{
    _loading = nullptr;
    if (notifyAspect<"ModulesInitTask.onLoadComplete">(this))
        return;
    logger.info("Script Module PAKs loaded, sending load signal");
    GameSignals::instance->loadPhase->dispatch("Starting Modules");
    if (!runEntry(OrvantaCommons::moduleScriptMode()))
        return;
    if (_emulatorHelper) {
        logger.info("Starting Local-Dev Hot Reload Manager");
        _emulatorHelper->startHotReloadManager();
    }
    finish();
}

bool ModulesInitTask::runEntry(Ref<Signal<>> mode)
{
    try {
        mode->dispatch();
        return true;
    } catch (const std::exception& caught) {
        Error error = Error::from(caught);
        report(error.message() + "\n" + error.stackText(), true);
        return false;
    }
}

void ModulesInitTask::finish()
{
    if (!notifyAspect<"ModulesInitTask.onLoadComplete.after">(this))
        dispatchComplete();
}

// ---- Failures ----

void ModulesInitTask::onLoadError(Text failure)
{
    _loading = nullptr;
    GameSignals::instance->loadPhase->dispatch("Modules Load failed - " + failure);
    report(failure, false);
}

void ModulesInitTask::report(Text failure, bool isApplicative)
{
    logger.error("Error initializing modules (applicative={0}) - {1}", isApplicative, failure);
    Function<void()> retry{this, &ModulesInitTask::start};
    // If the modules have already started, they can't start a second time without a restart. The same is done if the
    // packages can't be loaded, because the server can then offer others.
    if (isApplicative || ++_loadsFailed >= kLoads)
        retry = [] { ApplicationRestartHelper::requestRestartOnNativeThread("modules_failed"); };
    ErrorPopup::whenFree({this, [=] { ErrorPopup::showOnAppLoginError(failure, true, retry); }});
    if (!isApplicative || OrvixEnvironment::isProduction())
        return;
    bool isDesigners = OrvixEnvironment::current == OrvixEnvironment::Designers;
    DebugMessagePopup::showSmallPopup(Text("'Modules Main' Failed.\n")
        + (isDesigners ? "=== Did you Download And Deploy? ===\n" : "") + "Close this dialog to view full error");
    DebugMessagePopup::showBigPopup(failure);
}

// ---- The tester's reload ----

void ModulesInitTask::performReload()
{
    if (notifyAspect<"ModulesChooserPopup.performReload">())
        return;
    if (!isScriptMode())
        return ConfirmDialog::showOkDialog("No Scripted Modules - " + ScriptDisableReason);

    ModuleReloadDialog = make<ConfirmDialog>("Loading Modules...", make<List<Ref<DialogButton>>>());
    ModuleReloadDialog->show();
    make<OrvixRPC>("scriptPakFacade", "getModuleLibraryById", make<GenericData>()->add("id", currentLibrary()->id))
        ->addCallback([](Value answer) { onGetScriptById(answer.as<ModuleLibrary>()); })
        ->onError([](Ref<OrvixRPCError> error) {
            endReload("Reload failed - " + error->errorMessage);
            return true;
        })
        ->call();
}

void ModulesInitTask::onGetScriptById(Ref<ModuleLibrary> library)
{
    if (notifyAspect<"ModulesChooserPopup.onGetScriptById">(library))
        return;
    if (!library)
        return endReload("Reload failed - the server knows no such library");
    if (Text url = library->masterPakUrl; ModulesLocalDevEmulatorHelperImpl::isLocalFile(url) && !isDevelopersFile(url))
        return endReload("Reload failed - the server names a file of this device: " + url);
    ApplicationBootLoginResponse::Response->moduleLibrary = library;
    auto task = make<ModulesReloadTask>(library->masterPakUrl);
    task->getCompleteSignal()->addOnce(task, [name = library->name] { endReload("Reloaded '" + name + "'"); });
    task->getErrorSignal()->addOnce([](Text failure) { endReload("Reload failed - " + failure); });
    if (!notifyAspect<"ModulesChooserPopup.onGetScriptById.after">(library, task))
        task->execute();
}

void ModulesInitTask::endReload(Text message)
{
    if (auto dialog = std::exchange(ModuleReloadDialog, nullptr))
        dialog->popupCloseRequest();
    ConfirmDialog::showOkDialog(message);
}
