/*
 * Runs the tour as a program of its own: it writes a package from the folder tests/engine, starts
 * EngineTour in the temporary folder, and then examines the output and the picture it leaves
 * there.
 */
#include "platform/files/File.h"
#include "tests/platform/display/WindowTest.h"
#include "tools/starpak/PackageDescription.h"

#include <gmock/gmock.h>

#include <filesystem>

TEST(EngineTour, ShowsAClipMakesACallAndRunsAScript)
{
    namespace fs = std::filesystem;
    fs::path build = fs::read_symlink("/proc/self/exe").parent_path(), folder = fs::temp_directory_path();
    make<File>((folder / "tour.starpak").string())
        ->write(describePackage(build.parent_path() / "tests/engine").write());

    std::string program = (build / "EngineTour").string();
    ASSERT_EQ(std::system(("cd " + folder.string() + " && " + program + " tour.starpak tour.png >said").c_str()), 0);

    EXPECT_THAT(make<File>((folder / "said").string())->readText().str(), testing::HasSubstr("\nWelcome, Mia!\n"));
    auto picture = Bitmap::decode(make<File>((folder / "tour.png").string())->read());
    // The window is 640 by 360 and the sign sits around (320, 180), so a point near the top stays
    // empty.
    EXPECT_EQ(pixelAt(picture, 320, 20), 0);
    EXPECT_NE(pixelAt(picture, 320, 200), 0) << "the sign is on the screen";
}
