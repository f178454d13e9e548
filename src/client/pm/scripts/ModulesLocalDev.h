#pragma once

#include "runtime/Runtime.h"

class File;

// What start-up does for a developer who works on the modules in the emulator.
class IModulesLocalDevEmulatorHelper : public Interface {
    INTERFACE()
    virtual void init(Text registeredPakUrl) = 0;
    // False when a file beside the modules' switches the scripts off.
    virtual bool isEnabledByLocalDevShiber() = 0;
    // Nothing unless the modules are a file of this computer.
    virtual void startHotReloadManager() = 0;
};

class ModulesLocalDevEmulatorHelperImpl : public Object, public virtual IModulesLocalDevEmulatorHelper {
    CLASS()
public:
    // Says which addresses ("url.local.drive.prefix") stand for which folder ("url.local.drive.path").
    static inline Text HacksFile;

    void init(Text registeredPakUrl) override;
    bool isEnabledByLocalDevShiber() override;
    void startHotReloadManager() override;

    // One that begins with a drive, or at the root.
    static bool isLocalFile(Text name) { return name && (name.startsWith("/") || name.charAt(1) == ":"); }
    static Text readText(Text path, Text defaultValue = nullptr);

private:
    // Null for an address that stands for none.
    static Text localPathOf(Text name);

    Ref<File> _file;
};

// Reloads the modules within a second after their file has changed.
class LocalDevModuleHotReloadManager : public Object {
    CLASS()
public:
    explicit LocalDevModuleHotReloadManager(Ref<File> file);

    // Until the application restarts.
    void start();

private:
    void check();
    void onReloadError(Text failure);

    Ref<File> _file;
    double _lastChangeTimeMs;
};
