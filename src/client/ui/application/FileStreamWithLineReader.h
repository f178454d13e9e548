#pragma once

#include "platform/files/FileStream.h"

// A file read line by line, or value by value with the highest byte first, a piece at a time.
class FileStreamWithLineReader : public FileStream {
    CLASS()
public:
    explicit FileStreamWithLineReader(Ref<File> file) : FileStream(file) {}

    // Without its end. "utf-8" or "iso-8859-1".
    Text readLine(Text charSet);
    // Nor a carriage return with which the file ends.
    Text readMultiByteLine(Text charSet);
    Text readUTFLine() { return readMultiByteLine("utf-8"); }

    PROPERTY double position() const override { return FileStream::position() - ahead(); }
    PROPERTY void setPosition(double position) override;
    // How many bytes are read ahead.
    PROPERTY int bufferSize() const { return _bufferSize; }
    PROPERTY void setBufferSize(int size);

    Ref<Bytes> read(int count) override;
    bool readBoolean() { return number<uint8_t>() != 0; }
    int readByte() { return int8_t(number<uint8_t>()); }
    int readShort() { return int16_t(number<uint16_t>()); }
    int readInt() { return int32_t(number<uint32_t>()); }
    int readUnsignedByte() { return number<uint8_t>(); }
    int readUnsignedShort() { return number<uint16_t>(); }
    uint32_t readUnsignedInt() { return number<uint32_t>(); }
    double readFloat() { return std::bit_cast<float>(number<uint32_t>()); }
    double readDouble() { return std::bit_cast<double>(number<uint64_t>()); }
    // After its length in two bytes.
    Text readUTF() { return readUTFBytes(readUnsignedShort()); }
    Text readUTFBytes(int length) { return read(length)->text(); }

private:
    double ahead() const { return double(_buffer.size() - _taken); }
    void readAhead();
    template <class T> T number();

    int _bufferSize = 512;
    std::string _buffer;
    // Of it, so many bytes were given out.
    size_t _taken = 0;
};
