#include "tests/fuzz/Fuzz.h"

#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"

// Whatever the bytes are, a package or an error comes of them.
void fuzzPackage(std::span<const uint8_t> data)
{
    LogSetup::replace(LogLevel::Off, {});
    turn([&] {
        auto bytes = make<Bytes>(std::vector<uint8_t>(data.begin(), data.end()));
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
}

FUZZ(fuzzPackage)
