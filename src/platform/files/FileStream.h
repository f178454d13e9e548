#pragma once

#include "platform/files/File.h"

#include <cstdio>

// A file read piece by piece from its beginning on, or from any position.
class FileStream : public Object {
    CLASS()
public:
    explicit FileStream(Ref<File> file);
    ~FileStream() override { FileStream::close(); }

    PROPERTY virtual double position() const;
    PROPERTY virtual void setPosition(double position);
    PROPERTY virtual double bytesAvailable() const;
    // So many, or those that are left.
    virtual Ref<Bytes> read(int count);
    virtual void close();

private:
    std::FILE* opened() const;

    Text _path;
    std::FILE* _file;
    double _size;
};
