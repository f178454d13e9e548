#include "tests/Test.h"

#include <filesystem>
#include <fstream>

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size);

// The files that the fuzzer begins with, and those that it once broke the reader with.
TEST(PackageCorpus, IsReadWithoutACrash)
{
    int files = 0;
    for (auto& entry : std::filesystem::directory_iterator(FUZZ_PACKAGES)) {
        SCOPED_TRACE(entry.path());
        std::ifstream file(entry.path(), std::ios::binary);
        std::string bytes{std::istreambuf_iterator<char>(file), {}};
        EXPECT_EQ(LLVMFuzzerTestOneInput(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()), 0);
        ++files;
    }
    EXPECT_GT(files, 10);
}
