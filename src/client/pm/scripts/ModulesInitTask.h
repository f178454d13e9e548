#pragma once

#include "common/tasks/AbstractTask.h"

class ConfirmDialog;
class IModulesLocalDevEmulatorHelper;
class ModuleData;
class ModuleLibrary;
class TaskRace;

// Starts the modules, which are the features that can also be delivered as scripts. It decides whether they run as
// scripts or as the application's own code, and loads their packages. The task never fails: if something goes wrong,
// the player is told and can try again.
class ModulesInitTask : public AbstractTask {
    CLASS()
public:
    // ---- What the last start has decided ----
    // Why the modules don't run as scripts, or null if they do.
    static inline Text ScriptDisableReason;
    static bool isScriptMode() { return ScriptDisableReason.isNull(); }
    // The URL of the package that contains all modules. It may not have been loaded. Null if the modules don't run as
    // scripts.
    static inline Text RegisteredPakUrl;
    // URLs of the packages that have been loaded.
    static inline Ref<List<Text>> LoadedPakUrls;

    // Returns the path of a module that was installed with the application, or null if there is no such module.
    static Text findBundledModuleWithNameAndVersion(Ref<List<Ref<ModuleData>>> bundled, Text name, Text version);

    // Lets testers load the modules from the server again. The running script classes then use the new code.
    static void performReload();
    static inline Ref<ConfirmDialog> ModuleReloadDialog;

    void cancel() override;

protected:
    void executeImpl(Ref<ExecutionContext> context) override;

private:
    void start();
    Text checkDisableReason();
    void startNative();
    void loadScripts(Ref<ModuleLibrary> library);
    void addModules(Ref<List<Ref<ModuleData>>> modules);
    void addPak(Text url, bool isLocal);
    void onLoadComplete();
    void onLoadError(Text failure);
    // Starts the modules by dispatching the signal `mode`. Returns whether they have started without an error.
    bool runEntry(Ref<Signal<>> mode);
    void finish();
    void report(Text failure, bool isApplicative);

    static void onGetScriptById(Ref<ModuleLibrary> library);
    static void endReload(Text message);

    Ref<IModulesLocalDevEmulatorHelper> _emulatorHelper;
    Ref<TaskRace> _loading;
    int _loadsFailed = 0;
};
