// Tests that art finds the fonts that are installed with the application.

#include "tests/client/Launched.h"

#include "VectorFonts/FontsPackage.h"
#include "platform/files/Directories.h"
#include "platform/files/File.h"
#include "platform/zip/Zip.h"
#include "starpak/definition/text/GpuFonts.h"
#include "ui/application/VectorFontLoadTask.h"

#include <filesystem>

// Loads a font package from a temporary application directory and checks which names GpuFonts then
// resolves. SetUp points Directories to that directory, writePackage puts a zip archive there, and
// load runs a VectorFontLoadTask and returns what its signals reported. A test that expects fonts
// has to write the package before it loads. Path has to be declared before folder, because mkdtemp
// replaces the X characters of path in place and path holds the real name afterwards.
struct VectorFontsTest : Launched {
    std::string path = (std::filesystem::temp_directory_path() / "fonts-test-XXXXXX").string();
    Ref<File> folder = make<File>(mkdtemp(path.data()));
    std::string outcome;

    void SetUp() override
    {
        Launched::SetUp();
        auto directories = make<Directories>();
        directories->application = path;
        Directories::install(directories);
    }
    void TearDown() override
    {
        Directories::install(nullptr);
        folder->remove();
        Launched::TearDown();
    }
    // Null packs the sample directory as it is. Other text becomes dictionary.json, in place of a
    // file of that name.
    void writePackage(const char* dictionary)
    {
        // The sample is found from the running executable, which therefore has to lie one
        // directory below the root.
        auto root = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
        auto fonts =
            make<File>((root / "sample/art/bundled/native-paks/gpu/core/application/native-paks/app-fonts").string());
        auto files = make<Map<Text, Ref<Bytes>>>();
        for (Ref<File> file : fonts->list())
            files->set(file->name(), file->read());
        if (dictionary)
            files->set("dictionary.json", make<Bytes>(dictionary));
        folder->resolve("assets/bundled/native-paks/fonts.pak")->write(Zip::pack(files));
    }
    // The outcome is read right after execute, so the task must finish within that call. Both
    // listeners append, so a second report would show in the result.
    std::string load()
    {
        auto task = make<VectorFontLoadTask>(make<VectorFontMobileLoaderHelper>("fonts.pak"));
        outcome.clear();
        task->getCompleteSignal()->add(task, [this] { outcome += "completed"; });
        task->getErrorSignal()->add(task, [this](Text text) { outcome += "failed: " + text.str(); });
        task->execute();
        return outcome;
    }
};

TEST_F(VectorFontsTest, TextsFindEveryFontOfTheSamplePackage)
{
    writePackage(nullptr);
    EXPECT_EQ(load(), "completed");
    std::string log = logged();
    EXPECT_EQ(log.find("Could not load font"), log.npos);
    for (auto [asked, font] : {std::pair{"Seoge UI Symbol", "Arimo"}, {"Bebas Neue", "Bebas Neue"},
             {"Courier New", "Cousine"}, {"Asap", "Asap"}, {"Asap Bold Italic", "Asap Bold Italic"},
             {"Passion One Bold", "Passion One Bold"}, {"Rockwell Extra Bold", "Passion One Black"}}) {
        EXPECT_EQ(GpuFonts::getFontName(asked), font);
        EXPECT_TRUE(Fonts::has(font)) << font;
    }
    EXPECT_EQ(GpuFonts::getMagicOffset("Passion One Bold"), 25);
}

TEST_F(VectorFontsTest, AMissingFontDoesNotAffectOthers)
{
    // Three entries must fail in different ways: no such file, a file that is no font, and no file
    // at all. The last entry must still load, with the spaces around its name and the prefix
    // dropped, so that its alias leads to "Anton".
    writePackage(R"([{"fqdn":"VectorFonts.Lost","file":"lost.ttf"}, {"fqdn":"VectorFonts.Text","file":"licenses.txt"},
        {"fqdn":"VectorFonts.Bare"}, {"fqdn":" VectorFonts.Anton ","file":"Anton.ttf","aliases":["Poster"]}])");
    EXPECT_EQ(load(), "completed");
    std::string log = logged();
    for (auto* name : {"Lost", "Text", "Bare"})
        EXPECT_NE(log.find(std::string("Could not load font  VectorFonts.") + name), log.npos) << name;
    EXPECT_EQ(GpuFonts::getFontName("Poster"), "Anton");
}

TEST_F(VectorFontsTest, AMissingOrInvalidPackageFailsWithAMessage)
{
    // The missing package has to be tried first, since the next steps write to that path: first
    // something that is no archive, then an archive whose dictionary is broken JSON.
    EXPECT_NE(load().find("fonts.pak"), std::string::npos) << outcome;
    folder->resolve("assets/bundled/native-paks/fonts.pak")->writeText("no archive");
    EXPECT_TRUE(load().starts_with("failed: ")) << outcome;
    writePackage("[");
    EXPECT_TRUE(load().starts_with("failed: ")) << outcome;
}
