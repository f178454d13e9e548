#include "platform/display/SystemFonts.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

namespace fs = std::filesystem;

SystemFonts& SystemFonts::ofThisDevice()
{
    static auto& fonts = *[] {
        std::vector<fs::path> folders{
            "/system/fonts", "/System/Library/Fonts", "/usr/share/fonts", "/usr/local/share/fonts", "C:/Windows/Fonts"};
        if (const char* home = std::getenv("HOME"))
            folders.push_back(fs::path(home) / ".local/share/fonts");
        return new SystemFonts(folders);
    }();
    return fonts;
}

FontFace* SystemFonts::with(char32_t character)
{
    listFiles();
    for (size_t i = 0;; ++i) {
        while (i == _faces.size() && !_unopened.empty()) {
            open(_unopened.back());
            _unopened.pop_back();
        }
        if (i == _faces.size())
            return nullptr;
        if (_faces[i]->has(character))
            return _faces[i].get();
    }
}

// Returns how well the font matches the game's own fonts, judging by its file name.
static int likeness(const fs::path& file)
{
    auto says = [name = Text(file.filename().string()).toLower()](
                    const char* word) { return int(name.contains(word)); };
    return 2 * says("sans") + says("bold") - 4 * (says("italic") + says("oblique") + says("mono"));
}

void SystemFonts::listFiles()
{
    if (_folders.empty())
        return;
    std::vector<std::pair<int, fs::path>> found;
    for (auto& folder : std::exchange(_folders, {})) {
        std::error_code failed;
        for (fs::recursive_directory_iterator at(folder, fs::directory_options::skip_permission_denied, failed), end;
            !failed && at != end; at.increment(failed))
            if (Text kind = Text(at->path().extension().string()).toLower();
                kind == ".ttf" || kind == ".otf" || kind == ".ttc")
                found.emplace_back(likeness(at->path()), at->path());
    }
    std::ranges::sort(found);
    for (auto& [rank, file] : found)
        _unopened.push_back(file);
}

// Maps the file into memory, so that a large font only takes memory for the letters that are drawn. The fonts of a
// collection have the same letters, so only its first one is used.
void SystemFonts::open(const fs::path& file)
{
    std::error_code failed;
    size_t size = fs::file_size(file, failed);
    int descriptor = failed ? -1 : ::open(file.c_str(), O_RDONLY | O_CLOEXEC);
    if (descriptor < 0)
        return;
    void* bytes = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, descriptor, 0);
    close(descriptor);
    if (bytes == MAP_FAILED)
        return;
    try {
        _faces.push_back(std::make_unique<FontFace>(std::span(static_cast<const uint8_t*>(bytes), size), 0));
    } catch (const Error&) {
        // The file is damaged or has no outlines, so go on without it.
        munmap(bytes, size);
    }
}
