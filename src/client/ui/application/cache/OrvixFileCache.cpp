/*
 * Maps cache paths to files on disk and keeps that map in step with the cache folder. At the start
 * it scans the cache folder, then the installed assets, restores the times of last use and deletes
 * what has been unused for too long. New files enter through registerFile(), which compares
 * versions, and leave through deleteFile() or deleteCache(). The version is part of a cached
 * file's name, so the map can be rebuilt from the folder alone; installed files get theirs from
 * the CRC list. init() must come before all use of the instance.
 */
#include "ui/application/cache/OrvixFileCache.h"

#include "common/utils/AspectHooks.h"
#include "common/utils/HashSet.h"
#include "common/utils/UrlUtils.h"
#include "platform/clock/Clock.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "ui/application/FileNameUtils.h"
#include "ui/application/Mobile.h"
#include "ui/application/cache/ApplicationBundledAssets.h"
#include "ui/application/cache/CacheLists.h"
#include "ui/application/cache/FileCacheEntry.h"

static constinit Log logger(OrvixFileCache::record);

// Files that haven't been used for 14 days are deleted.
constexpr double kLongestUnusedMs = 1209600000;

// ---- The names of files ----------------------------------------------------------------------------------

// Inserts the version before the path's extension.
static Text versionedPath(const Text& cachePath, const Text& version)
{
    std::string path = cachePath.str();
    // Without a "/", rfind() returns npos, and adding 1 wraps it to 0, the start of the name.
    size_t name = path.rfind('/') + 1;
    size_t dot = path.rfind('.');
    // "gpu/lobby.starpak" with version 12 becomes "gpu/lobby-12.starpak". A dot in a folder's name
    // doesn't count: "a.b/readme" becomes "a.b/readme-12".
    return path.insert(dot == path.npos || dot < name ? path.size() : dot, "-" + version.str());
}

// Creates the entry of a file from its path, which contains the version. Returns null if there is no version.
static Ref<FileCacheEntry> entryOf(const Ref<File>& file, const Text& relativePath)
{
    // Reverses versionedPath(). "gpu/lobby-12_34.starpak" gives the cache path
    // "gpu/lobby.starpak", the checksum 12 and the unpacked checksum 34.
    std::string path = relativePath.str();
    size_t name = path.rfind('/') + 1;
    // Without a dot, npos is cut down to the length of the path, so the version reaches to the
    // end.
    size_t dot = std::min(path.rfind('.'), path.size());
    if (dot < name)
        dot = path.size();
    // The last dash before the extension starts the version, so "my-font-77.bin" becomes
    // "my-font.bin" with version 77.
    size_t dash = path.rfind('-', dot);
    if (dash == path.npos || dash < name)
        return nullptr;
    std::string version = path.substr(dash + 1, dot - dash - 1);
    path.erase(dash, dot - dash);
    // The cache paths of files in the root folder begin with "/".
    if (name == 0)
        path.insert(0, "/");
    size_t underscore = version.find('_');
    if (underscore == version.npos)
        return make<FileCacheEntry>(file, path, version, nullptr);
    return make<FileCacheEntry>(file, path, version.substr(0, underscore), version.substr(underscore + 1));
}

Text OrvixFileCache::getRelativePath(Ref<File> file) const
{
    if (ApplicationBundledAssets::isBundledFile(file))
        return ApplicationBundledAssets::getRelativePath(file);
    std::string path = file->nativePath().str();
    path.erase(0, _root->nativePath().view().size() + 1);
    // Cache paths use "/" on all platforms, so a native Windows path has to be converted before it
    // can serve as a key.
    std::replace(path.begin(), path.end(), '\\', '/');
    return path;
}

Text OrvixFileCache::getCacheKeyFromUrl(Text url) { return UrlUtils::removeHttpProtocolAndGetParams(url); }

Ref<File> OrvixFileCache::buildCacheFile(Text cachePath, Text fileCRC)
{
    // The cache path of a file in the root folder begins with "/".
    Text path = cachePath.startsWith("/") ? cachePath.substring(1) : cachePath;
    auto file = _root->resolve(path);
    // A path that names an existing folder gets no version, and the folder itself is returned.
    if (file->isDirectory())
        return file;
    // A separator would turn part of the version into a folder: "a.bin" with version "x/y" would
    // be stored as "a-x/y.bin".
    if (fileCRC.view().find_first_of("/\\") != std::string_view::npos)
        throw Error("\"" + fileCRC + "\" can't be the version of " + cachePath);
    return _root->resolve(versionedPath(path, fileCRC));
}

