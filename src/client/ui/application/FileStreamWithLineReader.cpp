/*
 * Serves lines and numbers from a block in _buffer, of which _taken bytes are used up. The base
 * stream is ahead of the reader by the rest of the block, so read() and setPosition() drop the
 * block before they use the base stream directly.
 */
#include "ui/application/FileStreamWithLineReader.h"

#include "platform/log/Log.h"

static constinit Log logger(FileStreamWithLineReader::record);

void FileStreamWithLineReader::setBufferSize(int size)
{
    if (size <= 0) {
        logger.info("FileStreamWithLineReader: Buffer set to default size of 512 bytes.");
        size = 512;
    }
    _bufferSize = size;
}

void FileStreamWithLineReader::setPosition(double position)
{
    _buffer.clear();
    _taken = 0;
    FileStream::setPosition(position);
}

void FileStreamWithLineReader::readAhead()
{
    _buffer = FileStream::read(_bufferSize)->view();
    _taken = 0;
}

Ref<Bytes> FileStreamWithLineReader::read(int count)
{
    // Moves the base stream back to the reader's place: with 10 of 512 bytes taken, from 512 to
    // 10.
    if (_taken < _buffer.size())
        setPosition(position());
    return FileStream::read(count);
}

uint64_t FileStreamWithLineReader::number(int bytes)
{
    uint64_t value = 0;
    for (int i = 0; i < bytes; ++i) {
        if (_taken == _buffer.size())
            readAhead();
        // Still empty after reading ahead, so the file is at its end.
        if (_buffer.empty())
            throw RangeError("the file has ended");
        // The first byte ends up highest: 1 and 2 give 1 * 256 + 2 = 258.
        value = value << 8 | uint8_t(_buffer[_taken++]);
    }
    return value;
}

static Text decoded(const std::string& bytes, const Text& charSet)
{
    if (charSet.toLower() == "utf-8")
        return bytes;
    std::u16string units;
    // ISO-8859-1 codes equal their Unicode values. Without uint8_t, a signed char 0xE9 would
    // become 0xFFE9.
    for (char byte : bytes)
        units += char16_t(uint8_t(byte));
    return Text::ofUtf16(units);
}

Text FileStreamWithLineReader::readMultiByteLine(Text charSet)
{
    Text line = readLine(charSet);
    return line.endsWith("\r") ? line.substring(0, line.length() - 1) : line;
}

Text FileStreamWithLineReader::readLine(Text charSet)
{
    std::string line;
    for (;;) {
        if (_taken == _buffer.size())
            readAhead();
        if (_buffer.empty())
            return decoded(line, charSet);
        size_t end = _buffer.find('\n', _taken);
        // Without a line break, end is npos, and append() takes the rest of the block.
        line.append(_buffer, _taken, end - _taken);
        _taken = end == _buffer.npos ? _buffer.size() : end + 1;
        if (end == _buffer.npos)
            continue;
        // Checked on the joined line, because "\r" and "\n" may lie in different blocks.
        if (line.ends_with('\r'))
            line.pop_back();
        return decoded(line, charSet);
    }
}
