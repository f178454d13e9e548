#pragma once

#include "platform/display/FontFace.h"

#include <filesystem>

// The fonts that are installed on the device. They are used for characters that the program's own fonts don't have.
// Font files are only opened when such a character is needed, and only until one of them has it.
class SystemFonts {
public:
    static SystemFonts& ofThisDevice();
    explicit SystemFonts(std::vector<std::filesystem::path> folders) : _folders(std::move(folders)) {}

    // Returns an installed font that has this character, or null if there is none.
    FontFace* with(char32_t character);

private:
    void listFiles();
    void open(const std::filesystem::path& file);

    std::vector<std::filesystem::path> _folders;
    // The font files that haven't been opened yet. The last one in the list is opened next.
    std::vector<std::filesystem::path> _unopened;
    std::vector<std::unique_ptr<FontFace>> _faces;
};
