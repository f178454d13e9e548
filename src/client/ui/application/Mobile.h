#pragma once

#include "runtime/Runtime.h"

class File;

// The folders in which the program keeps its files on a device, and the launch configuration.
class Mobile : public Object {
    CLASS()
public:
    static Ref<File> getCacheRootDirectory();
    static Ref<File> getBundledModulesDirectory();
    static Ref<File> getConfigurationDirectory(bool createIfNotExists = true);
    static Ref<File> findDocumentDir(Text directoryName, bool createIfNotExists = true);
    // Returns the folder for log files. On iOS, it is among the user's documents.
    static Ref<File> findLogDir(Text directoryName, bool createIfNotExists = true);
    // Deletes incomplete files that were left in the program's folders because a process was killed. The cache cleans
    // its own subfolders.
    static void removeUnfinishedFiles();

    // ---- Where earlier versions kept their configuration; null when it is not there ----
    static Text computeAppDataFolder();
    static Ref<File> findOldDocumentDir(Text directoryName);
    static Ref<File> getOldConfigurationFile();

    // Returns the values of the packaged configuration file. An enabled file in the user's documents overrides them,
    // but in production it can't change the server, the environment or the modules.
    static Ref<Record> getHostVarsObject();
    // Returns the values of the overriding file in the user's documents, or null if there is none.
    static Ref<Record> getHostVarsOverrideObject();
};
