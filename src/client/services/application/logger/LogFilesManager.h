#pragma once

#include "runtime/Runtime.h"

class File;

// A log file that a tester can select for sending.
class LogFile : public Object {
    CLASS()
public:
    LogFile(Ref<File> file, Text description) : file(std::move(file)), description(std::move(description)) {}

    const Ref<File> file;
    const Text description;
    bool selected = false;
};

// Keeps the logs of the last runs on the device, and creates an archive to send them.
class LogFilesManager : public Object {
    CLASS()
public:
    // Copies the log of the previous run, because the next run would replace it. Only the latest copies are kept.
    static void backupPrevFile();
    // Returns the log of this run, and then the older ones.
    static Ref<List<Ref<LogFile>>> listLogs();

    // Creates an archive with these logs, the name of the sender and the comment.
    static Ref<File> zipLogs(Ref<List<Ref<LogFile>>> logFiles, Text reporterName, Text comment);
    static void deleteOtherZipFiles(Ref<File> zipToKeep = nullptr);
    static Ref<Bytes> readBytes(Ref<File> file);
};
