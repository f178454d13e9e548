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
    // On iOS where the user can find them.
    static Ref<File> findLogDir(Text directoryName, bool createIfNotExists = true);
    // Removes the files that killed runs have left half written in the folders above. The cache cleans its own
    // subfolders.
    static void removeUnfinishedFiles();

    // ---- Where earlier versions kept their configuration; null when it is not there ----
    static Text computeAppDataFolder();
    static Ref<File> findOldDocumentDir(Text directoryName);
    static Ref<File> getOldConfigurationFile();

    // The values of the packaged file, and over them those of an enabled file in the user's documents. In production
    // that one can't choose the server, the environment or the modules.
    static Ref<Record> getHostVarsObject();
    // Null without such a file.
    static Ref<Record> getHostVarsOverrideObject();
};
