#pragma once

class File;
class ITask;
class NoOpTask;

// What is known of an asset file: the version that the device shall have, and the one it has.
class AssetDownloadData : public Object {
    CLASS()
public:
    // Stands for the version of a file whose URL names none; only labs have such.
    static constexpr const char* kNoVersion = "00000";
    // Whether the version is the CRC-32 by which the file can be checked.
    static bool isCrc(const Text& version)
    {
        return !version.isNull() && version.length() > 1 && version != kNoVersion;
    }

    // As asked for.
    Text url;
    Text pathInCache;
    // Whether the server's deployment lists it.
    bool isServerManagedFile = false;
    bool isDownloadNeeded = false;
    Text targetAssetVersion;
    // Null when it is not cached.
    Text clientVersion;
    // In bytes; NaN when the cached file is not there, and for files that the deployment does not list.
    double clientFileLength = NaN;
    Text assetUrl;
    // Where the target version is cached.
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
    // For all who have nothing to download.
    PROPERTY static Ref<NoOpTask> NO_OP();
};
