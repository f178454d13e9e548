#pragma once

#include <cstdint>
#include <memory>
#include <vector>

struct mpg123_handle_struct;

// The content of an MP3 file. A frame is one moment of the sound, and has a sample for each channel.
struct Mp3 {
    explicit Mp3(std::vector<uint8_t> bytes);

    bool isReadable() const { return frames > 0; }
    double milliseconds(int64_t frame) const { return isReadable() ? double(frame) * 1000 / rate : 0; }

    const std::vector<uint8_t> bytes;
    int rate = 0;
    int channels = 0;
    int64_t frames = 0;
};

// Decodes a file in pieces, as they are needed. Decoding a piece of music as a whole would take 10 MB of memory per
// minute.
class Mp3Reader {
public:
    explicit Mp3Reader(std::shared_ptr<const Mp3> file);
    ~Mp3Reader();
    Mp3Reader(const Mp3Reader&) = delete;

    void seek(int64_t frame);
    // Decodes the next part of the sound. Returns this number of frames, or fewer at the end.
    std::vector<int16_t> read(int frames);

private:
    friend Mp3;
    explicit Mp3Reader(const Mp3& file);

    std::shared_ptr<const Mp3> _kept;
    const Mp3& _file;
    size_t _at = 0;
    mpg123_handle_struct* _handle;
};
