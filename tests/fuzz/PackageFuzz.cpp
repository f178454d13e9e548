#include "starpak/definition/BinaryDataDefinition.h"
#include "starpak/definition/RaraPak.h"

// Whatever the bytes are, a package or an error comes of them.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    turn([&] {
        auto bytes = make<Bytes>(std::vector<uint8_t>(data, data + size));
        try {
            RaraPak::checkCompressedPak(bytes);
        } catch (const Error&) {
        }
        try {
            auto pak = RaraPak::readPak(bytes, PakReadLevel::Full);
            pak->setName("fuzz.starpak");
            pak->init();
            pak->getExternalDefinitionPaks();
            pak->copyBinaryDefinitionsData(RaraPak::readBinaryDefinitions(bytes));
            pak->kill();
        } catch (const Error&) {
        }
    });
    return 0;
}
