#pragma once

#include "runtime/Runtime.h"

class File;

// Helps developers who work in the emulator on the scripts of the modules, which are features of the game.
class IModulesLocalDevEmulatorHelper : public Interface {
    INTERFACE()
    virtual void init(Text registeredPakUrl) = 0;
    // Returns whether developers want the scripts to run. A file next to the modules can disable them.
    virtual bool isEnabledByLocalDevShiber() = 0;
    // Starts to reload the modules each time their file changes. Does nothing unless the file is on this computer.
    virtual void startHotReloadManager() = 0;
};

class ModulesLocalDevEmulatorHelperImpl : public Object, public virtual IModulesLocalDevEmulatorHelper {
    CLASS()
public:
    // The path of a file that maps URLs to folders. URLs with the prefix "url.local.drive.prefix" are in the folder
    // "url.local.drive.path".
    static inline Text HacksFile;

    void init(Text registeredPakUrl) override;
    bool isEnabledByLocalDevShiber() override;
    void startHotReloadManager() override;

    // Returns whether the path is absolute, with or without the letter of a drive.
    static bool isLocalFile(Text name) { return name && (name.startsWith("/") || name.charAt(1) == ":"); }
    static Text readText(Text path, Text defaultValue = nullptr);

private:
    // Returns the path of the file on this computer to which the URL refers, or null if there is none.
    static Text localPathOf(Text name);

    Ref<File> _file;
};

// Reloads the modules within a second after their file has changed.
class LocalDevModuleHotReloadManager : public Object {
    CLASS()
public:
    explicit LocalDevModuleHotReloadManager(Ref<File> file);

    // Starts to watch the file of the modules. This ends when the application restarts.
    void start();

private:
    void check();
    void onReloadError(Text failure);

    Ref<File> _file;
    double _lastChangeTimeMs;
};
