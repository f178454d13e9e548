#pragma once

#include "platform/display/FontFace.h"

#include <filesystem>

// The fonts that the device has installed, for letters that none of the program's own has. No file is looked at before
// such a letter is asked for, and then no more of them than it takes to find it.
class SystemFonts {
public:
    static SystemFonts& ofThisDevice();
    explicit SystemFonts(std::vector<std::filesystem::path> folders) : _folders(std::move(folders)) {}

    // Null when none has it.
    FontFace* with(char32_t character);

private:
    void listFiles();
    void open(const std::filesystem::path& file);

    std::vector<std::filesystem::path> _folders;
    // The last is opened next.
    std::vector<std::filesystem::path> _unopened;
    std::vector<std::unique_ptr<FontFace>> _faces;
};
