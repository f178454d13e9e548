#pragma once

#include "runtime/Bytes.h"

// Tells the end of a work on files that runs beside the program.
class FileWork : public Object {
    CLASS()
public:
    Ref<Signal<>> completed = make<Signal<>>();
    Ref<Signal<Text>> failed = make<Signal<Text>>();
    // What was read.
    Ref<Bytes> bytes;
    // Nothing is told any more. What was to be written still is.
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

// A file or folder, there or not. Operations raise an Error that names the file when the system refuses.
class File : public Object {
    CLASS()
public:
    explicit File(Text nativePath) : _path(std::move(nativePath)) {}
    static Ref<File> application();
    static Ref<File> storage();
    static Ref<File> cache();
    static Ref<File> documents();
    static Ref<File> user();

    // A file below this folder. Names that come from a server, a package or a script pass here: a path that
    // would lead out of the folder ("..", an absolute one, a drive) or holds a NUL raises an Error.
    Ref<File> resolve(Text path) const;
    static bool staysInside(const Text& path);

    PROPERTY Text name() const;
    PROPERTY const Text& nativePath() const { return _path; }
    // "app:/..." for a file of the application folder, else "file:///...".
    PROPERTY Text url() const;
    PROPERTY Ref<File> parent() const;
    PROPERTY bool exists() const;
    PROPERTY bool isDirectory() const;
    PROPERTY double size() const;
    // Returns when the file was last written, moved or put back from a backup. NaN if it doesn't exist.
    PROPERTY double lastChangeTimeMs() const;

    // What is in the folder, by name.
    Ref<List<Ref<File>>> list() const;
    void createDirectory() const;
    // A file, or a folder with all that is in it. One that is not there is no error.
    void remove() const;
    void moveTo(Ref<File> target, bool overwrite = false) const;
    void copyTo(Ref<File> target, bool overwrite = false) const;

    Ref<Bytes> read() const;
    // Without a byte-order mark.
    Text readText() const;
    // Missing folders are made, here and where a file is moved or copied to. Whole or not at all: a process
    // killed meanwhile leaves what was there.
    void write(Ref<Bytes> bytes) const;
    void writeText(Text text) const;
    void appendText(Text text) const;

    // A place beside this file that list() passes over: for what is made in steps before it can take the name. Each
    // maker has a number of its own.
    Ref<File> aside(int number) const;
    // Takes out of this folder what a killed process has left in such places.
    void removeUnfinished() const;
    // Keeps the file for this process until it ends. Returns false if another process has it. One that is not there is
    // made.
    bool reserve() const;

    // The same beside the program; the end is told on a later turn.
    Ref<FileWork> readLater() const;
    // From an offset in the bytes on. They may change or go as soon as this returns.
    Ref<FileWork> writeLater(Ref<Bytes> bytes, int offset = 0) const;
    Ref<FileWork> moveLater(Ref<File> target, bool overwrite = false) const;
    Ref<FileWork> copyLater(Ref<File> target, bool overwrite = false) const;

private:
    static Ref<FileWork> beside(std::function<std::vector<uint8_t>()> work);

    Text _path;
};
