/*
 * Keeps copies of earlier log files and packs logs into an archive for sending. Below the log
 * folder, "backups" holds the copies, named after the time of copying, and "zips" holds the
 * archives. Listing, sorting and removing old copies all rely on these names.
 */
#include "services/application/logger/LogFilesManager.h"

#include "ApplicationRestartHelper.h"
#include "common/utils/DateFormatUtils.h"
#include "common/utils/GUID.h"
#include "common/utils/HostVarsManager.h"
#include "platform/clock/Clock.h"
#include "platform/files/File.h"
#include "platform/log/Log.h"
#include "platform/zip/Zip.h"
#include "ui/application/Mobile.h"

static constinit Log logger(LogFilesManager::record);

constexpr int kBackupsKept = 5;

static Ref<File> logs() { return Mobile::findLogDir("logs"); }
static Ref<File> backupFolder() { return logs()->resolve("backups"); }
static Ref<File> zipFolder() { return logs()->resolve("zips"); }

// Returns the old log files, the latest one first. Their names contain the time at which they were created.
static Ref<List<Ref<File>>> backups()
{
    auto files = backupFolder()->exists() ? backupFolder()->list() : make<List<Ref<File>>>();
    // The names are compared as text. This matches the order in time as long as the numbers have
    // equally many digits.
    files->sort([](auto& a, auto& b) { return b->name() < a->name(); });
    return files;
}

void LogFilesManager::backupPrevFile()
{
    // The log file stays the same after a restart of the game.
    if (!ApplicationRestartHelper::isFirstLaunch)
        return;
    // An error is only logged, so a failed backup does not stop the caller.
    try {
        auto previous = logs()->resolve(HostVarsManager::getPrevLogFile());
        if (!previous->exists())
            return;
        // Makes room for the new copy. With a limit of 5, the slice starts at index 4: the four
        // latest copies stay, and the new one is the fifth.
        for (auto old : backups()->slice(kBackupsKept - 1))
            old->remove();
        // The name must begin with a plain whole number, because listLogs() reads the time back
        // from it.
        previous->copyLater(backupFolder()->resolve(Text::of(std::floor(Clock::the().now())) + ".txt"), true);
    } catch (const Error& error) {
        logger.warn("Could not keep the log of the previous run: {0}", error.message());
    }
}

Ref<List<Ref<LogFile>>> LogFilesManager::listLogs()
{
    auto all = make<List<Ref<LogFile>>>();
    // Added without checking that the file exists, since zipLogs() leaves out missing files.
    all->push(make<LogFile>(logs()->resolve(HostVarsManager::getLogFile()), "This run"));
    if (auto previous = logs()->resolve(HostVarsManager::getPrevLogFile()); previous->exists())
        all->push(make<LogFile>(previous, "Previous run"));
    for (auto file : backups())
        all->push(
            make<LogFile>(file, "Before " + DateFormatUtils::formatDateAndTime(leadingNumber(file->name().view()))));
    return all;
}

// Packs all the logs in the list and ignores their selected flag, so the caller must pass only the
// wanted ones. The report is included even if the list is empty.
Ref<File> LogFilesManager::zipLogs(Ref<List<Ref<LogFile>>> logFiles, Text reporterName, Text comment)
{
    auto contents = make<Map<Text, Ref<Bytes>>>();
    contents->set("report.txt", make<Bytes>(("Reporter: " + reporterName + "\nComments: " + comment + "\n").view()));
    for (auto log : logFiles)
        if (log->file->exists())
            contents->set(log->file->name(), log->file->read());
    // The GUID gives each archive its own name, so it does not overwrite an earlier one.
    auto zip = zipFolder()->resolve("logs_" + GUID::create() + ".zip");
    zip->write(Zip::pack(contents));
    return zip;
}

void LogFilesManager::deleteOtherZipFiles(Ref<File> zipToKeep)
{
    if (!zipFolder()->exists())
        return;
    // Without a file to keep, all archives are removed. Paths are compared because list() may
    // return different objects for the same file.
    for (auto zip : zipFolder()->list())
        if (!zipToKeep || zip->nativePath() != zipToKeep->nativePath())
            zip->remove();
}

Ref<Bytes> LogFilesManager::readBytes(Ref<File> file) { return file->read(); }
