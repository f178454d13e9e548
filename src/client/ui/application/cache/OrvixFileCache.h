#pragma once

#include "common/gui/Destroyable.h"

class CrcRecord;
class File;
class FileCacheEntry;
class HashSet;

// The file cache as the rest of the program sees it. A cache path is a URL without its protocol and query.
class IOrvixFileCache : public Interface {
    INTERFACE()
    virtual Text getCacheKeyFromUrl(Text url) = 0;
    // These three functions return the cached file and its checksums, or null if the cache doesn't have the file. Only
    // getFile() counts as a use of the file.
    virtual Ref<File> getFile(Text cachePath) = 0;
    virtual Text getFileCRC(Text cachePath) = 0;
    virtual Text getFileUncompressedCRC(Text cachePath) = 0;
    // Returns the size of the cached file in bytes, or NaN if there is no such file.
    virtual double getFileLength(Text cachePath) = 0;
    // Returns where a file of this version has to be stored. Throws an error if the path or the version would lead out
    // of the cache.
    virtual Ref<File> buildCacheFile(Text cachePath, Text fileCRC) = 0;
    // Registers a file that is in the cache's folder or was installed with the application. An older version of the
    // file is deleted. Returns the cache path, or null if the file is in neither place.
    virtual Text addFileToCache(Ref<File> file) = 0;
    virtual void deleteCache() = 0;
    virtual void deleteFile(Text cachePath) = 0;
    // Saves when each file was last used.
    virtual void flushLRU() = 0;
    // Deletes all files whose cache paths begin with rootKey.
    virtual void deleteCacheDirectory(Text rootKey) = 0;
    virtual void print() = 0;
    virtual bool exists(Text cachePath) = 0;
    virtual void updateUncompressedCRC(Text cachePath, Text uncompressedCRC) = 0;
};

// Keeps asset files on the device, so that they needn't be downloaded in each run. A file's name contains its version:
// gpu/core/lobby.starpak is stored as lobby-133790525.starpak. At each start, files that haven't been used for two
// weeks are deleted.
class OrvixFileCache : public Object, public virtual IOrvixFileCache, public virtual Destroyable {
    CLASS()
public:
    static constexpr const char* LRU_FILE = "LRU.json";
    static constexpr const char* CRC_FILE = "CRC.json";
    static constexpr const char* DELETE_CACHE_ON_NEXT_APP_LAUNCH = "delete_cache_on_next_app_launch.txt";

    static Ref<OrvixFileCache> init();
    PROPERTY static Ref<OrvixFileCache> instance() { return _instance; }
    static void destroySingleton();
    void destroy() override;

    Text getCacheKeyFromUrl(Text url) override;
    Ref<File> getFile(Text cachePath) override;
    Text getFileCRC(Text cachePath) override;
    Text getFileUncompressedCRC(Text cachePath) override;
    double getFileLength(Text cachePath) override;
    Ref<File> buildCacheFile(Text cachePath, Text fileCRC) override;
    Text addFileToCache(Ref<File> file) override;
    void deleteCache() override;
    void deleteFile(Text cachePath) override;
    void flushLRU() override;
    void deleteCacheDirectory(Text rootKey) override;
    void print() override;
    bool exists(Text cachePath) override;
    void updateUncompressedCRC(Text cachePath, Text uncompressedCRC) override;

    // These functions manage a marker file that asks the next launch to empty the cache.
    void createDeleteCacheRequestFile();
    bool isDeleteCacheRequestFileExist();
    void removeDeleteCacheRequestFile();

private:
    void start();
    void readCacheDirectory(Ref<File> directory, bool replaceFileOnDifferentCRC, bool printLog);
    Text registerFile(Ref<File> file, bool replaceFileOnDifferentCRC);
    // Finds the entry with this path. For a file in the root folder, the "/" before its name can be missing.
    Ref<FileCacheEntry> find(const Text& cachePath) const;
    Ref<FileCacheEntry> createEntry(Ref<File> file) const;
    Text getRelativePath(Ref<File> file) const;
    void readLastUses();
    void deleteLeastUsedFiles();
    Ref<File> deleteRequestFile() const;

    static inline Ref<OrvixFileCache> _instance;

    Ref<Map<Text, Ref<FileCacheEntry>>> _cacheEntries;
    // The checksums of the files that are installed with the application.
    Ref<Map<Text, Ref<CrcRecord>>> _crcEntries;
    Ref<File> _root, _bundleRoot;
    bool initiated = false;
    Ref<HashSet> processedFileIds;
};
