#pragma once

#include "runtime/Runtime.h"

// Knows which files belong to the deployment that the server gave this run, in which version, and where they are.
class FileVersionManager : public Object {
    CLASS()
public:
    // At every start; a restart drops it.
    static void init();
    PROPERTY static Ref<FileVersionManager> instance() { return _instance; }

    FileVersionManager();

    // False for all before the application login, and until the list of its files came.
    virtual bool hasFileVersion(Text path);
    // The file's CRC-32 as decimal text. An error for a path that is none of the deployment's.
    virtual Text getFileVersion(Text path);
    virtual Text getDownloadLink(Text relativePath, Text version);

    // A lab's own server, instead of the cloud.
    bool localFileMode;
    Text localFileBase;
    // With the last "/".
    Text cloudBaseUrl;

    void destroyByContext() { _instance = nullptr; }

private:
    static inline Ref<FileVersionManager> _instance;
};
