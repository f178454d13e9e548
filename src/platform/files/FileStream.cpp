/*
 * Reads a file through a C stream whose length is measured once, on opening; seeking and reading
 * stay within that length, and both throw an Error after close().
 */
#include "platform/files/FileStream.h"

FileStream::FileStream(Ref<File> file)
    : _path(file->nativePath()), _file(std::fopen(_path.chars(), "rbe")), _size(file->exists() ? file->size() : 0)
{
    if (!_file)
        throw Error(_path + " can't be read: " + std::generic_category().message(errno));
}

std::FILE* FileStream::opened() const
{
    if (!_file)
        throw Error(_path + " is closed");
    return _file;
}

double FileStream::position() const { return double(std::ftell(opened())); }

void FileStream::setPosition(double position)
{
    // NaN and infinity lead to the beginning; in a file of 10 bytes, 12 becomes 10.
    std::fseek(opened(), long(std::isfinite(position) ? std::clamp(position, 0., _size) : 0), SEEK_SET);
}

double FileStream::bytesAvailable() const { return _size - position(); }

Ref<Bytes> FileStream::read(int count)
{
    auto bytes = make<Bytes>();
    bytes->data.resize(size_t(std::clamp<double>(count, 0, bytesAvailable())));
    // fread may deliver less than requested, so this cuts off the unfilled rest.
    bytes->data.resize(std::fread(bytes->data.data(), 1, bytes->data.size(), opened()));
    return bytes;
}

void FileStream::close()
{
    if (_file)
        std::fclose(std::exchange(_file, nullptr));
}
