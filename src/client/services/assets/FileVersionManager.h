#pragma once

#include "runtime/Runtime.h"

// Knows the versions and download addresses of all files that the server currently offers (its deployment).
class FileVersionManager : public Object {
    CLASS()
public:
    // Creates the instance. Called at every start, because a restart removes the instance.
    static void init();
    PROPERTY static Ref<FileVersionManager> instance() { return _instance; }

    FileVersionManager();

    // Returns whether the server currently offers the file. Returns false for all files until the list of files has
    // arrived, after the application login.
    virtual bool hasFileVersion(Text path);
    // Returns the file's CRC-32 as decimal text. Throws an error if the server doesn't offer the file.
    virtual Text getFileVersion(Text path);
    virtual Text getDownloadLink(Text relativePath, Text version);

    // Whether the files come from the server of a test environment (a lab) instead of the cloud.
    bool localFileMode;
    Text localFileBase;
    // The beginning of the files' addresses in the cloud. Ends with a "/".
    Text cloudBaseUrl;

    void destroyByContext() { _instance = nullptr; }

private:
    static inline Ref<FileVersionManager> _instance;
};
