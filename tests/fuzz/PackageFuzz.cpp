#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"

#ifdef FUZZING
#include <dlfcn.h>
// The names of the calls behind an error take more time than all the reading.
extern "C" int dladdr(const void*, Dl_info*) noexcept { return 0; }
#endif

extern "C" int LLVMFuzzerInitialize(int*, char***)
{
    LogSetup::replace(LogLevel::Off, {});
    return 0;
}

// Whatever the bytes are, a package or an error comes of them.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    turn([&] {
        auto bytes = make<Bytes>(std::vector<uint8_t>(data, data + size));
        try {
            RaraPak::checkCompressedPak(bytes);
        } catch (const Error&) {
        }
        Ref<RaraPak> pak;
        try {
            pak = RaraPak::readPak(bytes, PakReadLevel::Full);
            pak->setName("fuzz.starpak");
            pak->init();
            pak->getExternalDefinitionPaks();
            pak->copyBinaryDefinitionsData(RaraPak::readBinaryDefinitions(bytes));
            // Its scripts run.
            RaraPakLibrary::registerLibrary(pak);
        } catch (const Error&) {
        }
        RaraPakLibrary::clearLibrary();
        if (pak)
            pak->kill();
    });
    return 0;
}
