#pragma once

#include "platform/files/FileStream.h"

// Reads a file line by line, or number by number in big-endian order. Reads ahead in blocks.
class FileStreamWithLineReader : public FileStream {
    CLASS()
public:
    explicit FileStreamWithLineReader(Ref<File> file) : FileStream(file) {}

    // Returns the next line without its line break. The character set is "utf-8" or "iso-8859-1".
    Text readLine(Text charSet);
    // Returns the next line like readLine(), but also removes a carriage return at the end of the file.
    Text readMultiByteLine(Text charSet);
    Text readUTFLine() { return readMultiByteLine("utf-8"); }

    PROPERTY double position() const override { return FileStream::position() - ahead(); }
    PROPERTY void setPosition(double position) override;
    // How many bytes are read ahead at a time.
    PROPERTY int bufferSize() const { return _bufferSize; }
    PROPERTY void setBufferSize(int size);

    Ref<Bytes> read(int count) override;
    bool readBoolean() { return number(1) != 0; }
    int readByte() { return int8_t(number(1)); }
    int readShort() { return int16_t(number(2)); }
    int readInt() { return int32_t(number(4)); }
    int readUnsignedByte() { return int(number(1)); }
    int readUnsignedShort() { return int(number(2)); }
    uint32_t readUnsignedInt() { return uint32_t(number(4)); }
    double readFloat() { return std::bit_cast<float>(readUnsignedInt()); }
    double readDouble() { return std::bit_cast<double>(number(8)); }
    // Reads a text that is preceded by its length in two bytes.
    Text readUTF() { return readUTFBytes(readUnsignedShort()); }
    Text readUTFBytes(int length) { return read(length)->text(); }

private:
    double ahead() const { return double(_buffer.size() - _taken); }
    void readAhead();
    uint64_t number(int bytes);

    int _bufferSize = 512;
    std::string _buffer;
    // How many bytes of the buffer have been returned already.
    size_t _taken = 0;
};
