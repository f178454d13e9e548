/*
 * Packs files into archives and checks that they come back unchanged, that damaged archives are
 * refused and that a size limit holds.
 */
#include "platform/zip/Zip.h"

#include "tests/Test.h"

struct Zips : testing::Test {
    Ref<Map<Text, Ref<Bytes>>> files = make<Map<Text, Ref<Bytes>>>();

    Ref<Bytes> packed(const char* name, std::string_view content)
    {
        // The files stay in the map, so each call packs the earlier ones too.
        files->set(name, make<Bytes>(content));
        return Zip::pack(files);
    }
};

TEST_F(Zips, UnpackToTheOriginalFiles)
{
    std::string large(1'000'000, 'x');
    packed("folder/", "");
    packed("versions.json", "{\"files\": []}");
    auto archive = packed("logs/ü.txt", large);
    EXPECT_LT(archive->size(), 5000);
    EXPECT_EQ(Zip::names(archive)->items(), (std::vector<Text>{"folder/", "versions.json", "logs/ü.txt"}));
    // Without a name, the folder entry at the front is passed over and the first file is returned.
    EXPECT_EQ(Zip::unpack(archive)->text(), "{\"files\": []}");
    EXPECT_TRUE(Zip::unpack(archive, "logs/ü.txt")->view() == large);
    EXPECT_THROW(Zip::unpack(archive, "none"), Error);
}

TEST_F(Zips, DamageIsNoticed)
{
    auto archive = packed("a.txt", "content that is checked");
    // The last archive lacks its end, where the directory of a zip file lies.
    for (auto bytes : {make<Bytes>(), make<Bytes>("no archive"),
             make<Bytes>(std::vector<uint8_t>(archive->data.begin(), archive->data.end() - 30))})
        EXPECT_THROW(Zip::unpack(bytes), Error);
    // The local header takes 30 bytes and the name 5, so byte 40 lies in the content.
    archive->data[40] ^= 1;
    EXPECT_THROW(Zip::unpack(archive), Error);
}

TEST_F(Zips, ASmallArchiveCannotFillTheMemory)
{
    auto archive = packed("bomb", std::string(10'000'000, '\0'));
    EXPECT_LT(archive->size(), 20'000);
    EXPECT_EQ(Zip::unpack(archive, nullptr, 10'000'000)->size(), 10'000'000);
    // The limit is inclusive: one byte less than the content is refused.
    EXPECT_THROW(Zip::unpack(archive, nullptr, 9'999'999), Error);
}

TEST(Crc32, IsTheOneOfZlib)
{
    EXPECT_EQ(Text::of(crc32Of(make<Bytes>("123456789"))), "3421780262");
    EXPECT_EQ(crc32Of(make<Bytes>()), 0u);
}
