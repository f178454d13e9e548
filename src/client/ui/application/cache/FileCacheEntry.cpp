/*
 * Sets up a cache entry whose last use is the present moment, so a file without a saved time
 * starts its 14 days now. `OrvixFileCache::readLastUses()` replaces this with the saved time.
 */
#include "ui/application/cache/FileCacheEntry.h"

#include "platform/clock/Clock.h"
#include "platform/files/File.h"
#include "ui/application/cache/ApplicationBundledAssets.h"
#include "ui/application/cache/CacheLists.h"
#include "ui/application/cache/OrvixFileCache.h"

FileCacheEntry::FileCacheEntry(Ref<File> file, Text cachePath, Text crc, Text uncompressedCRC)
    : file(file), cachePath(cachePath), crc(crc), uncompressedCRC(uncompressedCRC), lastReadTime(Clock::the().now())
{
}

bool FileCacheEntry::isBundledFile() const { return ApplicationBundledAssets::isBundledFile(file); }
