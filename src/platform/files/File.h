#pragma once

#include "runtime/Bytes.h"

// A file operation that runs on another thread. Notifies when it has ended.
class FileWork : public Object {
    CLASS()
public:
    Ref<Signal<>> completed = make<Signal<>>();
    Ref<Signal<Text>> failed = make<Signal<Text>>();
    // The content, if a file was read.
    Ref<Bytes> bytes;
    // Stops the notifications: no signal is dispatched any more. A file that is being written is still completed.
    void close() { _closed = true; }

private:
    friend class File;
    struct Outcome {
        std::vector<uint8_t> bytes;
        std::string failure;
    };
    void end(Outcome& outcome);

    bool _closed = false;
};

// A file or folder, which may or may not exist. If the system refuses an operation, it throws an Error that names the
// file.
class File : public Object {
    CLASS()
public:
    explicit File(Text nativePath) : _path(std::move(nativePath)) {}
    static Ref<File> application();
    static Ref<File> storage();
    static Ref<File> cache();
    static Ref<File> documents();
    static Ref<File> user();

    // Returns a file below this folder. To be used for all names that come from a server, a package or a script: a path
    // that leads out of the folder (with "..", an absolute path or a drive) or contains a NUL raises an Error.
    Ref<File> resolve(Text path) const;
    static bool staysInside(const Text& path);

    PROPERTY Text name() const;
    PROPERTY const Text& nativePath() const { return _path; }
    // Returns "app:/..." for a file in the application's folder, otherwise "file:///...".
    PROPERTY Text url() const;
    PROPERTY Ref<File> parent() const;
    PROPERTY bool exists() const;
    PROPERTY bool isDirectory() const;
    PROPERTY double size() const;
    // When the file was last changed, in milliseconds. Only useful for comparing it with another such time. NaN if the
    // file doesn't exist.
    PROPERTY double lastChangeTimeMs() const;

    // Returns the contents of the folder, sorted by name.
    Ref<List<Ref<File>>> list() const;
    void createDirectory() const;
    // Removes a file, or a folder with everything in it. Does nothing if it doesn't exist.
    void remove() const;
    void moveTo(Ref<File> target, bool overwrite = false) const;
    void copyTo(Ref<File> target, bool overwrite = false) const;

    Ref<Bytes> read() const;
    // Returns the content as a text, without a byte-order mark.
    Text readText() const;
    // These functions write the content of the file, and create missing folders, as moveTo() and copyTo() also do.
    // write() and writeText() replace the file completely or not at all: if the process is killed meanwhile, the old
    // content remains.
    void write(Ref<Bytes> bytes) const;
    void writeText(Text text) const;
    void appendText(Text text) const;

    // Returns a file next to this one that list() ignores. Used for content that is created in several steps before it
    // can get the name of this file. Each user needs a number of its own.
    Ref<File> aside(int number) const;
    // Removes the unfinished content that a killed process has left in this folder (see aside()).
    void removeUnfinished() const;
    // Reserves the file for this process until it ends, and creates it if necessary. Returns false if another process
    // has reserved it.
    bool reserve() const;

    // Reads the file on another thread. The returned object notifies when this has ended, but never before this
    // function returns.
    Ref<FileWork> readLater() const;
    // Writes the bytes to the file on another thread, from the offset on. They are copied first, so they may be changed
    // afterwards.
    Ref<FileWork> writeLater(Ref<Bytes> bytes, int offset = 0) const;
    Ref<FileWork> moveLater(Ref<File> target, bool overwrite = false) const;
    Ref<FileWork> copyLater(Ref<File> target, bool overwrite = false) const;

private:
    // Runs `work` on another thread, and passes its result to the FileWork.
    static Ref<FileWork> onWorker(std::function<std::vector<uint8_t>()> work);

    Text _path;
};
