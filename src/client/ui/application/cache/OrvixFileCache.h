#pragma once

#include "common/gui/Destroyable.h"

class CrcRecord;
class File;
class FileCacheEntry;
class HashSet;

// The cache as the rest of the program sees it. A cache path is a URL without its protocol and query.
class IOrvixFileCache : public Interface {
    INTERFACE()
    virtual Text getCacheKeyFromUrl(Text url) = 0;
    // Null without an entry, here and below. Only this counts as a use of the file.
    virtual Ref<File> getFile(Text cachePath) = 0;
    virtual Text getFileCRC(Text cachePath) = 0;
    virtual Text getFileUncompressedCRC(Text cachePath) = 0;
    // In bytes; NaN when there is no such file.
    virtual double getFileLength(Text cachePath) = 0;
    // Where a file of that version belongs. A path or version that would lead out of the cache raises an Error.
    virtual Ref<File> buildCacheFile(Text cachePath, Text fileCRC) = 0;
    // For a file that lies there, or was installed with the application; one of another version goes. Answers its
    // cache path, or null when the file belongs to neither.
    virtual Text addFileToCache(Ref<File> file) = 0;
    virtual void deleteCache() = 0;
    virtual void deleteFile(Text cachePath) = 0;
    // Notes when the files were last used.
    virtual void flushLRU() = 0;
    // All files whose cache paths begin like that.
    virtual void deleteCacheDirectory(Text rootKey) = 0;
    virtual void print() = 0;
    virtual bool exists(Text cachePath) = 0;
    virtual void updateUncompressedCRC(Text cachePath, Text uncompressedCRC) = 0;
};

// Keeps the asset files on the device from run to run. A file's name carries its version, so that a newer one is
// another file: gpu/core/lobby.starpak is lobby-133790525.starpak. At every start those go that were not used for
// two weeks.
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

    // A file that asks the next launch to empty the cache.
    void createDeleteCacheRequestFile();
    bool isDeleteCacheRequestFileExist();
    void removeDeleteCacheRequestFile();

private:
    void start();
    void readCacheDirectory(Ref<File> directory, bool replaceFileOnDifferentCRC, bool printLog);
    Text registerFile(Ref<File> file, bool replaceFileOnDifferentCRC);
    // A file in the root itself is also known without the "/" before its name.
    Ref<FileCacheEntry> find(const Text& cachePath) const;
    Ref<FileCacheEntry> createEntry(Ref<File> file) const;
    Text getRelativePath(Ref<File> file) const;
    void readLastUses();
    void deleteLeastUsedFiles();
    Ref<File> deleteRequestFile() const;

    static inline Ref<OrvixFileCache> _instance;

    Ref<Map<Text, Ref<FileCacheEntry>>> _cacheEntries;
    // Of the files that are installed with the application.
    Ref<Map<Text, Ref<CrcRecord>>> _crcEntries;
    Ref<File> _root, _bundleRoot;
    bool initiated = false;
    Ref<HashSet> processedFileIds;
};
