#pragma once

#include "common/tasks/AbstractTask.h"

class ConfirmDialog;
class IModulesLocalDevEmulatorHelper;
class ModuleData;
class ModuleLibrary;
class TaskRace;

// The step of start-up that decides whether the modules run as scripts or as they are built in, loads their packages,
// and has their entry run. It never fails: the player is told, and can try again.
class ModulesInitTask : public AbstractTask {
    CLASS()
public:
    // ---- What the last start has decided ----
    // Null while they run as scripts.
    static inline Text ScriptDisableReason;
    static bool isScriptMode() { return ScriptDisableReason.isNull(); }
    // Of the package with all modules, which may not have been loaded; null without scripts.
    static inline Text RegisteredPakUrl;
    // Of those that were.
    static inline Ref<List<Text>> LoadedPakUrls;

    // Its path; null when the application has none such.
    static Text findBundledModuleWithNameAndVersion(Ref<List<Ref<ModuleData>>> bundled, Text name, Text version);

    // For testers: asks the server for the library again, and gives the running classes its code.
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
    // Answers whether it ran without an error.
    bool runEntry(Ref<Signal<>> mode);
    void finish();
    void report(Text failure, bool isApplicative);

    static void onGetScriptById(Ref<ModuleLibrary> library);
    static void endReload(Text message);

    Ref<IModulesLocalDevEmulatorHelper> _emulatorHelper;
    Ref<TaskRace> _loading;
    int _loadsFailed = 0;
};
