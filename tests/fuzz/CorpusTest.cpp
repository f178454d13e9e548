/*
 * Feeds each file of the two corpus folders to the function that the matching fuzzer uses. There
 * is nothing to compare: the test passes if each call returns.
 */
#include "tests/Test.h"
#include "tests/fuzz/Fuzz.h"

#include <filesystem>
#include <fstream>

// Reads the files with which the fuzzers begin, and those that once crashed the game.
TEST(FuzzCorpus, IsReadWithoutACrash)
{
    struct {
        const char* folder;
        void (*fuzz)(std::span<const uint8_t>);
    } corpora[] = {{"packages", fuzzPackage}, {"responses", fuzzResponse}};
    for (auto& [folder, fuzz] : corpora) {
        int files = 0;
        for (auto& entry : std::filesystem::directory_iterator(std::string(FUZZ_FOLDER "/") + folder)) {
            std::printf("%s\n", entry.path().c_str());
            std::ifstream file(entry.path(), std::ios::binary);
            std::vector<uint8_t> bytes{std::istreambuf_iterator<char>(file), {}};
            fuzz(bytes);
            ++files;
        }
        // Without this, a folder that has lost its files would pass unnoticed.
        EXPECT_GT(files, 10) << folder;
    }
}
