#pragma once

#include "platform/files/File.h"

#include <cstdio>

// Reads a file in pieces, from its beginning or from any other position.
class FileStream : public Object {
    CLASS()
public:
    explicit FileStream(Ref<File> file);
    ~FileStream() override { FileStream::close(); }

    PROPERTY virtual double position() const;
    PROPERTY virtual void setPosition(double position);
    PROPERTY virtual double bytesAvailable() const;
    // Reads the next bytes. Returns this number of them, or fewer at the end of the file.
    virtual Ref<Bytes> read(int count);
    virtual void close();

private:
    std::FILE* opened() const;

    Text _path;
    std::FILE* _file;
    double _size;
};
