// Tests the build of the art, with a small set of packages.

#include "platform/files/File.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/text/LocalizedStrings.h"
#include "tests/Test.h"

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

// Runs the real build script on a small art folder in a temporary place, then reads the packages
// it has written. Sources lie in folder/art. A package served/dots there becomes
// served/dots.starpak in the folder, and bundled/assets/ok becomes
// assets/bundled/assets/ok.starpak.
struct ArtBuildTest : testing::Test {
    // Both folders are derived from the running test program, so the current directory doesn't
    // matter. The program must lie in a folder directly below the project.
    fs::path programs = fs::read_symlink("/proc/self/exe").parent_path(), project = programs.parent_path();
    // The process id keeps test programs that run at the same time out of each other's folders.
    fs::path folder = fs::temp_directory_path() / ("art-test-" + std::to_string(getpid()));

    void SetUp() override
    {
        fs::create_directories(folder / "art");
        fs::copy(project / "sample/art/kit", folder / "art/kit", fs::copy_options::recursive);
        write("fonts.conf",
            "<fontconfig><dir prefix=\"relative\">" + (project / "assets/fonts").string() + "</dir></fontconfig>");
        // Only the dots package includes this file; ok doesn't. The test of changed packages
        // relies on that.
        write("shared.txt", "%part Dot colour=red\n clip {{self}}\n  frame\n   place kit/disc.svg colour={{colour}}\n");
        write("served/dots/package.txt", "%include shared.txt\n%for i in range(2)\n %Dot Dot{{i}} as=dots.Dot{{i}}\n");
        write("bundled/assets/ok/package.txt", "%button Ok OK as=ok.Button\n");
    }
    void TearDown() override { fs::remove_all(folder); }

    // The name is relative to the art folder, so "../machines.json" lands beside it. The stream is
    // a temporary object and closes at the end of its statement, so the text is in the file before
    // a build starts.
    void write(const std::string& name, const std::string& text)
    {
        fs::create_directories((folder / "art" / name).parent_path());
        std::ofstream(folder / "art" / name) << text;
    }
    // Builds the art, and returns its error messages.
    std::string build()
    {
        // With the cache folder set to the temporary one, programs that follow this variable find
        // nothing from earlier tests and leave nothing behind.
        std::string command = "XDG_CACHE_HOME=" + folder.string() + " " + (project / "tools/art/build.py").string();
        for (auto& path : {programs / "starpak", folder / "art", folder})
            command += " " + path.string();
        bool failed = std::system((command + " 2>" + (folder / "errors").string()).c_str()) != 0;
        std::ifstream file(folder / "errors");
        std::string errors(std::istreambuf_iterator<char>(file), {});
        // A build must fail exactly when it prints something to its error output. A silent failure
        // breaks this, and so does a warning from a successful build.
        EXPECT_EQ(failed, !errors.empty()) << errors;
        return errors;
    }
    // Reads the file anew on each call, so a test sees the result of its latest build.
    Ref<RaraPak> read(const fs::path& package)
    {
        auto pak = RaraPak::readPak(make<File>(package.string())->read(), PakReadLevel::Full);
        pak->setName("test");
        pak->init();
        return pak;
    }
    bool exports(const fs::path& package, const Text& name) { return read(package)->containsLinkageItem(name); }
};

TEST_F(ArtBuildTest, BuildsOnlyChangedPackagesAndRemovesOldOnes)
{
    auto dots = folder / "served/dots.starpak", ok = folder / "assets/bundled/assets/ok.starpak";
    ASSERT_EQ(build(), "");
    EXPECT_TRUE(exports(dots, "dots.Dot1"));
    EXPECT_TRUE(exports(ok, "com.orvanta.kit.Click"));

    // The changed shared.txt must reach dots through its %include, which the new name dots.More
    // proves. ok must not be written again, so its time stays the same.
    auto madeAt = fs::last_write_time(ok);
    write("shared.txt", "%part Dot\n clip {{self}}\n  frame\n%empty More as=dots.More\n");
    ASSERT_EQ(build(), "");
    EXPECT_TRUE(exports(dots, "dots.More"));
    EXPECT_EQ(fs::last_write_time(ok), madeAt);

    // Once the source folder is gone, the next build must delete the package that was made from
    // it.
    fs::remove_all(folder / "art/served/dots");
    ASSERT_EQ(build(), "");
    EXPECT_FALSE(fs::exists(dots));
}

