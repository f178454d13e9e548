#pragma once

#include "runtime/Runtime.h"

class File;

// A log that a tester can choose to send.
class LogFile : public Object {
    CLASS()
public:
    LogFile(Ref<File> file, Text description) : file(std::move(file)), description(std::move(description)) {}

    const Ref<File> file;
    const Text description;
    bool selected = false;
};

// Keeps the logs of the last runs on the device, and packs them for sending.
class LogFilesManager : public Object {
    CLASS()
public:
    // That of the run before gets a copy which the next run won't replace. Only the latest few are kept.
    static void backupPrevFile();
    // That of this run, then the older ones.
    static Ref<List<Ref<LogFile>>> listLogs();

    // An archive of them, with a note of who sends it and why.
    static Ref<File> zipLogs(Ref<List<Ref<LogFile>>> logFiles, Text reporterName, Text comment);
    static void deleteOtherZipFiles(Ref<File> zipToKeep = nullptr);
    static Ref<Bytes> readBytes(Ref<File> file);
};