// ---- Start and end ---------------------------------------------------------------------------------------

Ref<OrvixFileCache> OrvixFileCache::init()
{
    if (_instance)
        throw Error("OrvixCache is already initialized");
    _instance = make<OrvixFileCache>();
    try {
        // The instance is set before start(), so code that runs during the start can already reach
        // it. If start() throws, it is cleared again and init() can be called once more.
        _instance->start();
    } catch (...) {
        _instance = nullptr;
        throw;
    }
    return _instance;
}

void OrvixFileCache::start()
{
    logger.info("Starting Cache Initialization");
    _root = Mobile::getCacheRootDirectory();
    _bundleRoot = ApplicationBundledAssets::getBundleRootDirectory();
    _cacheEntries = make<Map<Text, Ref<FileCacheEntry>>>();

    processedFileIds = make<HashSet>();
    // The cache folder is read before the installed assets. Those are read without replacement, so
    // a downloaded version wins over an installed one with a different checksum.
    if (_root->isDirectory())
        readCacheDirectory(_root, true, false);
    logger.info("Entering crc into crcEntries");
    // This must precede the scan of the installed assets, because createEntry() takes their
    // checksums from this map.
    _crcEntries = CacheCrcHelper::readCRC(_bundleRoot->resolve(CRC_FILE));
    for (auto [path, record] : _crcEntries)
        logger.info("crcEntry: path={0}, crc={1}, uncompressedCRC={2}", path, record->crc, record->uncompressedCRC);
    processedFileIds = make<HashSet>();
    // There may be a build without installed assets.
    if (_bundleRoot->isDirectory())
        readCacheDirectory(_bundleRoot, false, true);
    processedFileIds = nullptr;

    try {
        // Until this call, each entry's last use is the time of its creation. Writing the list or
        // looking for old files earlier would treat every file as just used.
        readLastUses();
        // From here on flushLRU() may write. Before this point it would overwrite the saved times
        // with those of the new entries.
        initiated = true;
        try {
            CacheLruHelper::flushLRU(_root->resolve(LRU_FILE), _cacheEntries->values(), false);
        } catch (const std::exception& error) {
            // If the disk is full, deleting old files is even more important.
            logger.error("Error Writing LRU file - {0}", Error::from(error).stackText());
        }
        deleteLeastUsedFiles();
        logger.info("Cache Initialization Completed");
        notifyAspect<"OrvixFileCache.init.after">();
    } catch (const std::exception& error) {
        logger.error("ERROR {0}", Error::from(error).stackText());
    }
}

void OrvixFileCache::destroySingleton()
{
    _instance->destroy();
    _instance = nullptr;
}

void OrvixFileCache::destroy()
{
    _cacheEntries = nullptr;
    _root = nullptr;
    processedFileIds = nullptr;
}

// A folder that can't be listed counts as empty, so the scan goes on with the others.
static Ref<List<Ref<File>>> filesIn(const Ref<File>& directory)
{
    try {
        return directory->list();
    } catch (const std::exception& error) {
        logger.error("This folder of the cache is skipped: {0}", error.what());
        return make<List<Ref<File>>>();
    }
}

void OrvixFileCache::readCacheDirectory(Ref<File> directory, bool replaceFileOnDifferentCRC, bool printLog)
{
    bool isBundled = ApplicationBundledAssets::isBundledFile(directory);
    Text fileId =
        FileNameUtils::removeSlashesFromEnd((isBundled ? directory->url() : directory->nativePath()).toLower());
    if (printLog)
        logger.info("readCacheDirectory: fileId={0}", fileId);
    // A folder whose id is already in the set has been read in this pass and isn't read twice.
    if (!processedFileIds->addIfAbsent(fileId))
        return;
    // Unfinished files are removed before the folder is listed, so that they don't get entries.
    // Installed folders are left untouched.
    if (!isBundled)
        directory->removeUnfinished();
    for (auto file : filesIn(directory)) {
        if (file->isDirectory()) {
            readCacheDirectory(file, replaceFileOnDifferentCRC, printLog);
            continue;
        }
        Text path = getRelativePath(file);
        if (printLog)
            logger.info("readCacheDirectory: file child path={0}", path);
        // The cache's own files have no version and aren't assets. The marker is recognised only
        // directly in the root, the two lists in any folder.
        bool isOwn = path.contains(LRU_FILE) || path.contains(CRC_FILE) || path == DELETE_CACHE_ON_NEXT_APP_LAUNCH;
        if (!isOwn)
            registerFile(file, replaceFileOnDifferentCRC);
    }
}

