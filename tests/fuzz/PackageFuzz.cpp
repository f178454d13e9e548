#include "tests/fuzz/Fuzz.h"

#include "platform/log/Log.h"
#include "starpak/RaraPakLibrary.h"

// Whatever the bytes are, the result must be a package or an error.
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
            // This runs the scripts of the package.
            RaraPakLibrary::registerLibrary(pak);
        } catch (const Error&) {
        }
        RaraPakLibrary::clearLibrary();
        if (pak)
            pak->kill();
    });
}

FUZZ(fuzzPackage)
