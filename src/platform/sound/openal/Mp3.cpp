/*
 * Decodes MP3 data from memory with mpg123. Mp3 holds the bytes and uses a temporary reader to
 * find their rate, channels and length. Each Mp3Reader has its own handle and position, so several
 * can decode the same bytes independently.
 */
#include "platform/sound/openal/Mp3.h"

#include <algorithm>
#include <cstdio>
#include <mpg123.h>

Mp3::Mp3(std::vector<uint8_t> content) : bytes(std::move(content))
{
    Mp3Reader reader(*this);
    long found = 0;
    int encoding = 0;
    // Without a readable format, rate and frames keep their initial values.
    if (mpg123_getformat(reader._handle, &found, &channels, &encoding) != MPG123_OK || found <= 0)
        return;
    rate = int(found);
    // Without a scan, the length of a file with variable bit rate would only be estimated.
    mpg123_scan(reader._handle);
    frames = std::max<int64_t>(mpg123_length(reader._handle), 0);
}

// Shares ownership, so the bytes outlive the reader. The constructor of Mp3 can't do that, and its
// reader only borrows them.
Mp3Reader::Mp3Reader(std::shared_ptr<const Mp3> file) : Mp3Reader(*file) { _kept = std::move(file); }

Mp3Reader::Mp3Reader(const Mp3& file) : _file(file), _handle(mpg123_new(nullptr, nullptr))
{
    mpg123_param(_handle, MPG123_ADD_FLAGS, MPG123_QUIET | MPG123_GAPLESS, 0);
    // Clears the accepted formats, then allows only 16-bit samples, because read() decodes
    // straight into int16_t.
    mpg123_format_none(_handle);
    const long* rates = nullptr;
    size_t count = 0;
    mpg123_rates(&rates, &count);
    for (size_t i = 0; i < count; ++i)
        mpg123_format(_handle, rates[i], MPG123_MONO | MPG123_STEREO, MPG123_ENC_SIGNED_16);

    auto read = [](void* self, void* buffer, size_t count) -> ssize_t {
        auto& reader = *static_cast<Mp3Reader*>(self);
        // Gives 0 at the end of the bytes, which tells mpg123 that the file is over.
        count = std::min(count, reader._file.bytes.size() - reader._at);
        std::copy_n(reader._file.bytes.data() + reader._at, count, static_cast<uint8_t*>(buffer));
        reader._at += count;
        return ssize_t(count);
    };
    auto seek = [](void* self, off_t offset, int from) -> off_t {
        auto& reader = *static_cast<Mp3Reader*>(self);
        off_t size = off_t(reader._file.bytes.size());
        off_t to = offset + (from == SEEK_SET ? 0 : from == SEEK_CUR ? off_t(reader._at) : size);
        // Keeps _at within the bytes, or the subtraction in the read function would wrap around.
        // The end itself is allowed.
        if (to < 0 || to > size)
            return -1;
        reader._at = size_t(to);
        return to;
    };
    mpg123_replace_reader_handle(_handle, read, seek, nullptr);
    // mpg123 keeps this address for its callbacks, so the reader must stay where it is.
    mpg123_open_handle(_handle, this);
}

Mp3Reader::~Mp3Reader() { mpg123_delete(_handle); }

void Mp3Reader::seek(int64_t frame) { mpg123_seek(_handle, off_t(frame), SEEK_SET); }

std::vector<int16_t> Mp3Reader::read(int frames)
{
    std::vector<int16_t> samples(size_t(frames * _file.channels));
    auto* out = reinterpret_cast<unsigned char*>(samples.data());
    size_t wanted = samples.size() * sizeof(int16_t), done = 0;
    while (done < wanted) {
        size_t count = 0;
        int result = mpg123_read(_handle, out + done, wanted - done, &count);
        done += count;
        // A new format is only an announcement, and decoding goes on. At the end or on an error,
        // the samples decoded so far are returned, possibly none.
        if (result != MPG123_OK && result != MPG123_NEW_FORMAT)
            break;
    }
    samples.resize(done / sizeof(int16_t));
    return samples;
}
