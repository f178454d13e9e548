#pragma once

class File;
class ITask;
class NoOpTask;

// Describes an asset file: which version the device should have, and which one it has.
class AssetDownloadData : public Object {
    CLASS()
public:
    // Stands for the version of a file whose URL doesn't contain one. This only happens in test environments (labs).
    static constexpr const char* kNoVersion = "00000";
    // Returns whether the version is a CRC-32, with which the file can be checked.
    static bool isCrc(const Text& version)
    {
        return !version.isNull() && version.length() > 1 && version != kNoVersion;
    }

    // The URL with which the file was requested.
    Text url;
    Text pathInCache;
    // Whether the server's list of files and their versions contains this file.
    bool isServerManagedFile = false;
    bool isDownloadNeeded = false;
    Text targetAssetVersion;
    // The version of the file in the cache. Null if the cache doesn't contain the file.
    Text clientVersion;
    // The length of the file in the cache, in bytes. NaN if the cache or the server's list of files doesn't contain the
    // file.
    double clientFileLength = NaN;
    Text assetUrl;
    // The place in the cache for the target version of the file.
    Ref<File> file;
};

class IAssetsHelper : public Interface {
    INTERFACE()
    virtual Ref<ITask> createDownloadToDiskIfNeeded(Text url) = 0;
    virtual Ref<AssetDownloadData> createAssetDownloadData(Text url) = 0;
};

class AssetsHelper : public Object {
    CLASS()
public:
    static inline Ref<IAssetsHelper> instance;
    // A task that does nothing. It is returned when there is nothing to download.
    PROPERTY static Ref<NoOpTask> NO_OP();
};
