#pragma once

#include "common/tasks/AbstractTask.h"

class File;
class FileWork;
class PakCompressionType;

// Unpacks a downloaded package in place: the file contains the archive at first, and the package at the end.
class IRaraPakUnCompressTask : public virtual ITask {
    INTERFACE()
    // The unpacked package. Available when the task has completed.
    virtual Ref<Bytes> uncompressedBytes() = 0;
};

// Unpacks the package that an archive contains.
class ZipHelper : public Object {
    CLASS()
public:
    explicit ZipHelper(Ref<Bytes> archive) : _archive(archive) {}
    Ref<Bytes> uncompress();
    void dispose() { _archive = nullptr; }

private:
    Ref<Bytes> _archive;
};

// Unpacks a downloaded package with the program's own code.
class RaraPakUnCompressTask_Zip : public AbstractTask, public virtual IRaraPakUnCompressTask {
    CLASS()
public:
    RaraPakUnCompressTask_Zip(Ref<File> file, Ref<PakCompressionType> pakCompressionType);
    PROPERTY Ref<Bytes> uncompressedBytes() override { return _bytes; }

protected:
    void executeImpl(Ref<ExecutionContext> context) override;
    virtual Ref<Bytes> uncompress(Ref<Bytes> archive);

private:
    void onRead();
    void fail(Text text);

    Ref<File> _file;
    Ref<PakCompressionType> _pakCompressionType;
    // The background work that reads the archive, or null if it isn't being read.
    Ref<FileWork> _reading;
    Ref<Bytes> _bytes;
    int _startTime = 0;
};

// Unpacks a downloaded package with a function of the device.
class RaraPakUnCompressTask_NativeZip : public RaraPakUnCompressTask_Zip {
    CLASS()
public:
    RaraPakUnCompressTask_NativeZip(Ref<File> file, Ref<PakCompressionType> pakCompressionType)
        : RaraPakUnCompressTask_Zip(file, pakCompressionType)
    {
    }

protected:
    Ref<Bytes> uncompress(Ref<Bytes> archive) override;
};