TEST_F(ArtBuildTest, TranslatedTextsKeepTheirLines)
{
    write("served/soon/package.txt",
        "%include kit/translations.txt\nclip Soon\n frame\n  %label text=\"COMING SOON\" width=100 lines=2\n");
    ASSERT_EQ(build(), "");
    auto texts = read(folder / "served/soon.starpak")->localizedStrings();
    ASSERT_EQ(texts->strings()->size(), 1);
    // The source gives the text no key, so the test takes the only one in the table.
    auto key = texts->strings()->keys()->first();
    // lines=2 breaks the text in two. The translation must be broken as well, not only the English
    // text.
    EXPECT_EQ(texts->getString("English", key), "COMING\nSOON");
    EXPECT_EQ(texts->getString("German", key), "BALD\nDA");
}

TEST_F(ArtBuildTest, AMachineLikeAnotherUsesItsDrawings)
{
    fs::create_directories(folder / "art/machines");
    fs::copy(project / "sample/art/machines/machine.txt", folder / "art/machines");
    write("machines/looks.json", R"({"Bison": {"high": ["bison"]}, "Calf": {"high": ["calf"]}})");
    // Valley is like Plains, which is like Herd, so the chain must be followed over two steps to
    // the drawings of Bison. Calf is like Herd, too, but has an entry of its own in looks.json,
    // which wins.
    write("../machines.json", R"([
        {"key": "Herd", "assetName": "Bison", "template": "five-reel", "reels": 5, "rows": 3, "symbols": [{"name": "H1"}]},
        {"key": "Plains", "assetName": "Plains", "like": "Herd"}, {"key": "Valley", "assetName": "Valley", "like": "Plains"},
        {"key": "Calf", "assetName": "Calf", "like": "Herd"}])");
    // Writes the chosen drawing into an exported name, such as Valley.bison, where the test can
    // look it up.
    write("served/symbols/package.txt",
        "%include machines/machine.txt\n%for m in machines()\n"
        " %empty {{m.key}} as={{m.key}}.{{m.symbols[0].drawing}}\n");
    ASSERT_EQ(build(), "");
    for (auto name : {"Herd.bison", "Plains.bison", "Valley.bison", "Calf.calf"})
        EXPECT_TRUE(exports(folder / "served/symbols.starpak", name)) << name;

    // An unknown name after "like" is reported itself. The misspelt "lke" shows up only
    // indirectly: nothing supplies the template then.
    for (auto [column, told] :
        {std::pair{"\"like\": \"Hurd\"", "\"like\" of the machine Herd is Hurd, which is no machine"},
            {"\"lke\": \"Herd\"", "the machine Herd has no \"template\""}}) {
        write("../machines.json", R"([{"key": "Herd", "assetName": "Bison", )" + std::string(column) + "}]");
        EXPECT_THAT(build(), testing::HasSubstr(told));
    }
}

TEST_F(ArtBuildTest, AnErrorNamesItsLine)
{
    write("served/bad/flat.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="5" height="0"/>)");
    for (auto [source, told] : {
             // Naming std::pair in the first entry settles the type of the list, so the others can
             // be plain braces.
             std::pair{"\n%button Ok widht=3\n", "bad/package.txt:2: there is no parameter widht"},
             {"clip A\n frame\n  place Nothing\n", "bad/package.txt:3: there is no \"Nothing\""},
             {"clip A\n frame\n  place gone.svg\n", "bad/package.txt:3: there is no file gone.svg"},
             {"clip A\n frame\n  place flat.svg\n", "bad/package.txt:3: this drawing has no width or no height"},
             {"%include package.txt\n", "includes itself"},
             {"%let size = palette[\"golden\"]\n",
                 "bad/package.txt:1: size = palette[\"golden\"]: there is no 'golden'"},
         }) {
        // Each source replaces the one before, so a build meets one mistake at a time.
        write("served/bad/package.txt", source);
        EXPECT_THAT(build(), testing::HasSubstr(told));
    }
}
