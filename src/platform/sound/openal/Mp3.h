#pragma once

#include <cstdint>
#include <memory>
#include <vector>

struct mpg123_handle_struct;

// The bytes of an MP3 file. Frames are moments of the sound: one sample for each ear.
struct Mp3 {
    explicit Mp3(std::vector<uint8_t> bytes);

    bool isReadable() const { return frames > 0; }
    double milliseconds(int64_t frame) const { return isReadable() ? double(frame) * 1000 / rate : 0; }

    const std::vector<uint8_t> bytes;
    int rate = 0;
    int ears = 0;
    int64_t frames = 0;
};

// Turns a file into samples as they are needed: a piece of music unpacked as a whole would take 10 MB a minute.
class Mp3Reader {
public:
    explicit Mp3Reader(std::shared_ptr<const Mp3> file);
    ~Mp3Reader();
    Mp3Reader(const Mp3Reader&) = delete;

    void seek(int64_t frame);
    // Up to so many frames, fewer only at the end.
    std::vector<int16_t> read(int frames);

private:
    friend Mp3;
    explicit Mp3Reader(const Mp3& file);

    std::shared_ptr<const Mp3> _kept;
    const Mp3& _file;
    size_t _at = 0;
    mpg123_handle_struct* _handle;
};