void OrvixFileCache::readLastUses()
{
    // Saved times of files that are gone are ignored.
    for (auto [path, time] : CacheLruHelper::readLRU(_root->resolve(LRU_FILE)))
        if (auto entry = _cacheEntries->get(path))
            entry->lastReadTime = time;
}

void OrvixFileCache::deleteLeastUsedFiles()
{
    logger.info("Deleting least used files in cache");
    double now = Clock::the().now();
    // The status lines below subtract the deletions from this list's size, so they need the list
    // as it was before deleteFile() changed the map.
    auto entries = _cacheEntries->values();
    int deleted = 0;
    double totalSize = 0, deletedSize = 0;
    for (auto entry : entries) {
        double size = entry->file->size();
        totalSize += size;
        double unused = now - entry->lastReadTime;
        // A file unused for exactly 1209600000 ms stays; one millisecond more and it goes.
        if (unused <= kLongestUnusedMs)
            continue;
        logger.info("Deleting least used file {0}, Time passed since last used: {1}", entry->cachePath, unused);
        deleteFile(entry->cachePath);
        ++deleted;
        deletedSize += size;
    }
    int totalMB = toInt32(totalSize / 1024 / 1024), deletedMB = toInt32(deletedSize / 1024 / 1024);
    auto status = [](int files, int megabytes) { return Text::of(files) + " files weighting " + megabytes + " MB"; };
    logger.info("Cache status before delete: {0}", status(entries->size(), totalMB));
    logger.info("Cache status after delete:  {0}", status(entries->size() - deleted, totalMB - deletedMB));
    logger.info("Deleted {0}", status(deleted, deletedMB));
}

// ---- The entries -------------------------------------------------------------------------------------------

Ref<FileCacheEntry> OrvixFileCache::createEntry(Ref<File> file) const
{
    if (!ApplicationBundledAssets::isBundledFile(file)) {
        // The added "/" keeps out neighbours with a similar name: with the root "/data/cache",
        // "/data/cache2/a-1.bin" is not inside.
        bool isInside = file->nativePath().startsWith((_root->nativePath() + "/").view());
        return isInside ? entryOf(file, getRelativePath(file)) : nullptr;
    }
    Text path = getRelativePath(file);
    auto record = _crcEntries->get(path);
    // An installed file that isn't in the CRC list has no known version and gets no entry.
    return record ? make<FileCacheEntry>(file, path, record->crc, record->uncompressedCRC) : nullptr;
}

Ref<FileCacheEntry> OrvixFileCache::find(const Text& cachePath) const
{
    auto entry = _cacheEntries->get(cachePath);
    // "readme.txt" is tried as it is and then as "/readme.txt". A path that contains a "/" is
    // looked up once.
    return entry || cachePath.contains("/") ? entry : _cacheEntries->get("/" + cachePath);
}

Text OrvixFileCache::addFileToCache(Ref<File> file) { return registerFile(file, true); }

Text OrvixFileCache::registerFile(Ref<File> file, bool replaceFileOnDifferentCRC)
{
    auto entry = createEntry(file);
    if (!entry) {
        Text path = ApplicationBundledAssets::isBundledFile(file) ? getRelativePath(file) : file->nativePath();
        logger.error("Can't find crc entry of file path={0}", path);
        return nullptr;
    }
    Text path = entry->cachePath;
    if (auto old = _cacheEntries->get(path)) {
        // With an equal checksum the old entry stays, along with its file and its time of last
        // use. The path is returned all the same, so the caller can't tell this from a new
        // registration.
        if (old->crc == entry->crc) {
            logger.info("Skipping file with same crc in cache: cachePath={0}, crc={1}, file={2}", path, entry->crc,
                file->nativePath());
            return path;
        }
        if (!replaceFileOnDifferentCRC) {
            logger.info(
                "Ignoring new cache file (different crc values and replaceOnDifferentCRC is false) - {0}", path);
            return path;
        }
        logger.info("Deleting old cache file (different crc values) - {0}", path);
        // This has to happen before the new entry is set. deleteFile() looks the path up in the
        // map and would otherwise delete the new file.
        deleteFile(path);
    }
    logger.info("Adding new file to cache: cachePath={0}, version={1}, file={2}", path, entry->crc, file->nativePath());
    _cacheEntries->set(path, entry);
    return path;
}

