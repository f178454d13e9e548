/*
 * Answers the program's questions about a desktop computer by asking SDL, uname, the C library's
 * allocator and /proc. Some facts get a substitute if they can't be found, such as 96 pixels per
 * inch, "en" or -1 bytes, while a failure to open a link or to fill the clipboard throws an Error.
 * Links come to browse() from openUrl(), which has checked their scheme before.
 */
#include "platform/application/sdl/SdlApplication.h"

#include "platform/data/Uri.h"
#include "platform/loop/Loop.h"

#include <SDL.h>
#include <fstream>
#include <malloc.h>
#include <sys/utsname.h>
#include <unistd.h>

SdlApplication::SdlApplication(Text id, Ref<List<Text>> arguments) : _id(std::move(id))
{
    // No listener can be there yet, so the event is kept, and listeners that are added later still
    // get it. A null list becomes an empty one.
    invoke(arguments ? arguments : make<List<Text>>());
}

Text SdlApplication::operatingSystem()
{
    utsname system{};
    uname(&system);
    return Text("Windows (") + system.sysname + " " + system.release + ")";
}

Text SdlApplication::capabilities()
{
    SDL_DisplayMode screen{};
    SDL_GetDesktopDisplayMode(0, &screen);
    float density = 0;
    if (SDL_GetDisplayDPI(0, nullptr, &density, nullptr) != 0 || density <= 0)
        density = 96;
    return "OS=" + encodeUriComponent(operatingSystem()) + "&L=" + language() + "&R=" + screen.w + "x" + screen.h
        + "&DP=" + std::round(pixelsPerInch > 0 ? pixelsPerInch : density);
}

Text SdlApplication::language()
{
    SDL_Locale* preferred = SDL_GetPreferredLocales();
    Text language = preferred && preferred[0].language ? preferred[0].language : "en";
    SDL_free(preferred);
    return language.toLower().substring(0, 2);
}

void SdlApplication::keepAwake(bool awake) { awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); }

// SDL starts the browser directly, without a shell that could run parts of the address.
void SdlApplication::browse(const Text& url, const Text&)
{
    if (SDL_OpenURL(url.chars()) != 0)
        throw Error("\"" + url + "\" can't be opened: " + SDL_GetError());
}

Text SdlApplication::clipboard()
{
    char* held = SDL_GetClipboardText();
    Text text = held;
    SDL_free(held);
    return text;
}

void SdlApplication::setClipboard(Text text)
{
    // A null text empties the clipboard, as an empty one does.
    if (SDL_SetClipboardText(text.orEmpty().empty() ? "" : text.chars()) != 0)
        throw Error(Text("the text can't be copied to the clipboard: ") + SDL_GetError());
}

void SdlApplication::exit(int code) { Loop::the().quit(code); }

double SdlApplication::totalMemory()
{
    auto heap = mallinfo2();
    return heap.arena > 0 ? double(heap.arena + heap.hblkhd) : -1;
}

double SdlApplication::freeMemory()
{
    auto heap = mallinfo2();
    return heap.arena > 0 ? double(heap.fordblks) : -1;
}

double SdlApplication::privateMemory()
{
    double total = 0, resident = 0, shared = 0;
    // The file counts in pages: 5000 resident and 1000 shared ones of 4096 bytes make 16,384,000
    // bytes. If it can't be read, resident stays 0 and the result is -1.
    std::ifstream("/proc/self/statm") >> total >> resident >> shared;
    return resident > 0 ? (resident - shared) * double(sysconf(_SC_PAGESIZE)) : -1;
}