void OrvixFileCache::deleteFile(Text cachePath)
{
    auto entry = find(cachePath);
    if (!entry)
        return;
    Text path = entry->file->nativePath();
    logger.info("Deleting FileEntry - Cache. ServerPath: {0}, version: {1}, file: {2}", cachePath, entry->crc, path);
    try {
        // An installed file stays on disk and only its entry is removed, which makes room for a
        // downloaded version.
        if (entry->isBundledFile())
            logger.error("File is a bundled file, therefore we don't delete it: {0}", path);
        else if (entry->file->exists())
            entry->file->remove();
        else
            logger.error("File not found and was not deleted: {0}", path);
        // The entry's own path is used because the argument may lack the leading "/". If remove()
        // throws, this line is skipped and the entry remains with its file.
        _cacheEntries->remove(entry->cachePath);
    } catch (const std::exception& error) {
        logger.error("Could not delete cache file {0}  {1}", cachePath, Error::from(error).stackText());
    }
}

void OrvixFileCache::deleteCache()
{
    logger.info("Deleting content of {0}", _root->nativePath());
    try {
        // The list of last uses and the request marker are in this folder too and go with it.
        _root->remove();
    } catch (const Error&) {
        // Another file was written while the folder was being deleted.
        if (_root->exists())
            _root->remove();
    }
    // Reached only when the folder is gone. If the second attempt fails as well, the error goes to
    // the caller and the entries stay.
    _cacheEntries->clear();
    logger.info("Deleted All Cache entries");
}

void OrvixFileCache::deleteCacheDirectory(Text rootKey)
{
    rootKey = getCacheKeyFromUrl(rootKey);
    logger.info("Deleting Root Key {0}", rootKey);
    for (Text path : _cacheEntries->keys())
        if (path.startsWith(rootKey.view())) {
            logger.info("    Deleting Entry: {0}", path);
            deleteFile(path);
        }
}

void OrvixFileCache::updateUncompressedCRC(Text cachePath, Text uncompressedCRC)
{
    auto entry = find(cachePath);
    if (!entry)
        return;
    // The file is renamed, for example from "lobby-12.starpak" to "lobby-12_34.starpak", so that
    // entryOf() finds both checksums at the next start. The entry changes only after the move, so
    // a failed move leaves it pointing to the old name.
    auto file = buildCacheFile(cachePath, entry->crc + "_" + uncompressedCRC);
    entry->file->moveTo(file, true);
    entry->file = file;
    entry->uncompressedCRC = uncompressedCRC;
}

Ref<File> OrvixFileCache::getFile(Text cachePath)
{
    auto entry = find(cachePath);
    if (!entry)
        return nullptr;
    // The new time is only in memory until flushLRU() saves it.
    entry->lastReadTime = Clock::the().now();
    return entry->file;
}

Text OrvixFileCache::getFileCRC(Text cachePath)
{
    auto entry = find(cachePath);
    return entry ? entry->crc : Text();
}

Text OrvixFileCache::getFileUncompressedCRC(Text cachePath)
{
    auto entry = find(cachePath);
    return entry ? entry->uncompressedCRC : Text();
}

double OrvixFileCache::getFileLength(Text cachePath)
{
    auto entry = find(cachePath);
    // The disk is asked as well, because an entry can outlast its file.
    return entry && entry->file->exists() ? entry->file->size() : NaN;
}

// Tells whether there is an entry with a version; it doesn't look at the disk.
bool OrvixFileCache::exists(Text cachePath) { return !getFileCRC(cachePath).isNull(); }

void OrvixFileCache::flushLRU()
{
    // Unlike the write in start(), this one is asynchronous, so the caller doesn't wait for the
    // disk.
    if (initiated)
        CacheLruHelper::flushLRU(_root->resolve(LRU_FILE), _cacheEntries->values(), true);
}

void OrvixFileCache::print()
{
    Text text = "\nFile Cache:\n";
    for (auto [path, entry] : _cacheEntries)
        text += "   " + path + "=" + entry->file->nativePath() + "\n";
    logger.info("{0}", text);
}

// ---- The request to empty it ---------------------------------------------------------------------------------

Ref<File> OrvixFileCache::deleteRequestFile() const { return _root->resolve(DELETE_CACHE_ON_NEXT_APP_LAUNCH); }

// Only the presence of the file matters; its content is never read here.
void OrvixFileCache::createDeleteCacheRequestFile() { deleteRequestFile()->writeText("."); }
bool OrvixFileCache::isDeleteCacheRequestFileExist() { return deleteRequestFile()->exists(); }

void OrvixFileCache::removeDeleteCacheRequestFile()
{
    // Callers have to check for the marker first, as a missing one is an error here.
    if (!isDeleteCacheRequestFileExist())
        throw Error("There is no " + deleteRequestFile()->nativePath());
    deleteRequestFile()->remove();
}
